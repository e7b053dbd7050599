import { C_S_ORDER_BUY_TEXT, C_S_ORDER_SELL_TEXT } from '@/core/constants';
import { Global } from '@/core/Global';
import { FormOEPopulationString } from './populationString';

// A desktop would take the order from the market watch or the depth that has the focus, and fall back to these.
// This app shows one screen at a time, so no view is ever focused beside it.

export const CreateBuyOrderString = (): string => emptyOrder(C_S_ORDER_BUY_TEXT);
export const CreateSellOrderString = (): string => emptyOrder(C_S_ORDER_SELL_TEXT);
export const GetSelMWData = (): undefined => undefined;

/** An empty order form with its side set, for the first exchange and instrument that the client may trade. */
function emptyOrder(side: string): string {
  const manager = Global.ExchManager;
  const exchange = manager?.ArrExch[0] ?? '';
  const instrument = manager?.InstrumentMaster.getItem(exchange)?.split('$')[0] ?? '';
  const order: Parameters<typeof FormOEPopulationString> = [side, exchange, instrument];
  order[14] = manager?.GetMarketSegmentId(exchange, instrument);
  order[27] = 'MANUAL';
  return FormOEPopulationString(...order);
}
