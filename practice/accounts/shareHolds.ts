import { inDepository } from '../books/depositoryRows';
import type { Broker } from '../broker';
import { kept } from '../kept';
import type { Client } from './clients';
import { bankNamed, type HoldRecord, holdsOf } from './depository';
import { type Holding, holdingIn } from './holdings';

/** What a client wants to have on hold, or released. */
export interface HoldRequest {
  type: HoldRecord['type'];
  bankId: string;
  /** Names, ISINs and quantities, as the app sends them. */
  items: string;
}

/** How many shares there are to do it with. */
const left: Record<HoldRecord['type'], (holding: Holding) => number> = {
  Hold: ({ quantity, held }) => quantity - held,
  Release: (holding) => inDepository(holding).blocked,
};

/** Changes what is on hold, all of it or nothing. Returns why nothing was changed. */
export function changeHolds(
  { market }: Broker,
  client: Client,
  { type, bankId, items }: HoldRequest,
): string | undefined {
  const changes = items.split('^').flatMap((item) => {
    const [, isin = '', asked] = item.split('$');
    const symbol = market.quotes.find(({ instrument }) => instrument.isin === isin)?.instrument.symbol;
    const holding = holdingIn(client, symbol);
    const quantity = Number(asked);
    return holding
      ? [{ holding, isin, quantity, failed: !(quantity > 0) || quantity > left[type](holding) }]
      : [];
  });
  const refused = changes.find(({ failed }) => failed);
  const [at, bank] = [market.now(), bankNamed(bankId)?.sDPBankName ?? ''];
  for (const { holding, isin, quantity } of changes) {
    if (!refused) holding.held += type === 'Hold' ? quantity : -quantity;
    const { symbol } = holding;
    holdsOf(client).unshift({ at, bank, symbol, isin, quantity, type, failed: !!refused });
  }
  if (!refused && changes.length > 0) return undefined;
  return `You have ${refused ? left[type](refused.holding) : 0} shares to ${type.toLowerCase()}.`;
}

/** What waits for the client on the page of his bank, by the number under which it is known there. */
export const toConfirm = kept((_client: Client) => new Map<string, HoldRequest>());
