import { isConverting } from '@/channel/instructions';
import { isSameScrip, type ScripId } from '@/channel/ScripMap';
import { C_S_ORDER_SELL_TEXT } from '@/core/constants';
import { keepUpToDate } from '@/core/lists/accountChanges';
import { numberOf } from '@/core/numbers';
import { request, type WebServiceResponse } from '@/core/request';
import { whileBusy } from '@/core/whileBusy';
import { groupDigits } from '@/trading/methods/numbers';
import { readPositionRecord } from '../books/positions/NetPositionRow';
import {
  positionsMethod,
  positionsRequest,
  type PositionType,
  readPositions,
} from '../books/positions/positionBook';
import { wholeNumber } from './entries';
import { agrees, type OrderForm, review, tell } from './form';

export const position = 'position';

const notKnown = 'The broker does not say what is left of your position.';
const notConverted = 'Your position is still being converted. Less of it may be left than you close.';

const scripOf = ({ MarketSegmentId, SelToken }: OrderForm): ScripId => ({
  MktSegId: MarketSegmentId,
  Token: SelToken,
});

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
  const signal = form.questions.newest(review);
  const doubt = isConverting(scripOf(form)) && notConverted;
  const isCovered = await whileBusy(followPosition(form));
  if (signal.aborted || isCovered === false) return false;
  const question = isCovered ? doubt : notKnown;
  return !question || agrees(form, `${question} Do you want to go on?`);
}

async function checkPosition(form: OrderForm, signal: AbortSignal): Promise<boolean | undefined> {
  const read = (reply: WebServiceResponse) => leftToSquareOff(form, reply);
  const ask = (type: PositionType) =>
    request('trading', positionsMethod, positionsRequest(type), { signal, read });
  // Either view may leave out what the other has.
  const answers = await Promise.all([ask('0'), ask('1')]);
  const left = Math.max(...answers.map((answer) => answer?.reply ?? Infinity));
  if (signal.aborted || left === Infinity) return undefined;
  const hasChanged = left !== wholeNumber(form.sOriginalQty);
  form.sOriginalQty = left;
  // What the client enters beyond a position that he knows is refused like any other fault.
  if (!hasChanged || !(wholeNumber(form.SelQty) > left)) return true;
  form.dropReview();
  form.canConfirm = false;
  form.ContextCtrl.closeDPModal();
  form.ContextCtrl.closeModal();
  if (left > 0) form.SelQty = left;
  const rest = left > 0 ? `${groupDigits(left)} are left to square off.` : 'Nothing is left to square off.';
  tell(`Your position has changed meanwhile. ${rest}`);
  return false;
}

function leftToSquareOff(form: OrderForm, reply: WebServiceResponse): number {
  const scrip = scripOf(form);
  const row = readPositions(reply).find(
    ({ ScriptName, Product_Type }) =>
      Product_Type === form.SelProduct && isSameScrip(ScriptName.ScripDet, scrip),
  );
  const held = row ? Math.trunc(numberOf(readPositionRecord(row.ScriptData).netQuantity)) : 0;
  return Math.max(0, form.SelBuySell === C_S_ORDER_SELL_TEXT ? held : -held);
}
