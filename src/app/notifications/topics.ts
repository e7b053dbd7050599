import { Global } from '@/core/Global';
import { messageOf } from '@/core/logFailures';
import { Device } from '@/platform/Device';

/** A wish to join or leave a topic that the server sends notifications to. */
export interface TopicSubscription {
  strTopic: string;
  unsubscribe: boolean;
}

declare module '@/core/TopicBus' {
  interface Topics {
    TopicSubscription: TopicSubscription;
  }
}

/** Wishes from before the push service was set up; nothing once it is. */
let waiting: TopicSubscription[] | undefined = [];

export function onTopicSubscription(_topic: string, wish: TopicSubscription): void {
  if (waiting) waiting.push(wish);
  else void carryOut(wish);
}

/** Called once the push service is set up. */
export function carryOutWaitingTopics(): void {
  const wishes = waiting ?? [];
  waiting = undefined;
  wishes.forEach(carryOut);
}

async function carryOut({ strTopic, unsubscribe }: TopicSubscription): Promise<void> {
  try {
    await Device.push.topic(strTopic, !unsubscribe);
  } catch (error) {
    const text = `Push topic subscription error reg ${messageOf(error)}`;
    Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
  }
}
