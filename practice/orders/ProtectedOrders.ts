/*
 * Looks after the exits of orders that come with protection. It listens to the desk: a trade of
 * the main leg creates or enlarges its exits, and a trade of one exit shrinks or ends the others.
 * It also listens to the market, to move trailing stop losses. The Protection object, shared by
 * the main order and its exits, holds the current prices and the list of exits.
 */
import * as legs from '@/core/constants/bracketOrders';
import { C_S_PRODUCTTYPE_BRACKET_VALUE } from '@/core/constants/products';
import type { Market, Quote } from '../market/Market';
import type { OrderDesk } from './OrderDesk';
import { isOpen, type Order, type OrderTerms, type Protection, remaining, type Trade } from './orders';

const exitLeg = legs.C_V_BRACKET_PARTIAL_PROFIT_LEG_INDICATOR;

export const isBracket = ({ product }: Pick<OrderTerms, 'product'>): boolean =>
  product === C_S_PRODUCTTYPE_BRACKET_VALUE;

export const isMainLeg = ({ leg }: Order): boolean => leg === legs.C_V_BRACKET_MAIN_LEG_INDICATOR;

export const isLeft = ({ exits }: Protection): boolean => exits.some(({ leg }) => leg === exitLeg);

const opposite = ({ side }: Order) => (side === 'buy' ? 'sell' : 'buy');

/** How much the exits have not closed yet. */
export const heldBy = ({ main, exits }: Protection): number =>
  (main?.filled ?? 0) - exits.reduce((sum, order) => sum + order.filled, 0);

/**
 * Follows bracket and margin-plus orders: what the first leg trades gets a stop loss, for a bracket order with a
 * profit order beside it, and what one of these trades the other need not trade any more.
 */
export class ProtectedOrders {
  constructor(
    private desk: OrderDesk,
    market: Market,
  ) {
    desk.onEvent((event, order, trade) => {
      if (event !== 'traded' || !order.protection) return;
      if (isMainLeg(order)) this.protect(order, order.protection, trade!);
      else this.reduceOthers(order, order.protection, trade!);
    });
    market.onChange((changed) => changed.forEach((quote) => this.trail(quote)));
  }

  /** Ends what is open and sells or buys back at market what is held. */
  exit(protection: Protection, worstPrice: number): string | undefined {
    const { main } = protection;
    // A main order that is still open can be exited before anything is held; it is then just
    // cancelled.
    if (!main || (heldBy(protection) === 0 && !isOpen(main))) return 'The order is not open any more';
    // Cancelled first, so that neither the main order nor an old exit can trade beside the closing
    // order.
    this.endOpenLegs(protection);
    const quantity = heldBy(protection);
    if (quantity === 0) return undefined;
    const terms = { ...this.exitTerms(main, quantity), price: worstPrice, trigger: 0, atMarket: true };
    protection.exits.push(this.desk.follow(main, terms, { protection, leg: exitLeg }));
    return undefined;
  }

  /** Leaves the position to the client; gives the quantity. */
  release(protection: Protection): number {
    this.endOpenLegs(protection);
    protection.isConverted = true;
    // What has traded stays in the book; only the orders around it are gone.
    return heldBy(protection);
  }

  /** Brings the open exits to the prices that the protection has now. */
  reprice(protection: Protection): string | undefined {
    for (const order of protection.exits.filter(isOpen)) {
      const prices = isStopLoss(order) ? protection.stopLoss : { price: protection.profitPrice };
      const reason = this.desk.modify(order, prices);
      // Stops at the first refusal; exits changed before it keep their new prices.
      if (reason) return reason;
    }
    return undefined;
  }

  private protect(main: Order, protection: Protection, { quantity, price }: Trade): void {
    protection.main = main;
    const open = protection.exits.filter(isOpen);
    // If the main order trades 4 and then 6, the first trade enters exits for 4 and the second
    // raises those still open to 10.
    if (open.length > 0) return open.forEach((order) => (order.quantity += quantity));
    const terms = this.exitTerms(main, quantity);
    // Trailing measures from the price of the trade that created these exits.
    protection.reference = price;
    const enter = (leg: number, prices: Pick<OrderTerms, 'price' | 'trigger' | 'atMarket'>) => {
      const order = this.desk.follow(main, { ...terms, ...prices }, { protection, leg });
      protection.exits.push(order);
    };
    enter(legs.C_V_BRACKET_SL_LEG_INDICATOR, protection.stopLoss);
    // The stop loss may trade while it is being entered. If it has closed everything, a profit
    // order would have nothing left to close.
    if (isBracket(main) && heldBy(protection) > 0) {
      const profit = { price: protection.profitPrice, trigger: 0, atMarket: false };
      enter(legs.C_V_BRACKET_PROFIT_LEG_INDICATOR, profit);
    }
  }

  private exitTerms(main: Order, quantity: number) {
    const { quote, product } = main;
    return { quote, product, quantity, side: opposite(main), disclosed: 0, immediate: false } as const;
  }

  private reduceOthers(traded: Order, { exits }: Protection, { quantity }: Trade): void {
    for (const order of exits) {
      if (order === traded || !isOpen(order)) continue;
      // If the other exit trades 4, one with 10 left shrinks to 6, and one with 4 or fewer left
      // lapses. The quantity therefore stays above what has been filled.
      if (quantity >= remaining(order)) this.desk.lapse(order, 'The other leg has traded');
      else order.quantity -= quantity;
    }
  }

  private endOpenLegs({ main, exits }: Protection): void {
    for (const order of [main, ...exits]) if (order && isOpen(order)) this.desk.cancel(order);
  }

  /** Lets the stop loss follow a price that goes the client's way. */
  private trail(quote: Quote): void {
    for (const order of this.desk.orders) {
      const { protection } = order;
      if (order.quote !== quote || !protection?.stopLossJump || !isStopLoss(order)) continue;
      // Once triggered, a stop loss is an ordinary order on its way out and no longer trails.
      if (order.status !== 'pending' || order.triggered) continue;
      const { lastPriceJump, stopLossJump, stopLoss } = protection;
      // A selling stop guards a purchase and follows rising prices; a buying one follows falling
      // prices.
      const way = order.side === 'sell' ? 1 : -1;
      // Only whole jumps count. From a reference of 1000 with price jumps of 10 and stop jumps of
      // 5, a last price of 1027 gives 2 jumps: the reference becomes 1020 and the trigger rises by
      // 10.
      const jumps = Math.floor(((quote.last - protection.reference) * way) / lastPriceJump);
      // A price that turns back leaves the stop where it is.
      if (jumps <= 0) continue;
      protection.reference += jumps * lastPriceJump * way;
      stopLoss.trigger += jumps * stopLossJump * way;
      // Price 0 means at market and must stay 0, or the stop would turn into a limit order.
      if (stopLoss.price > 0) stopLoss.price += jumps * stopLossJump * way;
      this.desk.modify(order, stopLoss);
    }
  }
}

const isStopLoss = ({ leg }: Order): boolean => leg === legs.C_V_BRACKET_SL_LEG_INDICATOR;
