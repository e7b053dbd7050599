/*
 * Writes a multi-leg order as one flat record whose column names carry the leg's number.
 * multiLegRow fills in what holds for the whole order and then merges in the columns that
 * legColumns makes for each leg. Legs, fills and exchange numbers are matched by index, so their
 * arrays must keep the same order.
 */
import * as constants from '@/core/constants';
import { segmentOf } from '@/core/segmentTable';
import { expiryOf, expiryText } from '../market/scripRecords';
import type { SpreadQuote } from '../market/spreads';
import { isSpread, type Leg, type MultiLegOrder } from '../orders/MultiLegOrders';
import { sideNumber, statusCodes } from '../streaming/orderMessages';
import { dateText, timeText } from './texts';

type Columns = Record<string, string | number>;

const noStrike = -1;

/** The first leg's contract terms stand under names without a number. */
function legColumns(order: MultiLegOrder, { quote, side, quantity, price }: Leg, index: number): Columns {
  const { instrument } = quote;
  const leg = `L${index + 1}`;
  // The remaining quantity below depends on this. Of 75, an order cancelled unfilled shows 0, and
  // one cancelled after 25 shows 50; a pending one shows what is left.
  const filled = order.filled[index]!;
  // Makes the tick and lot "PriceTick" and "RegularLot" for the first leg, "L2PriceTick" and
  // "L2RegularLot" for the second.
  const contract = index === 0 ? '' : leg;
  return {
    [`s${leg}Symbol`]: instrument.symbol,
    [`n${leg}Price`]: price,
    [`${leg}DecLoc`]: instrument.locator,
    [`${leg}ExOrdNo`]: order.exchangeNumbers[index]!,
    [`${leg}Quantity`]: quantity,
    [`${leg}RemainingQty`]: order.status === 'pending' || filled > 0 ? quantity - filled : 0,
    [`n${leg}BuyOrSell`]: sideNumber(side),
    [`n${leg}ExpiryDate`]: expiryText(instrument.expiry),
    [`n${leg}Strikeprice`]: instrument.strike ?? noStrike,
    [`s${leg}InstrumentName`]: instrument.kind,
    [`s${leg}OptionType`]: instrument.optionType ?? 'XX',
    [`n${leg}TokenNumber`]: instrument.token,
    [`${leg}sOrderProductType`]: constants.C_S_PRODUCTTYPE_DELIVERY_CARRYFORWARD_VALUE,
    [`${contract}PriceTick`]: instrument.tick,
    [`${contract}RegularLot`]: instrument.lot,
  };
}

/** An order of the multi-leg book, by the names of its columns. */
export function multiLegRow(order: MultiLegOrder, spreads: readonly SpreadQuote[]): Columns {
  const [first, second] = order.legs;
  // Compares the quote objects themselves, with the near leg first; legs in the other order find
  // no spread.
  const spread = spreads.find(({ near, far }) => near === first?.quote && far === second?.quote);
  // A spread order is described by the spread's own instrument when there is one, any other by its
  // first leg's. An order therefore needs at least one leg.
  const { instrument } = isSpread(order) && spread ? spread : first!.quote;
  return {
    OrderStatus: statusCodes[order.status],
    nMarketSegmentId: segmentOf(instrument.segment)!.mapped,
    nLegIndicator: Number(order.kind),
    ...(isSpread(order) ? { nPriceDiff: order.difference, SpreadSymbol: instrument.symbol } : {}),
    nStrikePrice: noStrike,
    sOptionType: 'XX',
    nExpiryDate: expiryOf(instrument),
    sInstrumentName: instrument.kind,
    nToken: instrument.token,
    Validity: order.request[constants.C_V_TAG_VALIDITY] ?? constants.C_V_ORDER_VALID_TILL_DAY,
    GatewayOrdNo: order.id,
    ClientOrdNo: order.clientOrderNumber,
    nBookType: constants.C_V_ORDER_REGULARLOT,
    ErrorString: order.reason,
    nOrderEntryDate: dateText(order.placedAt),
    nOrderModifiedDate: dateText(order.changedAt),
    OrderEntryTime: timeText(order.placedAt),
    OrderModifiedTime: timeText(order.changedAt),
    ...order.legs.reduce((columns, leg, index) => ({ ...columns, ...legColumns(order, leg, index) }), {}),
  };
}
