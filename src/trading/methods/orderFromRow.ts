import * as constants from '@/core/constants';
import {
  C_S_INSTRUMENT_EQUITIES_TEXT,
  C_S_ORDER_BUY_TEXT,
  C_S_ORDER_SELL_TEXT,
  C_S_PRODUCTTYPE_MP_VALUE,
  C_V_ADX_CASH,
  C_V_DFM_CASH,
  C_V_ORDER_FOK,
  C_V_ORDER_VALID_TILL_DAY,
} from '@/core/constants';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import { cancelOnLogoutCode, GetValidityValue } from '../exchManager/orderCodes';
import { ConvertToSeconds } from './dates';
import { GetOrderStatusValue, GetOrderTypeValue } from './orderCaptions';
import { GetProductTypeValue } from './productCaptions';
import { valueOf } from './scripDisplay';
import { GetMappedMarketSegmentId, GetMarketSegmentID } from './segments';

/** A row of an order or position grid. Its cells go by tag or by a word such as "Token". */
interface GridRow {
  dtCells: readonly { CellId: number | string; CellValue: string }[];
}

/** An order together with what it was before a change. */
class OrderOfRow extends fn_OrderEntryRequest {
  Quantity: number | string = '';
  OldOrderType: fn_OrderEntryRequest['OrderType'] = '';
  OldValidity: fn_OrderEntryRequest['Validity'] = '';
  /** How a DFM or ADX order is to be filled. */
  FillType = '';
}

/** The order that a grid row shows, to be modified or cancelled. What the row lacks stays as in a new order. */
export const CreateOrderEntryRequest = logged(
  (
    gridDataRow: GridRow,
    isModified: boolean,
    isCancelled: boolean,
    pageSource: number | string,
  ): OrderOfRow | undefined => {
    const { text, figure, whole } = cellsOf(gridDataRow);
    const instrument = text(constants.C_V_TAG_INSTRUMENTID);
    const isEquity = instrument === '' || instrument === C_S_INSTRUMENT_EQUITIES_TEXT;
    const order: OrderOfRow = Object.assign(new OrderOfRow(), {
      Symbol: text(constants.C_V_TAG_SYMBOL),
      Series: text(constants.C_V_TAG_SERIES),
      ExpDate: valueOf(text(constants.C_V_TAG_EXPIRYDATE)),
      OptionType: valueOf(text(constants.C_S_TAG_OPTIONTYPE)),
      DecimalLocator: whole('nDecimalLocator') || whole(constants.C_V_TAG_DECIMALLOCATOR) || 100,
      Price: figure(constants.C_V_TAG_ORDPRICE),
      StrikePrice: Math.max(0, figure(constants.C_V_TAG_STRIKEPRICE)) || '',
      TriggerPrice: figure(constants.C_V_TAG_TRIGPRICE),
      Qty: figure(constants.C_V_TAG_ORIGQTY),
      OrigQty: String(figure(constants.C_V_TAG_ORIGQTY)),
      DiscQty: figure(constants.C_S_TAG_DISCLOSEDQTY),
      Quantity: figure(constants.C_V_TAG_NETQTY) || figure(constants.C_V_TAG_PENDINGQTY),
      MarketLot: text('RegularLot') || text(constants.C_S_TAG_MARKETLOT),
      TokenNo: text('Token') || text(constants.C_S_TAG_SCRIPTOKEN),
      PriceTick: text('PriceTick') || text(constants.C_S_TAG_PRICETICK),
      SPOSType: text(constants.C_S_TAG_SPOSFLAG),
      COL: cancelOnLogoutCode(text(constants.C_V_TAG_COL)),
      IsSpread: text(constants.C_V_TAG_LEGINDICATOR) === '3',

      OrderStatus: GetOrderStatusValue(text(constants.C_V_TAG_ORDSTATUS)),
      GatewayOrderNo: text(constants.C_V_TAG_GATEWAYORDERNO),
      ExchangeOrderNo: text(constants.C_S_TAG_ORDEXCHORDERNO),
      ClientOrderNumber: whole(constants.C_S_TAG_CLIENTORDERNO),
      AMOID: text(constants.C_S_TAG_AMOID),
      OrderTime: orderTime(text(constants.C_V_TAG_OB_ORDERDATE), text(constants.C_S_TAG_ORDERTIME)),
      ParticipantIDTag: String(constants.C_V_TAG_PARTICIPANTID),
      PageSource: String(pageSource),
      ModifyFlag: isModified,
      CancelFlag: isCancelled,

      OrderType: Number(GetOrderTypeValue(text(constants.C_S_TAG_ORDERTYPE))),
      ProductType: GetProductTypeValue(text(constants.C_S_TAG_PRODUCTTYPE)),
      Validity: GetValidityValue(text(constants.C_S_TAG_VALIDITY)) || '',
      Days: text(constants.C_S_TAG_ORDGTD),
      Exchange: text(constants.C_V_TAG_MKTSEGID),
      Instrument: isEquity ? '' : instrument,
      ProtPerc: figure(constants.C_V_TAG_ORDPRICE) ? '' : text(constants.C_V_TAG_MKT_PROT),
    } satisfies Partial<OrderOfRow>);
    order.OldOrderType = order.OrderType;
    setSegment(order, whole('SegmentId'));
    setFill(order, text(constants.C_S_TAG_VALIDITY));
    setSide(order, text(constants.C_V_TAG_BUYORSELL));
    return order;
  },
  'CreateOrderEntryRequest',
  'tr_TradingMethods',
);

