import { keptOfRow } from '@/core/lists/keptOfRow';
import { fixedDecimals, numberOf } from '@/core/numbers';
import { cells, GetCellValue, type Holding, type Part, sharesAt, type Source } from './holding';

/** Which shares each view of the holdings counts. */
export const views = {
  COMBINED: ['DP', 'POOL', 'SAR', 'Today'],
  DPPOOL: ['DP', 'POOL'],
  SAR: ['SAR', 'Today'],
} as const satisfies Record<string, readonly Source[]>;

export type View = keyof typeof views;

/** No number when one of those that it adds up isn't known. */
export const quantityOf = (holding: Holding, view: View, part: Part): number =>
  views[view].reduce((sum, source) => sum + sharesAt(holding, source, part), 0);

/** Some of its shares aren't free, such as those that wait to be sold. */
export const hasBlocked = (holding: Holding, view: View): boolean =>
  quantityOf(holding, view, 'free') < quantityOf(holding, view, 'total');

/** A view lists what has shares there; a missing number of them is not none. */
export const isInView = (holding: Holding, view: View): boolean =>
  view === 'COMBINED' || views[view].some((source) => sharesAt(holding, source, 'total') !== 0);

export const averageOf = ({ dtCells }: Holding): number =>
  numberOf(GetCellValue(cells.averagePrice, dtCells));

/** The value of so many shares at the price of the first exchange. */
export function getIndividualStockValue({ Childs: [first] }: Holding, quantity: number): string {
  return fixedDecimals(quantity * (first?.LTP ?? 0), 2);
}

interface Figures {
  quantity?: number;
  value?: string;
  today?: string;
  sincePurchase?: string;
  invested?: string;
}

function computeFigures(holding: Holding, view: View): Figures {
  const quantity = quantityOf(holding, view, 'free');
  if (Number.isNaN(quantity)) return {};
  const { LTP = 0, ClosePrice = 0 } = holding.Childs[0] ?? {};
  const average = averageOf(holding);
  const gainOver = (price: number) =>
    LTP > 0 && price > 0 ? fixedDecimals((LTP - price) * quantity, 2) : undefined;
  return {
    quantity,
    value: LTP > 0 ? getIndividualStockValue(holding, quantity) : undefined,
    today: gainOver(ClosePrice),
    sincePurchase: gainOver(average),
    invested: fixedDecimals(average * quantity, 2),
  };
}

const keptIn = (view: View) => keptOfRow((holding: Holding) => computeFigures(holding, view));
const figuresIn = { COMBINED: keptIn('COMBINED'), DPPOOL: keptIn('DPPOOL'), SAR: keptIn('SAR') };

/** What a holding is worth in a view, and what it has gained; each none while it isn't known. */
export const figuresOf = (holding: Holding, view: View) => figuresIn[view](holding);

const paise = (rupees: string | undefined) => Math.round(numberOf(rupees) * 100);

/** The sums of all holdings, exactly of what the rows show; none for what no row knows. */
export function totalsOf(holdings: readonly Holding[]) {
  const all = holdings.map((holding) => figuresOf(holding, 'COMBINED'));
  const sum = (figure: 'value' | 'invested' | 'today' | 'sincePurchase') =>
    all.some((figures) => figures[figure] !== undefined)
      ? all.reduce((total, figures) => total + paise(figures[figure]), 0)
      : undefined;
  const written = (total: number | undefined) =>
    total === undefined ? undefined : fixedDecimals(total / 100, 2);
  return {
    OverallStockValue: written(sum('value')),
    InvestedVal: written(sum('invested')),
    MtmVal: written(sum('today')),
    // Not the value less what was invested: shares whose price of purchase isn't known have gained nothing known.
    NetMtm: written(sum('sincePurchase')),
  };
}
