import { toRaw } from 'vue';
import {
  C_S_FACILITY_ALERT,
  C_S_STATE_NAME_CHART,
  C_S_STATE_NAME_MOE,
  C_S_STATE_NAME_QD,
  C_V_MAPPED_NCDEX_DERIVATIVES,
  C_V_MARKETWATCH_PAGENO,
} from '@/core/constants';
import { IsAllowedClientFacility, isLoginAllowed } from '@/core/permissions';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { openScreen } from '@/core/openScreen';
import { ViewGlobal } from '@/core/ViewGlobal';
import { openOrder, type Side } from '@/trading/openOrder';
import type { fn_MWData } from './priceList/fn_MWData';

/** What of a row an order starts from. */
type OrderedRow = Pick<fn_MWData, 'ScripDetail' | 'LTP' | 'ClosePrice'>;

const isThere = (screen: string) => !ViewGlobal.missingScreens.has(screen);
export const hasChart = () => isThere(C_S_STATE_NAME_CHART);

const isSpread = (scrip: fn_Scrip) => Number(scrip.Spread) === 1;

/** Opens order entry with the row's scrip at its last price. */
export function PlaceOrder(side: Side, row: OrderedRow): void {
  ViewGlobal.Shell?.closePopover();
  if (Global.User.QCToken) PopulateOE(row, side);
  else Global.Popup.showConfirmAction();
}

export function PopulateOE(row: OrderedRow, side: Side): void {
  const scrip = row.ScripDetail;
  if (!isLoginAllowed(scrip.ScripDet.MktSegId)) return;
  const price = row.LTP;
  const prices = { buyPrice: price, sellPrice: price, lastPrice: price, closePrice: row.ClosePrice };
  void openOrder({ side, scrip, from: C_V_MARKETWATCH_PAGENO, ...prices });
}

export type SeenPrices = Pick<fn_MWData, 'LTP' | 'ClosePrice' | 'OpenPrice' | 'HighPrice' | 'LowPrice'>;

/** What the list that a quote was opened from knew of its scrip: the quote begins with it. */
export const seenPrices = new WeakMap<fn_Scrip, SeenPrices>();

export function ProcessQuote(scrip: fn_Scrip, row?: fn_MWData): void {
  if (row?.PercNetChangeRaw) seenPrices.set(toRaw(scrip), row);
  openScreen(C_S_STATE_NAME_QD, scrip);
}

export function PopulateChart(scrip: fn_Scrip): void {
  ViewGlobal.Shell?.closePopover();
  openScreen(C_S_STATE_NAME_CHART, scrip);
}

/** Whether the client may set price alerts; says so when not. */
export function HandleAddAlert(): boolean {
  const allowed = IsAllowedClientFacility(C_S_FACILITY_ALERT);
  if (!allowed) Global.Popup.showAlert(Global.AppMsgBoxTitle, Global.dMsgMaster.ZQML272);
  return allowed;
}

/** Whether orders of two or three legs can start from a scrip. */
export function canStartMultiLeg(scrip: fn_Scrip): boolean {
  const isContract = !isSpread(scrip) && !['EQUITIES', 'SPOT'].includes(scrip.InstrumentName);
  return Global.MultiLegOnOFF && isContract && isThere(C_S_STATE_NAME_MOE);
}

/** `isAllowed` asks whether the client may order in the segment, and says so when not. Lists don't ask. */
export function ProcessMultilegOE(scrip: fn_Scrip, isAllowed: typeof isLoginAllowed = () => true): void {
  ViewGlobal.Shell?.closePopover();
  if (Number(scrip.ScripDet.MapMktSegId) === C_V_MAPPED_NCDEX_DERIVATIVES) {
    return Global.Popup.showAlert('MultiLeg', '2L/3L  orders are not allowed in this segment.');
  }
  if (!isAllowed(scrip.ScripDet.MktSegId)) return;
  void openOrder({ side: 'BUY', scrip, from: C_V_MARKETWATCH_PAGENO, withFurtherLegs: true });
}
