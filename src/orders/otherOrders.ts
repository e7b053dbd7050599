import { watch } from 'vue';
import { termsOf } from '@/channel/severalChanges';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { numberOf } from '@/core/numbers';
import { lineOf } from './books/common/confirmations';
import { readOrderRecord } from './books/common/orderRecord';
import { findOpenOrders } from './books/orderBook/findOrder';
import type { OrderBookRow } from './books/orderBook/OrderBookRow';
import { closes, type PositionInUse } from './books/positions/positionInUse';
import type { SentOrder } from './orderState';
import { lastOrder } from './sentOrder';

const tooMuch = 'for more than will be left of your position';
const unread = 'The order book could not be read. Look there for other orders that close this position.';

/**
 * A stop loss outlives the position that it was for, and would open another the other way round. Once the order that was
 * just sent stands or has traded, the client reads which others on its side still wait, if they are for more than it
 * leaves.
 */
export function tellOfOthers(position: PositionInUse, left: number): void {
  const order = lastOrder.order!;
  const stands = () => ['open', 'traded', 'executed'].includes(order.outcome);
  watch(stands, () => void look(order, position, left), { once: true });
}

async function look(order: SentOrder, position: PositionInUse, left: number): Promise<void> {
  const isOther = closes(position);
  const answer = await findOpenOrders((row) => isOther(row) && !isSame(row, order));
  // The session is over.
  if (!answer) return;
  const waiting = answer.reply ?? [];
  const quantity = waiting.reduce((sum, row) => sum + pendingOf(row), 0);
  // Another order may have closed so much meanwhile that less than nothing is left.
  if (answer.reply && quantity <= Math.max(0, left)) return;
  order.others = answer.reply ? textOf(waiting) : unread;
  const isSeen = lastOrder.isOnShow && lastOrder.order === order;
  if (answer.reply && !isSeen) Global.Popup.showAlert(Global.AppMsgBoxTitle, order.others);
}

const pendingOf = ({ Pending_Qty, Qty }: OrderBookRow): number => numberOf(Pending_Qty) || numberOf(Qty);

/** The book may still have the order itself as an open one. That of another device may have its number. */
function isSame({ ScriptData }: OrderBookRow, { clientOrderNumber, request }: SentOrder): boolean {
  const { clientNumber, trigger } = readOrderRecord(ScriptData);
  const isNumbered = clientNumber.trim() === clientOrderNumber;
  return isNumbered && numberOf(trigger) === termsOf(request as fn_OrderEntryRequest).trigger;
}

function textOf(waiting: OrderBookRow[]): string {
  const lines = waiting.map((row) => lineOf({ ...row, Qty: String(pendingOf(row)) }));
  if (lines.length === 1) {
    const advice = 'Cancel it in the order book if it was for this position.';
    return `${lines[0]} still waits. It is ${tooMuch}. ${advice}`;
  }
  const advice = 'Cancel them in the order book if they were for this position.';
  return `Other orders still wait, in all ${tooMuch}. ${advice}\n${lines.join('\n')}`;
}
