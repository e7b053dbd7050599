import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { GetChangeInRs } from '@/trading/methods/changes';
import type { fn_MWData } from './fn_MWData';

const indicators = {
  mwgridbuy: 'upIndicator',
  mwgridsell: 'downIndicator',
  mwgridnochg: 'noChangeIndicator',
};

/** Puts a live price into a row. A price line may lack the day's prices; those that are known stay. */
export function takePrice(
  row: fn_MWData,
  price: fn_MultiTouchLineResponse,
  decimals = price.PriceFormat,
): void {
  const last = String(price.LTP);
  row.OpenPrice = String(price.OpenPrice || row.OpenPrice);
  row.HighPrice = String(price.HighPrice || row.HighPrice);
  row.LowPrice = String(price.LowPrice || row.LowPrice);
  row.ClosePrice = String(price.ClosePrice);
  // The first price is none that has moved.
  const step = row.PercNetChangeRaw === '' ? 0 : Number(last) - Number(row.LTP);
  row.PriceChangeCss = step > 0 ? 'price-uptrend' : step < 0 ? 'price-downtrend' : 'price-normal';
  row.LTP = last;
  const [change, percentage, trend, raw = ''] = GetChangeInRs(last, price.ClosePrice, decimals, true);
  row.NetChangeInRs = change;
  row.PercNetChange = percentage;
  row.PercChngDataTrend = trend;
  row.PercNetChangeRaw = raw;
  row.ScripDetail.UpDownIndicator = indicators[trend];
}
