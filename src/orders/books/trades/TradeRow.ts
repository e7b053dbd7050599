import { markRaw, toRaw } from 'vue';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { amountOf, fixedDecimals, numberOf } from '@/core/numbers';
import { none, orNone } from '@/core/texts';
import { scripOf } from '../common/bookScrip';
import { type Side, type SideStyle, sideOfCode, sideStyle } from '../common/rowFacts';

/** One trade in the details of its order. */
interface TradeEntry {
  S_Trade_No: string;
  S_Oty: number | string;
  S_Price: string;
  S_Time: string;
  S_PendingQty: string;
}

/** A trade; or an order with all its trades, which then has their total quantity and average price. */
export interface TradeRow {
  Buy_Sell: Side;
  ScriptName: fn_Scrip;
  Qty: number | string;
  Price: string;
  Time: string;
  Product_Type: string;
  Exc_Ord_No: string;
  Trade_No: string;
  Instrument: string;
  Token: string;
  MktSeg: string;
  DecimalLocator: string;
  PendingQty: string;
  Initiated_By: string;
  Modified_By: string;
  MktSegId: string;
  Cli_Ord_No: string;
  Script_Css: SideStyle;
  TrdDetailsVisible: boolean;
  SimilarOrder: TradeEntry[];
  NO_Of_Trd: number;
  /** How much of the order has traded, from 0 to 100. */
  PercOfTrade: number;
}

export const fieldsOfTrade = 22;

export function tradeRow(fields: string[]): TradeRow {
  const field = (position: number) => fields[position] ?? '';
  const shown = (position: number) => orNone(fields[position]);
  const Buy_Sell = sideOfCode(field(0));
  const contract = {
    instrument: field(8),
    token: field(9),
    exchange: field(10),
    symbol: field(11),
    series: field(12),
    expiry: field(13),
    strike: field(14),
    optionType: field(15),
    locator: field(16),
  };
  const ScriptName = scripOf(contract, Number.parseInt(field(20), 10));
  return {
    Buy_Sell,
    ScriptName,
    Qty: shown(2),
    Price: shown(3),
    Time: shown(4),
    Product_Type: shown(5),
    Exc_Ord_No: shown(6),
    Trade_No: shown(7),
    Instrument: shown(8),
    Token: contract.token,
    MktSeg: contract.exchange,
    DecimalLocator: String(ScriptName.DecimalLocator),
    PendingQty: field(17),
    Initiated_By: shown(18),
    Modified_By: shown(19),
    MktSegId: field(20),
    Cli_Ord_No: shown(21),
    Script_Css: sideStyle(Buy_Sell),
    TrdDetailsVisible: false,
    SimilarOrder: [],
    NO_Of_Trd: 0,
    PercOfTrade: 0,
  };
}

/** The exchange's order numbers are unique only within a segment and scrip. */
export const orderKey = ({ MktSegId, Token, Exc_Ord_No }: TradeRow): string =>
  [MktSegId, Token, Exc_Ord_No].join(':');

/** One row for each order, in the order in which they first traded. Only what has traded further is made anew. */
export class TradesByOrder {
  private trades = new Map<string, TradeRow[]>();
  private orders = new Map<string, TradeRow>();
  private gathered: readonly TradeRow[] = [];

  constructor() {
    // Long books go through here at every page, which is too slow through reactive maps.
    markRaw(this);
  }

  /** Takes all trades so far, of which it may know those that came first. */
  gather(all: readonly TradeRow[]): TradeRow[] {
    const { length } = this.gathered;
    const goesOn = toRaw(all[length - 1]) === toRaw(this.gathered[length - 1]);
    if (!goesOn) {
      this.trades.clear();
      this.orders.clear();
    }
    const changed = new Set<string>();
    for (const trade of all.slice(goesOn ? length : 0)) {
      const key = orderKey(trade);
      const known = this.trades.get(key);
      if (known) known.push(trade);
      else this.trades.set(key, [trade]);
      changed.add(key);
    }
    this.gathered = all;
    for (const key of changed) this.orders.set(key, orderRow(this.trades.get(key)!));
    return [...this.orders.values()];
  }
}

function orderRow(trades: TradeRow[]): TradeRow {
  const first = trades[0]!;
  // No number where one of them is not known.
  const quantity = trades.reduce((sum, trade) => sum + amountOf(trade.Qty), 0);
  const value = trades.reduce((sum, trade) => sum + amountOf(trade.Qty) * amountOf(trade.Price), 0);
  // Each trade says what was left of the order then: the least is what is left now.
  const pending = Math.min(...trades.map((trade) => numberOf(trade.PendingQty)));
  return {
    ...first,
    SimilarOrder: trades.map((trade) => ({
      S_Trade_No: trade.Trade_No,
      S_Oty: trade.Qty,
      S_Price: trade.Price,
      S_Time: trade.Time,
      S_PendingQty: trade.PendingQty,
    })),
    NO_Of_Trd: trades.length,
    Qty: Number.isNaN(quantity) ? none : quantity,
    Price: value > 0 ? fixedDecimals(value / quantity, decimalsOf(first.DecimalLocator)) : none,
    PercOfTrade: quantity > 0 ? (100 * quantity) / (quantity + pending) : 0,
  };
}

/** "100" has two; currencies are quoted in ten millionths and shown with four. */
function decimalsOf(locator: string): number {
  const zeros = locator.length - 1;
  return zeros === 7 ? 4 : zeros;
}
