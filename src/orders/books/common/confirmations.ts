import { C_S_RECORD_DELIMITER } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import type { OpenPopup } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { groupDigits } from '@/trading/methods/numbers';
import { fullNameOf } from '@/trading/methods/scripDisplay';
import { type Priced, priceOf } from './shownOrder';

interface NamedOrder extends Priced {
  Buy_Sell: string;
  Qty: string;
  ScriptName: fn_Scrip;
}

/** What a question about an order says of it. */
export const lineOf = (order: NamedOrder): string =>
  `${order.Buy_Sell} ${groupDigits(order.Qty)} ${fullNameOf(order.ScriptName)} at ${priceOf(order)}`;

/** Asks before an order is taken back, and names it. */
export function confirmOrder(
  title: string,
  text: string,
  order: NamedOrder,
  onYes: () => void,
  [no, yes] = ['No', 'Yes'],
): OpenPopup {
  return ViewGlobal.Popup.show({
    title,
    subTitle: lineOf(order),
    text,
    buttons: [{ text: no }, { text: yes, kind: 'main', onTap: onYes }],
  });
}

/** Says so when the client may not cancel in a segment. */
export function refuseCancellation(segmentId: number): boolean {
  const allowed = Global.User.LoginAllowedVal.split(C_S_RECORD_DELIMITER).map(Number);
  if (allowed.includes(segmentId)) return false;
  Global.Popup.showAlert('Order Error!', 'You are currently not allowed to cancel order in this segment');
  return true;
}
