import { groupDigits } from '@/trading/methods/numbers';
import { goOn, justTraded, notKnown } from '../books/positions/positionInUse';

/** What is known of the position that an order closes. */
export interface KnownPosition {
  /** So much was left when the broker last said so. */
  left: number;
  /** He has just said so. */
  isRead: boolean;
  /** The client goes on without his word. */
  goesOn: boolean;
  /** So much may have been closed that he did not count yet. */
  mayLack: number;
}

/** What an order closes, nothing being none, and what the client is asked before it goes out. */
export interface ClosingStep {
  quantity: number;
  question: string;
}

/**
 * Another order may close a small part of the position each second. Who has agreed to close what was left then would
 * never get out if each of them brought a new question.
 */
const isAlmostAll = (left: number, quantity: number): boolean => left >= 0.9 * quantity;

/** What becomes of an order that the client has confirmed; `isAgreed` once he has said to close just so much. */
export function closingStep(quantity: number, known: KnownPosition, isAgreed = false): ClosingStep {
  const { left, isRead, goesOn, mayLack } = known;
  const ask = (question: string) => ({ quantity, question });
  if (left <= 0) return { quantity: 0, question: '' };
  if (isAgreed && isAlmostAll(left, quantity)) return ask('');
  if (left < quantity) {
    const rest = groupDigits(left);
    return { quantity: left, question: `${rest} ${left === 1 ? 'is' : 'are'} left now. Close ${rest}?` };
  }
  const doubts = [
    ...(isRead || goesOn ? [] : [notKnown]),
    ...(left - mayLack < quantity ? [justTraded] : []),
  ];
  return ask(doubts.length > 0 ? goOn(...doubts) : '');
}
