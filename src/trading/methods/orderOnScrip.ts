import type { fn_Scrip } from '@/core/fn_Scrip';
import { FormOEPopulationString } from './populationString';

type Value = number | string;

interface NewOrder {
  /** The screen that the order comes from, which decides what the form takes over. */
  pageSource: Value;
  price?: Value;
  quantity?: Value;
  closePrice?: Value;
}

const blanks = (count: number) => Array<string>(count).fill('');

/** A new order on a scrip, for the order form to fill in. */
export function orderOnScrip(side: string, scrip: fn_Scrip, order: NewOrder): string {
  const { pageSource, price = '', quantity = '', closePrice = '' } = order;
  const values = [
    side,
    scrip.ExchangeName,
    scrip.InstrumentName,
    scrip.Symbol,
    scrip.Series,
    scrip.ExpiryDate,
    scrip.StrikePrice,
    scrip.OptionType,
    scrip.MarketLot,
    '', // quantity: order entry proposes one
    scrip.PriceTick,
    price,
    price,
    scrip.DecimalLocator,
    scrip.ScripDet.MktSegId,
    scrip.ScripDet.Token,
    scrip.SPOS,
    scrip.POS,
    scrip.Spread,
    scrip.FIILimit,
    scrip.NRILimit,
    ...blanks(6), // further terms of the order
    pageSource,
    ...blanks(4), // a standing order's numbers and time
    quantity,
    quantity,
    price,
    closePrice,
    ...blanks(19), // a standing order's bracket, margin and fill
    scrip.AssetToken,
  ];
  return FormOEPopulationString(...(values as Parameters<typeof FormOEPopulationString>));
}
