import { shallowReactive, shallowRef, watch } from 'vue';
import { doubt, loggedOff, noAnswer, noClearAnswer } from './doubt';
import { Global } from './Global';
import type { Answer, WebServiceResponse } from './request';
import { whenSessionEnds } from './session';
import { withLoader } from './whileBusy';
import { wordsOf } from './wordsOf';

/** Of these only one is under way at a time. */
type Single = 'payment' | 'withdrawal' | 'cancellation' | 'allocation' | 'priorities' | 'hold' | 'release';
/** Of these one for each scrip. */
type OfScrip = 'plan' | 'alert';

export type LockKind = Single | OfScrip;
/** What is not sent twice at the same time. */
export type LockName = Single | `${OfScrip} ${string}`;

/** What the client has the broker do with his money, his shares, a plan or an alert. */
interface Instruction {
  lock: LockName;
  /** As messages name it: "withdrawal of ₹1,500.50". */
  name: string;
  /** Where the client sees what became of it: "under “Funds Report”". Nothing where only the broker can tell. */
  place: string | undefined;
}

export type Outcome =
  | { state: 'taken' | 'refused'; text: string; reply: WebServiceResponse }
  /** "unknown": nothing was heard of it that says yes or no, so the broker may have it. */
  | { state: 'not sent' | 'unknown'; text: string; reply?: undefined };

interface Terms extends Instruction {
  /** The title of its messages, where the device shows one. */
  title: string;
  /** Asks whoever has to agree first: the client, or a service. `explain` says what a locked button waits for. */
  isSure?: (explain: Explain) => Promise<boolean>;
  send: () => Promise<Answer | undefined>;
  /** The service may answer without `ResponseStatus`: words or rows are its yes then. */
  isTakenByWords?: boolean;
  /** What a yes says to the client, where that isn't its text. Empty where he is told in another way. */
  success?: (reply: WebServiceResponse) => string;
  /** Reads `place` again, and says whether that went well. Until it has, nothing is sent in its stead. */
  readPlace: () => Promise<boolean>;
  /** Aborted once the form is left that has sent it. */
  form?: AbortSignal;
  /** Shows the outcome on that form; without it a message does. */
  show?: (outcome: Outcome) => void;
}

type Explain = (reason: string) => void;

/** Why nothing more is sent for now, by lock; empty while the client is being asked. */
const locks = shallowReactive(new Map<LockName, ReturnType<typeof newLock>>());
const newLock = () => shallowRef('');

/** What the broker has been sent and has not answered. */
const unanswered = new Set<Instruction>();

/** For the button that would send something like it: whether it has to wait, and why. */
export const isLocked = (lock: LockName): boolean => locks.has(lock);
export const reasonToWait = (lock: LockName): string => locks.get(lock)?.value ?? '';

/** Something of these kinds is on its way, or may have been done: the broker's lists may not show it yet. */
export const areChanging = (...kinds: LockKind[]): boolean =>
  [...locks.keys()].some((lock) => kinds.includes(lock.split(' ')[0] as LockKind));

/** Resolves as soon as the broker can tell what became of all that. Never, if the session ends before. */
export function areSettled(...kinds: LockKind[]): Promise<void> {
  const { User } = Global;
  return new Promise((resolve) => {
    if (!areChanging(...kinds)) return resolve();
    const end = () => User === Global.User && resolve();
    watch(() => areChanging(...kinds), end, { once: true });
  });
}

/**
 * Does what must not be under way twice, wherever in the app it was begun; nothing while it is. `explain` says why
 * others have to wait.
 */
export async function whileLocked<Result>(
  lock: LockName,
  work: (explain: Explain) => Promise<Result>,
): Promise<Result | undefined> {
  if (locks.has(lock)) return undefined;
  const reason = newLock();
  locks.set(lock, reason);
  try {
    return await work((text) => (reason.value = text));
  } finally {
    // By then the lock may be that of the next session.
    if (locks.get(lock) === reason) locks.delete(lock);
  }
}

/**
 * Sends an instruction once and tells its outcome: on its form while that is on show, else by a message that names
 * it. Resolves with the outcome for what else depends on it, or with nothing when there is none: the client has said
 * no, something like it is under way already, or the session has ended.
 */
export function instruct(terms: Terms): Promise<Outcome | undefined> {
  return new Promise((resolve, reject) => {
    whileLocked(terms.lock, async (explain) => {
      const outcome = await carryOut(terms, explain);
      if (outcome?.state === 'unknown') {
        resolve(outcome);
        explain(`It is not known what became of your ${terms.name}. The broker is asked again.`);
        await untilRead(terms.readPlace);
      }
      return outcome;
    }).then(resolve, reject);
  });
}

async function carryOut(terms: Terms, explain: Explain): Promise<Outcome | undefined> {
  const { name, isSure, send } = terms;
  if (isSure && !(await isSure(explain))) return undefined;
  explain(`Your ${name} is on its way.`);
  unanswered.add(terms);
  const answer = await withLoader(send());
  // The session is over, or just ending: its end tells of what is open.
  if (!answer) return undefined;
  unanswered.delete(terms);
  const outcome = outcomeOf(terms, answer);
  tell(terms, outcome);
  return outcome;
}

function outcomeOf(terms: Terms, { reply, failure }: Answer): Outcome {
  const { name, place, success = wordsOf } = terms;
  if (reply?.ResponseStatus === false) return { state: 'refused', text: wordsOf(reply), reply };
  if (reply && isYes(terms, reply)) return { state: 'taken', text: success(reply), reply };
  if (failure === 'not sent') {
    return { state: failure, text: `Your ${name} was not sent: there is no connection.` };
  }
  const cause = failure === 'unanswered' ? noAnswer : noClearAnswer;
  return { state: 'unknown', text: doubt(cause, name, place) };
}

/** Not everything that can be read comes from the broker: a gateway on the way may answer in his place. */
const isYes = ({ isTakenByWords = false }: Terms, reply: WebServiceResponse): boolean =>
  reply.ResponseStatus === true || (isTakenByWords && !!(reply.ResponseString || reply.ResponseObject));

function tell({ title, name, form, show }: Terms, outcome: Outcome): void {
  if (!outcome.text) return;
  if (show && !form?.aborted) return show(outcome);
  // Away from the form, the broker's own words may not say what they are about.
  const lacksName = outcome.reply && form?.aborted && !plain(outcome.text).includes(plain(name));
  Global.Popup.showAlert(title, lacksName ? `Your ${name}: ${outcome.text}` : outcome.text);
}

/** Sums are written with or without their sign and commas. */
const plain = (text: string): string => text.replace(/[₹,]/g, '').toLowerCase();

const patience = 5_000;
/** Then the client, who has been told, decides himself. */
const longestDoubt = 60_000;

const wait = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

async function untilRead(read: () => Promise<boolean>): Promise<void> {
  const sender = Global.User;
  let isOver = false;
  const end = wait(longestDoubt).then(() => void (isOver = true));
  const reading = async () => {
    while (!isOver && sender === Global.User && !(await read())) await wait(patience);
  };
  await Promise.race([reading(), end]);
}

whenSessionEnds(() => {
  for (const { name, place } of unanswered) {
    Global.Popup.showAlert(Global.AppMsgBoxTitle, doubt(loggedOff, name, place));
  }
  unanswered.clear();
  locks.clear();
});
