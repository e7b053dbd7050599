/*
 * Turns a position into one delimited row for the app, in two steps. First what was carried over
 * is folded into today's purchases and sales, then net quantity, averages and profit are worked
 * out from those sums. The row takes the sums as an argument, so one layout serves both ways of
 * valuing what was carried.
 */
import { segmentOf } from '@/core/segmentTable';
import { productName } from '../accounts/products';
import type { Position } from '../orders/orders';
import { grouped, row } from '../records';
import { contractTerms, rupees } from './texts';

/**
 * Values are price times quantity in the instrument's price unit; multiplier and locator come in
 * only when an amount is written.
 */
interface Sides {
  bought: number;
  boughtValue: number;
  sold: number;
  soldValue: number;
}

/**
 * What a position is made of: what earlier days left, and today's trades. Until the expiry the former counts at
 * what it cost, for the day at yesterday's close.
 */
export function sidesOf(position: Position, untilExpiry: boolean): Sides {
  const { quote, bought, boughtValue, sold, soldValue, carried, carriedValue } = position;
  // A short position has a negative carried quantity: -2 at a close of 500 gives -1000, which adds
  // 2 to sold and 1000 to soldValue.
  const value = untilExpiry ? carriedValue : carried * quote.close;
  return {
    bought: bought + Math.max(0, carried),
    boughtValue: boughtValue + Math.max(0, value),
    sold: sold + Math.max(0, -carried),
    soldValue: soldValue + Math.max(0, -value),
  };
}

/** A row of the net positions. An untidy broker groups the digits of its figures. */
export function positionRow({ quote, product }: Position, sides: Sides, isUntidy?: boolean): string {
  const { instrument, last } = quote;
  const { bought, boughtValue, sold, soldValue } = sides;
  const net = bought - sold;
  // Net cost, so that net * last - value holds realised and open profit together: 10 bought for
  // 1000 and 4 sold for 440 leave 6 at a cost of 560, and a last price of 105 gives 630 - 560 =
  // 70.
  const value = boughtValue - soldValue;
  const price = (scaled: number) => rupees(scaled, instrument);
  const amount = (scaled: number) => ((scaled * instrument.multiplier) / instrument.locator).toFixed(2);
  // A side without quantity has the average 0 instead of a division by zero.
  const average = (sum: number, quantity: number) => price(quantity === 0 ? 0 : sum / quantity);
  const productText = productName(instrument.segment, product);
  const { exchange, mapped } = segmentOf(instrument.segment)!;
  const factors = [instrument.multiplier, 1, 1, 1];
  const written = (figure: string | number) => (isUntidy ? grouped(figure) : figure);
  return row([
    '',
    written(net),
    written(average(value, net)),
    written(price(last)),
    written(amount(net * last - value)),
    productText,
    written(amount(boughtValue)),
    written(amount(soldValue)),
    written(bought),
    written(sold),
    written(average(boughtValue, bought)),
    written(average(soldValue, sold)),
    written(amount(value)),
    '',
    instrument.locator,
    mapped,
    instrument.token,
    instrument.kind,
    instrument.lot,
    ...factors,
    row(
      [
        exchange,
        instrument.kind,
        ...contractTerms(instrument, isUntidy),
        productText,
        instrument.lot,
        instrument.tick,
        price(quote.asks[0]!.price),
        price(quote.bids[0]!.price),
        instrument.locator,
        instrument.segment,
        instrument.token,
        net,
        0,
      ],
      ',',
    ),
  ]);
}
