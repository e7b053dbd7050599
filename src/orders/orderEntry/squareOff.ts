import { hasAllNews, hasNewsSince, isWithin, tradedSince } from '@/channel/accountNews';
import { C_S_ORDER_SELL_TEXT } from '@/core/constants';
import { keepUpToDate, longestDelay } from '@/core/lists/accountChanges';
import { numberOf } from '@/core/numbers';
import { readPositionRecord } from '../books/positions/NetPositionRow';
import {
  changeOf,
  doubtOfOrders,
  goOn,
  inTime,
  notKnown,
  type PositionInUse,
  quantityLeft,
} from '../books/positions/positionInUse';
import { closingStep, type KnownPosition } from './closingStep';
import { wholeNumber } from './entries';
import { agrees, type OrderForm, review, tell } from './form';
import { askAhead } from './hold';
import { changeQuantity } from './quantities';
import { awaitGrade, gradeDoubt } from './warnings';

export const position = 'position';

export function positionOf({ MarketSegmentId, SelToken, SelProduct, SelBuySell }: OrderForm): PositionInUse {
  const sign = SelBuySell === C_S_ORDER_SELL_TEXT ? 1 : -1;
  return {
    scrip: { MktSegId: MarketSegmentId, Token: SelToken },
    product: SelProduct,
    closingSide: SelBuySell,
    quantityIn: ({ ScriptData }) => sign * Math.trunc(numberOf(readPositionRecord(ScriptData).netQuantity)),
  };
}

/** How much the order that was checked leaves of the position. */
export const leftAfter = ({ sOriginalQty, dcOrderDetails }: OrderForm): number =>
  wholeNumber(sOriginalQty) - wholeNumber(dcOrderDetails.getItem('SelQty'));

/**
 * A stop loss or another device may close the position while the client fills in the order that is to do so. Sent all
 * the same, the order would open one the other way round. Resolves with whether anything is left to close; with nothing
 * when that can't be learnt.
 */
export function followPosition(form: OrderForm): Promise<boolean | undefined> {
  const signal = form.questions.newest(position);
  const look = () => lookAtPosition(form, signal);
  signal.addEventListener(
    'abort',
    keepUpToDate('AccountChanged', async () => void (await look())),
  );
  return look();
}

async function lookAtPosition(form: OrderForm, signal: AbortSignal): Promise<boolean | undefined> {
  const askedAt = Date.now();
  const left = await quantityLeft(positionOf(form), signal);
  if (left === undefined) return undefined;
  form.positionReadAt = askedAt;
  const [before, entered] = [wholeNumber(form.sOriginalQty), wholeNumber(form.SelQty)];
  form.sOriginalQty = left;
  if (left === 0 && before !== 0) {
    form.dropReview();
    form.canConfirm = false;
    form.ContextCtrl.closeDPModal();
    form.ContextCtrl.closeModal();
    tell(changeOf(left, 'square off'));
    return false;
  }
  // What the client enters beyond a position that he knows is refused like any other fault.
  if (left > 0 && entered > left && entered <= before) changeQuantity(form, () => (form.SelQty = left));
  return true;
}

/**
 * Whether the order may go on to its confirmation, for no more than is left. All that others have to say of it is asked
 * at once, and what they don't say comes in one question.
 */
export async function closesPosition(form: OrderForm): Promise<boolean> {
  const signal = form.questions.newest(review);
  const [isThere, ofOrders = notKnown, ofShares] = await Promise.all([
    inTime(followPosition(form)),
    inTime(doubtOfOrders(positionOf(form), signal)),
    askAhead(form, signal),
    awaitGrade(form),
  ]);
  if (signal.aborted || isThere === false) return false;
  const open = [isThere ? ofOrders : notKnown, ofShares, gradeDoubt(form)].filter(Boolean);
  const askedAt = Date.now();
  if (open.length > 0 && !(await agrees(form, goOn(...open)))) return false;
  form.goesOnSince = open.includes(notKnown) ? askedAt : -Infinity;
  return true;
}

const longestValid = 3_000;
/** Who reads his order for longer may get an answer by then. */
const longestAgreed = 30_000;

/** What is left of the position, as the broker says now, and what he may not have counted. */
async function positionNow(form: OrderForm): Promise<KnownPosition> {
  const { positionReadAt, goesOnSince } = form;
  const isCurrent = isWithin(longestValid, positionReadAt) && hasAllNews(positionReadAt);
  const goesOn = isWithin(longestAgreed, goesOnSince);
  const isRead = isCurrent || (goesOn && !hasNewsSince(goesOnSince)) || (await inTime(followPosition(form)));
  const { scrip, closingSide } = positionOf(form);
  const countedUntil = Math.max(form.positionReadAt - longestDelay, goesOnSince);
  return {
    left: wholeNumber(form.sOriginalQty),
    isRead: isRead === true,
    goesOn,
    mayLack: tradedSince(countedUntil, scrip, closingSide),
  };
}

/**
 * How much of the position the order closes that the client has confirmed; 0 if it must not go out. He may have read for
 * long, and the broker takes a moment to count a trade. A "Yes" covers what it was about, and nothing that came later.
 */
export async function quantityToClose(form: OrderForm): Promise<number> {
  const { scrip, closingSide } = positionOf(form);
  let quantity = wholeNumber(form.dcOrderDetails.getItem('SelQty'));
  let isAgreed = false;
  for (;;) {
    const signal = form.questions.newest(review);
    const known = await positionNow(form);
    if (signal.aborted) return 0;
    const step = closingStep(quantity, known, isAgreed);
    if (!step.question) return step.quantity;
    const askedAt = Date.now();
    if (!(await agrees(form, step.question))) {
      form.ContextCtrl.closeModal();
      return 0;
    }
    // Who does not get the broker's word would wait for it in vain again. Of a trade he is told once.
    const isToldAll = known.goesOn || !tradedSince(askedAt, scrip, closingSide);
    if (!known.isRead && isToldAll) return step.quantity;
    isAgreed = step.quantity < quantity;
    quantity = step.quantity;
    form.goesOnSince = askedAt;
  }
}
