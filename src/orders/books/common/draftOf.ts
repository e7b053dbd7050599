import * as types from '@/core/constants/orderTypes';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { type BookedContract, instrumentOf } from './bookScrip';
import type { OrderRecord } from './orderRecord';
import { sideOfCode } from './rowFacts';

const orderTypes: Record<string, { plain: string; atMarket?: boolean } | undefined> = {
  [types.C_S_ORDER_STOPLOSS_TEXT]: { plain: types.C_S_ORDER_STOPLOSS_TEXT },
  [types.C_S_ORDER_STOPLOSS_MARKET_TEXT]: { plain: types.C_S_ORDER_STOPLOSS_TEXT, atMarket: true },
  [types.C_S_ORDER_REGULARLOT_TEXT]: { plain: types.C_S_ORDER_REGULARLOT_TEXT },
  [types.C_S_ORDER_REGULARLOT_MARKET_TEXT]: { plain: types.C_S_ORDER_REGULARLOT_TEXT, atMarket: true },
  [types.C_S_ORDER_CALLAUCTION_TEXT]: { plain: types.C_S_ORDER_CALLAUCTION_TEXT },
};

/** How the order form takes the terms of a contract, where the records of books have marks of their own for none. */
export const contractTermsOf = (
  record: Pick<BookedContract, 'instrument'>,
  { Series, ExpiryDate, StrikePrice, OptionType, DecimalLocator }: fn_Scrip,
) => ({
  instrument: instrumentOf(record),
  series: Series,
  expiry: ExpiryDate,
  strike: StrikePrice,
  optionType: OptionType,
  locator: DecimalLocator,
});

/** A booked order as the order form takes it, to change it or to place it again. */
export function draftOf(order: OrderRecord, scrip: fn_Scrip, from: number) {
  const { plain = '', atMarket } = orderTypes[order.orderType.trim()] ?? {};
  // The price that is booked with an order at market only bounds it: kept, it would make a limit order of it.
  const price = atMarket ? '0' : order.price;
  return {
    ...order,
    ...contractTermsOf(order, scrip),
    side: sideOfCode(order.side),
    segmentId: scrip.ScripDet.MktSegId,
    from,
    orderType: plain,
    sellPrice: price,
    buyPrice: price,
  };
}
