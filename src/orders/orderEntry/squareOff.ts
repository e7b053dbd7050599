import { hasAllNews, hasJustTraded, isWithin } from '@/channel/accountNews';
import { C_S_ORDER_SELL_TEXT } from '@/core/constants';
import { keepUpToDate } from '@/core/lists/accountChanges';
import { numberOf } from '@/core/numbers';
import { readPositionRecord } from '../books/positions/NetPositionRow';
import {
  changeOf,
  doubtAbout,
  inTime,
  justTraded,
  notKnown,
  type PositionInUse,
  quantityLeft,
} from '../books/positions/positionInUse';
import { wholeNumber } from './entries';
import { agrees, type OrderForm, review, tell } from './form';
import { changeQuantity } from './quantities';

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
 * the same, the order would open one the other way round. Resolves with whether the order closes no more than there is;
 * with nothing when that can't be learnt.
 */
export function followPosition(form: OrderForm): Promise<boolean | undefined> {
  const signal = form.questions.newest(position);
  const check = () => checkPosition(form, signal);
  signal.addEventListener(
    'abort',
    keepUpToDate('AccountChanged', async () => void (await check())),
  );
  return check();
}

/** Whether the order may go on to its confirmation. */
export async function closesPosition(form: OrderForm): Promise<boolean> {
  // An impatient tap does not begin the wait anew.
  if (form.positionCheck?.aborted === false) return false;
  const signal = form.questions.newest(review);
  form.positionCheck = signal;
  form.acceptedDoubt = '';
  const reading = Promise.all([followPosition(form), doubtAbout(positionOf(form), signal)]);
  const answer = await inTime(reading).finally(() => {
    if (form.positionCheck === signal) form.positionCheck = undefined;
  });
  const [isCovered, doubt = notKnown] = answer ?? [];
  if (signal.aborted || isCovered === false) return false;
  return acceptsDoubt(form, isCovered ? doubt : notKnown);
}

const longestValid = 3_000;

/**
 * The same once the client has confirmed the order: he may have read for long, and the broker takes a moment to book a
 * trade.
 */
export async function stillClosesPosition(form: OrderForm): Promise<boolean> {
  const signal = form.questions.newest(review);
  const { positionReadAt } = form;
  const { scrip, closingSide } = positionOf(form);
  const isCurrent = isWithin(longestValid, positionReadAt) && hasAllNews(positionReadAt);
  const hasTraded = hasJustTraded(scrip, closingSide);
  const isCovered = isCurrent || hasTraded || (await inTime(followPosition(form)));
  if (signal.aborted || isCovered === false) return false;
  const mayLackTrade = hasTraded || hasJustTraded(scrip, closingSide);
  const goesOn = await acceptsDoubt(form, mayLackTrade ? justTraded : isCovered ? '' : notKnown);
  if (!goesOn) form.ContextCtrl.closeModal();
  return goesOn;
}

/** On the way to one order nobody is asked the same twice. */
async function acceptsDoubt(form: OrderForm, doubt: string): Promise<boolean> {
  if (!doubt || doubt === form.acceptedDoubt) return true;
  if (!(await agrees(form, doubt))) return false;
  form.acceptedDoubt = doubt;
  // Who has waited in vain need not do so again a moment later.
  if (doubt === notKnown) form.positionReadAt = Date.now();
  return true;
}

async function checkPosition(form: OrderForm, signal: AbortSignal): Promise<boolean | undefined> {
  const askedAt = Date.now();
  const left = await quantityLeft(positionOf(form), signal);
  if (left === undefined) return undefined;
  form.positionReadAt = askedAt;
  const hasChanged = left !== wholeNumber(form.sOriginalQty);
  form.sOriginalQty = left;
  // What the client enters beyond a position that he knows is refused like any other fault.
  if (!hasChanged || !(wholeNumber(form.SelQty) > left)) return true;
  form.dropReview();
  form.canConfirm = false;
  form.ContextCtrl.closeDPModal();
  form.ContextCtrl.closeModal();
  if (left > 0) changeQuantity(form, () => (form.SelQty = left));
  tell(changeOf(left, 'square off'));
  return false;
}
