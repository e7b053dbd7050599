import { isSameScrip } from '@/channel/ScripMap';
import { C_S_ORDER_SELL_TEXT } from '@/core/constants';
import { keepUpToDate } from '@/core/lists/accountChanges';
import { numberOf } from '@/core/numbers';
import { request, type WebServiceResponse } from '@/core/request';
import { groupDigits } from '@/trading/methods/numbers';
import { readPositionRecord } from '../books/positions/NetPositionRow';
import {
  positionsMethod,
  positionsRequest,
  type PositionType,
  readPositions,
} from '../books/positions/positionBook';
import { lastOrder } from '../sentOrder';
import { wholeNumber } from './entries';
import { type OrderForm, tell } from './form';

const position = 'position';

/**
 * A stop loss or another device may close the position while the client fills in the order that is to do so. Sent all
 * the same, the order would open one the other way round.
 */
export function followPosition(form: OrderForm): void {
  const signal = form.questions.newest(position);
  const changes = ['trade', 'conversion', 'reconnection'] as const;
  signal.addEventListener(
    'abort',
    keepUpToDate(changes, () => checkPosition(form, signal)),
  );
}

async function checkPosition(form: OrderForm, signal: AbortSignal): Promise<void> {
  const read = (reply: WebServiceResponse) => leftToSquareOff(form, reply);
  const ask = (type: PositionType) =>
    request('trading', positionsMethod, positionsRequest(type), { signal, read });
  // Either view may leave out what the other has.
  const answers = await Promise.all([ask('0'), ask('1')]);
  const left = Math.max(...answers.map((answer) => answer?.reply ?? Infinity));
  // The order itself, once it is sent, changes the position too.
  if (lastOrder.isOnShow || left >= wholeNumber(form.sOriginalQty)) return;
  form.sOriginalQty = left;
  if (wholeNumber(form.SelQty) <= left) return;
  form.dropReview();
  form.canConfirm = false;
  form.ContextCtrl.closeDPModal();
  form.ContextCtrl.closeModal();
  if (left > 0) form.SelQty = left;
  const rest = left > 0 ? `${groupDigits(left)} are left to square off.` : 'Nothing is left to square off.';
  tell(`Your position has changed meanwhile. ${rest}`);
}

function leftToSquareOff(form: OrderForm, reply: WebServiceResponse): number {
  const scrip = { MktSegId: form.MarketSegmentId, Token: form.SelToken };
  const row = readPositions(reply).find(
    ({ ScriptName, Product_Type }) =>
      Product_Type === form.SelProduct && isSameScrip(ScriptName.ScripDet, scrip),
  );
  const held = row ? Math.trunc(numberOf(readPositionRecord(row.ScriptData).netQuantity)) : 0;
  return Math.max(0, form.SelBuySell === C_S_ORDER_SELL_TEXT ? held : -held);
}
