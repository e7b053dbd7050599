import type { Instruction } from '@/channel/instructions';
import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import * as codes from '../constants/messageCodes';
import { C_S_STATE_NAME_NP } from '../constants';
import { Global } from '../Global';
import { ViewGlobal } from '../ViewGlobal';

const answerToOrder = codes.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST;
const conversionResult = codes.C_V_MSGCODES_POSITION_CONVERSION_RESPONSE;

declare module '../TopicBus' {
  interface Topics {
    /**
     * The client's orders, trades or positions may have changed, and the broker's books say how. "clock": nothing was
     * heard, as order updates don't come by themselves.
     */
    AccountChanged: 'news' | 'clock';
  }
}

/** What makes a list out of date. After "OrderUpdatesOn" it may lack what happened while no update came. */
export type AccountTopic = 'AccountChanged' | 'OrderUpdatesOn';

/** The broker takes a moment to bring what has happened into its books, and at times this much longer. */
const usualDelay = 900;
export const longestDelay = 2_000;

/**
 * Decides when a list is read again: soon after a change, and once more when the slowest book has it. One reading
 * at a time, so that a busy day never keeps a slow network from bringing any.
 */
class Rereading {
  private timer: ReturnType<typeof setTimeout> | undefined;
  /** When the first change was heard that no reading has been asked for yet. */
  private firstUnread = Infinity;
  /** When the last news was heard that the slowest book may not have yet. */
  private lastNews = Infinity;
  private isReading = false;
  private isOver = false;

  constructor(private readAgain: () => Promise<void>) {}

  hear(isNews: boolean): void {
    const now = Date.now();
    if (isNews) this.lastNews = now;
    this.firstUnread = Math.min(this.firstUnread, now);
    this.plan();
  }

  stop(): void {
    this.isOver = true;
    clearTimeout(this.timer);
  }

  private plan(): void {
    clearTimeout(this.timer);
    const due = Math.min(this.firstUnread + usualDelay, this.lastNews + longestDelay);
    if (this.isReading || this.isOver || due === Infinity) return;
    const wait = Math.max(0, due - Date.now());
    this.timer = setTimeout(() => void this.read(due), wait);
  }

  private async read(due: number): Promise<void> {
    this.firstUnread = Infinity;
    if (Math.max(due, Date.now()) >= this.lastNews + longestDelay) this.lastNews = Infinity;
    this.isReading = true;
    await this.readAgain();
    this.isReading = false;
    this.plan();
  }
}

/** Has something read again after each publication on a topic, until the returned function is called. */
export function keepUpToDate(topic: AccountTopic, readAgain: () => Promise<void>): () => void {
  const rereading = new Rereading(readAgain);
  const token = Global.pubsub.subscribe(topic, (_topic, what) => rereading.hear(what !== 'clock'));
  return () => {
    rereading.stop();
    Global.pubsub.unsubscribe(token);
  };
}

const tellers = new Set<(message: fn_OnlineResponse) => boolean>();

/** A screen that shows by itself what becomes of an order says which messages it takes. */
export function takesOutcome(takes: (message: fn_OnlineResponse) => boolean): void {
  tellers.add(takes);
}

/** What an answer that refuses begins with. */
export const refusalMark = 'Gateway Error:';

/** Why the broker refused an order, its change or its cancellation; nothing if the message says of no refusal. */
export const refusalIn = ({ MsgData, Refusal }: fn_OnlineResponse): string | undefined =>
  MsgData.split(refusalMark)[1] || Refusal || undefined;

/** No answer came: the broker may have the order all the same. */
export const isLost = ({ SubMsgCategory }: fn_OnlineResponse): boolean =>
  ['NOTSENT', 'UNKNOWN'].includes(SubMsgCategory);

/** Ends a message with what it is about: several instructions may be under way. */
export const withSubject = (text: string, { name, subject }: Partial<Instruction> = {}): string =>
  subject ? `${text}\n(${name}: ${subject})` : text;

function textOf(message: fn_OnlineResponse): string | false {
  const refusal = refusalIn(message);
  if (!refusal && !isLost(message)) return false;
  const text = refusal ? `Your request was refused: ${refusal}` : message.MsgData;
  return withSubject(text, message.Instruction);
}

/** The broker tells of a refusal in his answer, in an update or in both. The client reads of it once. */
function isToldAgain(message: fn_OnlineResponse): boolean {
  const { Instruction } = message;
  if (!Instruction || !refusalIn(message)) return false;
  const { isRefusalTold } = Instruction;
  Instruction.isRefusalTold = true;
  return isRefusalTold === true;
}

/**
 * Tells, on whatever screen the client is, that an order or its cancellation was refused or got no answer, and what
 * became of a conversion. In a book the order would look as if it were on its way, or cancelled. Updates are told
 * where they are about an order of this app: others have told their client.
 */
export function tell(message: fn_OnlineResponse): void {
  if (isToldAgain(message) || message.isTold || [...tellers].some((takes) => takes(message))) return;
  if (message.MsgCode === conversionResult) {
    const isAtPositions = ViewGlobal.State.current.name === C_S_STATE_NAME_NP;
    const title = isAtPositions ? 'NetPosition' : 'Position Conversion';
    return Global.Popup.showAlert(title, withSubject(message.MsgData, message.Instruction));
  }
  const text = (message.MsgCode === answerToOrder || message.Instruction) && textOf(message);
  if (text) Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
}

/** The app listens for as long as it runs. */
export function watchAccount(): void {
  Global.pubsub.subscribe('OLRES', (_topic, message) => tell(message));
}
