import { cells, type ExchangeHolding, GetCellValue, type Holding, sharesAt, type Source } from './holding';
import { type View, views } from './figures';

/** An order that a holding can start, on one exchange. */
export interface HoldingOrderOffer extends Pick<ExchangeHolding, 'ExchName' | 'MktSegId' | 'Token' | 'LTP'> {
  ScripName: string;
  /** What can be sold there; 1 to buy. */
  Quantity: number;
  /** Where those shares are: "DP + POOL". */
  CombinationString: string;
}

/** Shares in the depository and in the pool can be sold on any exchange, the others where they were bought. */
const onAnyExchange: readonly Source[] = ['DP', 'POOL'];

const names: Record<Source, string> = { DP: 'DP', POOL: 'POOL', SAR: 'SAR', Today: 'Todays' };

function offer(child: ExchangeHolding, sold: readonly (readonly [Source, number])[]): HoldingOrderOffer {
  const { ExchName, MktSegId, Token, LTP, dtCells } = child;
  return {
    ExchName,
    MktSegId,
    Token,
    LTP,
    ScripName: GetCellValue(cells.name, dtCells).trim(),
    Quantity: sold.reduce((sum, [, quantity]) => sum + quantity, 0),
    CombinationString: sold.map(([source]) => names[source]).join(' + '),
  };
}

/**
 * What of a holding can be sold on each exchange. Where it is on several, what isn't known of one place doesn't keep
 * the rest from being sold; else the quantity is no number then.
 */
export function sellOffers(holding: Holding, from: readonly Source[]): HoldingOrderOffer[] {
  const isOnSeveral = holding.Childs.length > 1;
  const isOfAll = from.includes('DP');
  const countsKnownOnly = isOnSeveral && isOfAll;
  return holding.Childs.map((child) => {
    const parts = from.map((source) => {
      const isOfHolding = onAnyExchange.includes(source) || (isOfAll && !isOnSeveral);
      return [source, sharesAt(isOfHolding ? holding : child, source, 'free')] as const;
    });
    return offer(
      child,
      parts.filter(([, quantity]) => (countsKnownOnly ? quantity > 0 : quantity !== 0)),
    );
  });
}

export const buyOffers = ({ Childs }: Holding): HoldingOrderOffer[] =>
  Childs.map((child) => ({ ...offer(child, []), Quantity: 1 }));

/** A client who looks at shares of the depository sells all that he has; receivable ones are sold apart. */
export const soldFrom = (view: View): readonly Source[] => views[view === 'SAR' ? 'SAR' : 'COMBINED'];
