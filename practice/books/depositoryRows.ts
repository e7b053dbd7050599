/*
 * Writes a client's holdings as a depository statement, a record for each share, joined with "$".
 * Each holding is matched to a cash quote for its price and contract, and split into what the
 * depository has, what is on hold there and what is free. Open orders to sell are read from the
 * desk to tell how much of the hold is due to them.
 */
import { segmentOf } from '@/core/segmentTable';
import type { Client } from '../accounts/clients';
import { type Holding, holdingsOf } from '../accounts/holdings';
import type { Broker } from '../broker';
import type { Quote } from '../market/Market';
import { scripRecord } from '../market/scripRecords';
import { isOpen, remaining } from '../orders/orders';
import { row } from '../records';

const delivery = 'D';

const isShare = ({ instrument }: Quote) => segmentOf(instrument.segment)?.kind === 'cash';

/** Shares that orders to sell have taken up already. */
function promised({ desk }: Broker, client: Client, symbol: string): number {
  // Matches by symbol and not by quote, so orders on every exchange count, each with what remains
  // to be filled.
  return desk.orders
    .filter((order) => order.client === client && order.side === 'sell' && isOpen(order))
    .filter(({ quote, product }) => quote.instrument.symbol === symbol && product === delivery)
    .reduce((sum, order) => sum + remaining(order), 0);
}

/** How many of a client's shares are in the depository, and how many of these are on hold. */
export function inDepository({ quantity, held, pool = 0, receivable = 0 }: Holding) {
  // What is held is set against the shares elsewhere first. With 100 shares, 30 held, 10 in the
  // pool and 5 receivable, the depository has 85, of which 30 - 15 = 15 are blocked.
  const elsewhere = pool + receivable;
  return { all: quantity - elsewhere, blocked: Math.max(0, held - elsewhere) };
}

/** Funds are held in parts of units, and some depositories write shares alike. */
const inParts = (quantity: number) => quantity.toLocaleString('en-IN', { minimumFractionDigits: 3 });

export function depositoryRows(broker: Broker, client: Client, bankId: string): string {
  const now = broker.market.now().toLocaleString('en-IN');
  const written = (quantity: number) => (broker.isUntidy ? inParts(quantity) : quantity);
  return holdingsOf(client)
    .flatMap((holding) => {
      // The first cash quote of the symbol stands for the share, so one listed on two exchanges
      // still gives one record.
      const quote = broker.market.quotes.find(
        (each) => isShare(each) && each.instrument.symbol === holding.symbol,
      );
      // Without a quote there is neither price nor contract to write, and the holding is left out.
      if (!quote) return [];
      const { instrument, last, close } = quote;
      const { all, blocked } = inDepository(holding);
      const rupees = (price: number) => (price / instrument.locator).toFixed(2);
      // Readers find cells by position, so their order matters. The scrip record's first 25 fields
      // are joined with "^" to remain a single cell.
      const cells = [
        client.userId,
        client.groupId,
        bankId,
        'QUILLON',
        client.userCode,
        `IN3000${client.userCode}`,
        instrument.symbol,
        instrument.isin,
        ...[all, blocked, all - blocked].map(written),
        now,
        0,
        Math.min(blocked, promised(broker, client, holding.symbol)),
        rupees(last),
        rupees(last * all),
        instrument.token,
        rupees(close),
        segmentOf(instrument.segment)!.mapped,
        scripRecord(instrument).split('|').slice(0, 25).join('^'),
      ];
      return [row(cells)];
    })
    .join('$');
}
