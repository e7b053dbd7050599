import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { C_S_ORDER_BUY_TEXT } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { fixedDecimals, numberOf } from '@/core/numbers';
import { priceDecimals } from '@/trading/exchManager/lots';
import { GetChangeInRs } from '@/trading/methods/changes';
import type { Side } from '@/trading/openOrder';
import { priceBand } from '@/trading/priceBand';
import { type Entry, fullNumber } from '../orderEntry/entries';

export type LegNumber = 1 | 2 | 3;

/** A contract in an order, with the client's terms for it and what it trades at now. */
export class Leg {
  quantity: Entry = '';
  price: Entry = '';
  /** The next live price becomes the leg's price. */
  takesPrice = true;
  bid: string | undefined;
  ask: string | undefined;
  lastPrice = '';
  changeInRupees = '';
  changeInPercent = '';
  closePrice = 0;
  lowest = 0;
  highest = 0;

  constructor(
    readonly scrip: fn_Scrip,
    public side: Side = 'BUY',
  ) {}

  get key(): fn_ScripKey {
    return this.scrip.ScripDet;
  }

  get segment(): number {
    return Number(this.key.MktSegId);
  }

  get mappedSegment(): number {
    return Number(this.key.MapMktSegId);
  }

  get locator(): number {
    return Number(this.scrip.DecimalLocator) || 100;
  }

  get decimals(): number {
    return priceDecimals(this.segment, String(this.locator).length - 1);
  }

  get caption(): 'Lot' | 'Qty' {
    return Global.ExchManager?.GetQtyLotCaption(this.segment) ?? 'Qty';
  }

  /** Of quantities: one lot, or the units of one where quantities count units. */
  get step(): number {
    const lot = Math.trunc(numberOf(this.scrip.MarketLot)) || 1;
    return Global.ExchManager?.GetQtyIncVal(this.segment, lot) || 1;
  }

  /** What a leg without a price is: it trades at the market's. */
  get isAtMarket(): boolean {
    return fullNumber(this.price) === 0;
  }

  /** The price at which the other side trades now; none before the first live price. */
  get bestPrice(): string | undefined {
    return this.side === C_S_ORDER_BUY_TEXT ? this.ask : this.bid;
  }

  turn(side: Side): void {
    this.side = side;
    this.price = this.bestPrice ?? this.price;
    this.takesPrice = true;
  }

  takePrices(line: fn_MultiTouchLineResponse): void {
    const { PriceFormat: decimals } = line;
    const priced = (price: string | number) => fixedDecimals(numberOf(price), decimals);
    this.closePrice = numberOf(line.ClosePrice);
    this.bid = priced(line.BuyPrice);
    this.ask = priced(line.SellPrice);
    this.lastPrice = priced(line.LTP);
    const change = GetChangeInRs(numberOf(line.LTP), this.closePrice, decimals);
    [this.changeInRupees, this.changeInPercent] = change;
    if (line.DPR) [this.lowest, this.highest] = priceBand(line.DPR);
    if (!this.takesPrice) return;
    this.takesPrice = false;
    this.price = this.bestPrice;
  }

  /** A price is written with the contract's decimals. What can't be read stays as it was typed. */
  formatPrice(): void {
    const price = Number(this.price || 0);
    if (!Number.isNaN(price)) this.price = fixedDecimals(price, this.decimals);
  }
}
