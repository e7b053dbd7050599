/**
 * Each topic with what is published on it, "undefined" where the name says all. These are the ones that no single room
 * owns; each room adds its own, where it defines what they carry.
 */
export interface Topics {
  /** Whether the device is online now. */
  'NW:SWITCH': boolean;
  APPSUSPEND: undefined;
  APPRESUME: undefined;
  /** Comes with each "APPRESUME": sockets may have died while the app slept. */
  APPRESUME_SOCKETCHECK: undefined;
  /** A client has logged in, and `Global.User` says what he may do. */
  CLIFACILITY: undefined;
  /** The broker takes the session no longer; always "true". */
  SESEXPRES: string;
  /** Asks whether the session still stands: before a socket reconnects, or from time to time. */
  CheckSessionValidity: 'ReconnectWIP' | 'ReconnectComplete';
  /** It does, and the socket that waits for that may reconnect. */
  CheckSessionComplete: undefined;
  /** Asks to have the session checked from time to time. Nothing here does so yet. */
  StartSessionCheck: undefined;
}

export type Topic = keyof Topics;

type Subscriber<Name extends Topic> = (topic: Name, argument: Topics[Name]) => void;

/** The topics that carry nothing. */
type Signal = { [Name in Topic]: Topics[Name] extends undefined ? Name : never }[Topic];

interface Subscription {
  token: string;
  /** Nothing once it has been released. */
  call: Subscriber<never> | undefined;
}

/**
 * Carries requests, replies and events between screens and the streaming channel by topic name. A
 * publication is delivered after the publisher's code has returned, to the newest subscription first. One on
 * a topic that nobody ever subscribed to is lost.
 */
export class TopicBus {
  private topics = new Map<string, Subscription[]>();
  private lastToken = -1;
  private waiting: { topic: string; argument: unknown }[] = [];

  /** `reportFailure` hears what a subscriber throws; the other subscribers still get the publication. */
  constructor(private reportFailure: (topic: string, error: unknown) => void) {}

  subscribe<Name extends Topic>(topic: Name, call: Subscriber<Name>): string {
    const token = String(++this.lastToken);
    const subscriptions = this.topics.get(topic) ?? [];
    subscriptions.push({ token, call });
    this.topics.set(topic, subscriptions);
    return token;
  }

  unsubscribe(token: string): string | false {
    for (const [topic, subscriptions] of this.topics) {
      const released = subscriptions.find((subscription) => subscription.token === token);
      if (!released) continue;
      released.call = undefined;
      // A new list, because a delivery may be going through this one.
      this.topics.set(
        topic,
        subscriptions.filter((subscription) => subscription !== released),
      );
      return token;
    }
    return false;
  }

  /** False when nobody ever subscribed to the topic. */
  publish(topic: Signal): boolean;
  publish<Name extends Topic>(topic: Name, argument: Topics[Name]): boolean;
  publish(topic: Topic, argument?: unknown): boolean {
    if (!this.topics.has(topic)) return false;
    this.waiting.push({ topic, argument });
    // One timer serves all that is published until it fires, so a burst of prices costs one task.
    if (this.waiting.length === 1) setTimeout(() => this.deliverWaiting());
    return true;
  }

  private deliverWaiting(): void {
    const publications = this.waiting;
    this.waiting = [];
    for (const { topic, argument } of publications) this.deliver(topic, argument);
  }

  private deliver(topic: string, argument: unknown): void {
    const subscriptions = this.topics.get(topic)!;
    for (let index = subscriptions.length - 1; index >= 0; index--) {
      try {
        subscriptions[index]!.call?.(topic as never, argument as never);
      } catch (error) {
        this.reportFailure(topic, error);
      }
    }
  }
}
