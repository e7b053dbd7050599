import { fn_Scrip } from './fn_Scrip';

/** One leg of a multi-leg order, or its spread contract, with its order fields and live prices. */
export class fn_multScrip extends fn_Scrip {
  override OrderType = 'RL';
  override ProductType = 'D';
  NetChangeInRs: number | string = 0;
  PercNetChange: number | string = 0;
  LTPTrend: number | string = 0;
  LTPVal: number | string = 0;
  LTP: number | string = 0;
  HighPr: number | string = 0;
  LowPr: number | string = 0;
  ClosePrice: number | string = 0;
  ClientOrderNumber: number | string = '';
  ExchangeOrderNo: number | string = 0;
  QtyCaption = 'Lot';
  decPlaces = 2;
}
