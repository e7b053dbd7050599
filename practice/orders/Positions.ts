/*
 * Adds up what each client has bought, sold and carried over, in one position for each client,
 * quote and product. Fills come in through add, the night's leftovers through carry, and convert
 * moves quantities between products. Values are totals, so averages are worked out when needed.
 */
import type { Client } from '../accounts/clients';
import type { Quote } from '../market/Market';
import { netQuantity, type Position, type Side } from './orders';

const names = { buy: 'bought', sell: 'sold' } as const;

/** What the clients hold, by instrument and product. */
export class Positions {
  readonly all: Position[] = [];

  find(client: Client, quote: Quote, product: string): Position | undefined {
    // Clients and quotes are compared by identity, so equal copies would not match.
    return this.all.find(
      (position) => position.client === client && position.quote === quote && position.product === product,
    );
  }

  add(client: Client, quote: Quote, product: string, side: Side, quantity: number, value: number): void {
    const position = this.find(client, quote, product) ?? this.open(client, quote, product);
    position[names[side]] += quantity;
    position[`${names[side]}Value`] += value;
  }

  /** What a client still has of an earlier day. */
  carry(client: Client, quote: Quote, product: string, quantity: number, price: number): void {
    const position = this.find(client, quote, product) ?? this.open(client, quote, product);
    // This replaces what was carried. The quantity is signed: 50 short at 20 gives a value of
    // -1000.
    Object.assign(position, { carried: quantity, carriedValue: quantity * price });
  }

  /**
   * Moves what was traded today, bought or sold, to another product at its average price; gives the reason when
   * it can't.
   */
  convert(
    client: Client,
    quote: Quote,
    from: string,
    to: string,
    quantity: number,
    side?: Side,
  ): string | undefined {
    const source = this.find(client, quote, from);
    const moved = side ?? (source && netQuantity(source) < 0 ? 'sell' : 'buy');
    const name = names[moved];
    // The limit is what was traded on that side today, without what was carried. It also rules out
    // dividing by zero below.
    if (!source || !Number.isInteger(quantity) || quantity <= 0 || quantity > source[name]) {
      return 'There is no such quantity to convert';
    }
    // Of 10 bought for 1005, 4 take 402 with them; both parts keep the average of 100.5.
    const value = (source[`${name}Value`] / source[name]) * quantity;
    this.add(client, quote, from, moved, -quantity, -value);
    this.add(client, quote, to, moved, quantity, value);
    return undefined;
  }

  private open(client: Client, quote: Quote, product: string): Position {
    const position: Position = {
      client,
      quote,
      product,
      bought: 0,
      boughtValue: 0,
      sold: 0,
      soldValue: 0,
      carried: 0,
      carriedValue: 0,
    };
    this.all.push(position);
    return position;
  }
}