function cellsOf({ dtCells }: GridRow) {
  const values = new Map(dtCells.map(({ CellId, CellValue }) => [String(CellId), CellValue.trim()]));
  const text = (name: number | string) => values.get(String(name)) ?? '';
  const figure = (name: number | string) => Number.parseFloat(text(name).replaceAll(',', '')) || 0;
  return { text, figure, whole: (name: number | string) => Math.trunc(figure(name)) };
}

/** The count of a day-month-year, or a month/day/year, and a time. */
function orderTime(date: string, time: string): string {
  if (!date || !time) return '';
  const [day, month, year] = date.split('-');
  const count = ConvertToSeconds(year ? `${month}/${day}/${year}` : date, time);
  return Number.isNaN(count) ? '' : String(count);
}

/** A row without its segment has it by its exchange and instrument. */
function setSegment(order: OrderOfRow, mapped: number): void {
  const instrument = order.Instrument || C_S_INSTRUMENT_EQUITIES_TEXT;
  const found = mapped
    ? GetMarketSegmentID(mapped)
    : order.Exchange && Global.ExchManager?.GetMarketSegmentId(order.Exchange, instrument);
  if (!found) return;
  order.MarketSegID = found;
  order.MapMktSegID = mapped || GetMappedMarketSegmentId(found);
}

/** DFM and ADX take "fill or kill" as a way to fill an order of the day. */
function setFill(order: OrderOfRow, validity: string): void {
  if (order.MarketSegID !== C_V_DFM_CASH && order.MarketSegID !== C_V_ADX_CASH) return;
  if (order.Validity === C_V_ORDER_FOK) {
    order.FillType = validity;
    order.Validity = C_V_ORDER_VALID_TILL_DAY;
  }
  order.OldValidity = order.Validity;
}

/** A margin-plus order is modified through its second leg, which stands on the other side. */
function setSide(order: OrderOfRow, side: string): void {
  const isBuy = side === 'B';
  const isOther = order.ModifyFlag && order.ProductType === C_S_PRODUCTTYPE_MP_VALUE;
  order.OrderSide = isBuy !== isOther ? C_S_ORDER_BUY_TEXT : C_S_ORDER_SELL_TEXT;
}
