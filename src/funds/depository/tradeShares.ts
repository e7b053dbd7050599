/*
 * Checks whether a depository row can be traded and then opens order entry for it. Both sides need
 * a known scrip and a connection; a purchase goes straight on, while a sale must also pass the
 * product and quantity checks. The menu history is pushed only once nothing can refuse any more,
 * so a refusal leaves it as it was.
 */
import { C_S_STATE_NAME_DP, C_V_MARKETWATCH_PAGENO, C_V_STOCKVIEW_PAGENO } from '@/core/constants';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { openOrder, type Side } from '@/trading/openOrder';
import { refuseOffline } from '@/core/refuseOffline';
import { errorTitle } from './fn_HoldingViewViewModel';
import type { DPHoldingRow } from './holdingRow';

/** Opens order entry with shares of a depository; only those on hold can be sold. */
export function BuySellClick(side: Side, row: DPHoldingRow): void {
  const { objScripInfo: scrip, LTP, ClosePrice, nFreeDPBalanceQty } = row;
  if (!scrip) return Global.Popup.showAlert(errorTitle, 'LTP details not available');
  if (refuseOffline(errorTitle)) return;
  const prices = { lastPrice: LTP, closePrice: ClosePrice };
  if (side === 'BUY') {
    ViewGlobal.LastVisitedMenu.push(C_S_STATE_NAME_DP);
    return void openOrder({ side, scrip, from: C_V_MARKETWATCH_PAGENO, ...prices });
  }
  const product = Global.Constants.C_S_PRODUCTTYPE_DELIVERY_TEXT;
  // Without a product list for the segment this is '', so the sale is refused.
  const offered = Global.ExchManager?.ProductTypeMaster.getItem(Number(scrip.ScripDet.MktSegId)) ?? '';
  if (!offered.includes(product)) {
    const text = `${product} product is not allowed, Kindly contact Broker`;
    return Global.Popup.showAlert(errorTitle, text);
  }
  // Parts of a unit are cut off each number first: 10.6 on hold and 3.2 blocked to sell leave 10 -
  // 3 = 7.
  const quantity = Math.trunc(row.nBlockQty) - Math.trunc(row.BlockCellQuantity);
  if (quantity <= 0) return Global.Popup.showAlert(errorTitle, 'Quantity not available to sell.');
  ViewGlobal.LastVisitedMenu.push(C_S_STATE_NAME_DP);
  void openOrder({
    side,
    scrip,
    quantity,
    product,
    from: C_V_STOCKVIEW_PAGENO,
    buyQuantity: nFreeDPBalanceQty,
    sellQuantity: nFreeDPBalanceQty,
    ...prices,
  });
}
