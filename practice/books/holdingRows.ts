/*
 * Writes a client's shares as rows of numbered cells, one row for each exchange that lists the
 * share and a combined one after them. Holdings from earlier days are merged with the day's
 * delivery positions, so a share first bought today appears too. Net sales of the day and open
 * orders to sell together make the blocked quantity, which quantityCells then spreads over the
 * places where shares lie.
 */
import { segmentOf } from '@/core/segmentTable';
import type { Client } from '../accounts/clients';
import { type Holding, holdingsOf } from '../accounts/holdings';
import type { Broker } from '../broker';
import type { Quote } from '../market/Market';
import { isOpen, type Position, remaining } from '../orders/orders';
import { grouped, table } from '../records';

const delivery = 'D';

interface Places {
  /** In the depository, in the broker's pool, on their way from an earlier day, and bought today. */
  depository: number;
  pool: number;
  receivable: number;
  today: number;
  /** Promised to orders, or sold today. */
  blocked: number;
}

type Cell = [id: string, caption: string, value: string | number];

/**
 * Whatever is blocked is taken from the depository first, then from the other places in turn. An untidy broker leaves
 * the columns of a place without shares empty, and groups digits.
 */
function quantityCells({ depository, pool, receivable, today, blocked }: Places, isUntidy: boolean): Cell[] {
  // What is still to be taken, lowered place by place. With 10 in the depository, 5 in the pool
  // and 12 blocked, the depository gives 10 and the pool 2, which leaves 3 free there.
  let left = blocked;
  // The order decides which place is drawn on first. Each number is the id of the total; blocked
  // and free have the next two, as 5003, 5004 and 5005.
  const places: [first: number, total: number][] = [
    [5003, depository],
    [5030, pool],
    [5007, receivable],
    [5011, today],
  ];
  return places.flatMap(([id, total]): Cell[] => {
    const taken = Math.min(total, left);
    left -= taken;
    const written = (quantity: number) => (!isUntidy ? quantity : total === 0 ? '' : grouped(quantity));
    return [
      [String(id), 'Total', written(total)],
      [String(id + 1), 'Blocked', written(taken)],
      [String(id + 2), 'Free', written(total - taken)],
    ];
  });
}

const rupees = (quote: Quote) => (quote.last / quote.instrument.locator).toFixed(2);

/** The client's shares: for each a row an exchange, then one that combines them. */
export function holdingRows(
  { market, desk, isUntidy }: Broker,
  client: Client,
  exchanges: readonly string[],
): string {
  const listed = (symbol: string) =>
    market.quotes.filter(({ instrument }) => {
      const segment = segmentOf(instrument.segment)!;
      return instrument.symbol === symbol && segment.kind === 'cash' && exchanges.includes(segment.exchange);
    });
  const positions = desk.positions.filter(
    (position) =>
      position.client === client &&
      position.product === delivery &&
      segmentOf(position.quote.instrument.segment)?.kind === 'cash',
  );
  const boughtToday = positions
    .filter(({ bought, sold }) => bought > sold)
    .map(({ quote, bought, boughtValue }): Holding => {
      const cost = boughtValue / bought / quote.instrument.locator;
      return { symbol: quote.instrument.symbol, quantity: 0, held: 0, cost };
    });
  // A later entry replaces an earlier one of the same symbol, so the real holding must come after
  // the one made from today's purchase.
  const known = new Map([...boughtToday, ...holdingsOf(client)].map((holding) => [holding.symbol, holding]));

  const rows = [...known.values()].flatMap((holding) => {
    const quotes = listed(holding.symbol);
    const of = (quote: Quote) => positions.filter((position) => position.quote === quote);
    // Runs parallel to the quotes, as the rows below read it by the same index.
    const today = quotes.map((quote) => sum(of(quote), ({ bought, sold }) => Math.max(0, bought - sold)));
    // Counts what was sold beyond the day's purchases: 10 bought and 4 sold give 6 for today and
    // nothing here, while 4 sold alone give 4.
    const sold = sum(quotes.flatMap(of), (position) => Math.max(0, position.sold - position.bought));
    const promised = desk.orders
      .filter((order) => order.client === client && isOpen(order) && order.side === 'sell')
      .filter(({ quote, product }) => quotes.includes(quote) && product === delivery)
      .reduce((all, order) => all + remaining(order), 0);
    const { quantity, pool = 0, receivable = 0 } = holding;
    // The holding's quantity includes pool and receivable, so the depository has the rest.
    const all = {
      depository: quantity - pool - receivable,
      pool,
      receivable,
      today: today.reduce((total, bought) => total + bought, 0),
      blocked: sold + promised,
    };
    // Neither held nor bought today on the wanted exchanges: no rows, not even the combined one.
    if (quantity + all.today === 0) return [];
    const cells = (exchange: string, places: Places, more: Cell[]): Cell[] => [
      ['1', 'Exchange', exchange],
      ['5001', 'Scrip', holding.symbol],
      ...quantityCells(places, isUntidy),
      ...more,
    ];
    return [
      ...quotes.map((quote, index) => {
        const isFirst = index === 0;
        // Receivable shares stand in the first exchange's row alone, and today's in the row where
        // they were bought. Depository, pool and blocked repeat in each row, so the exchange rows
        // don't add up to the combined one.
        const places = { ...all, receivable: isFirst ? receivable : 0, today: today[index]! };
        return cells(segmentOf(quote.instrument.segment)!.exchange, places, [
          ['7', 'Token', quote.instrument.token],
          ['8', 'Last price', rupees(quote)],
        ]);
      }),
      cells('COMBINED', all, [['5043', 'Average price', holding.cost.toFixed(2)]]),
    ];
  });
  return rows.map((row) => table(row, '|', '=')).join('$');
}

const sum = (positions: Position[], valueOf: (position: Position) => number) =>
  positions.reduce((total, position) => total + valueOf(position), 0);
