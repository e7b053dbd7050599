import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { fixedDecimals, numberOf } from '@/core/numbers';
import { fn_MWData } from '../priceList/fn_MWData';
import { takePrice } from '../priceList/takePrice';
import { decimalsOfIndex } from './decimalsOfIndex';
import { shownTime } from './shownTime';

/** The type of a row that stands for a scrip; all others are indices. */
export const scripType = '2';

/** A row of an index list: an index or, among those that a client has chosen, a scrip. */
export class fn_IndexDetails extends fn_MWData {
  /** When its value came last, as shown. */
  LUT = '';

  constructor(
    scrip: fn_Scrip,
    readonly Type = '',
  ) {
    super(scrip);
  }
}

/** Puts a live value into the row of an index. */
export function takeIndexValue(row: fn_IndexDetails, value: fn_MultiTouchLineResponse): void {
  const decimals = decimalsOfIndex(row.ScripDetail, row.Type === scripType ? value.PriceFormat : undefined);
  const written = (price: string | number) => (price ? fixedDecimals(numberOf(price), decimals) : '');
  takePrice(
    row,
    Object.assign(Object.create(value) as fn_MultiTouchLineResponse, {
      LTP: written(value.LTP) || fixedDecimals(0, decimals),
      ClosePrice: written(value.ClosePrice),
      OpenPrice: written(value.OpenPrice),
      HighPrice: written(value.HighPrice),
      LowPrice: written(value.LowPrice),
    }),
    decimals,
  );
  row.LUT = shownTime(value.LUT ?? '') || row.LUT;
}
