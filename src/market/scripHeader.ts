import type { fn_Scrip } from '@/core/fn_Scrip';
import { expiryName } from '@/trading/methods/scripDisplay';

/** What a header reads of a scrip record, or of a row of the multi-leg order book. */
export interface ShownScrip extends Partial<Omit<fn_Scrip, 'Spread'>> {
  Spread?: number | string;
  SpreadSymbol?: string;
  Segment?: string;
  ExchangeColor?: string;
  LegIndicator?: number | string;
  /** What it is listed for. */
  note?: string;
}

interface ScripHeader {
  symbol: string;
  series?: string;
  exchange?: string;
  exchangeStyle?: string;
  /** "upIndicator", "downIndicator" or "noChangeIndicator". */
  trend?: string;
  details?: string;
}

interface Layout {
  series?: 'DisplaySeries';
  /** The headline follows the price. */
  trend?: boolean;
  details: (scrip: ShownScrip) => unknown[];
}

const joined = (parts: unknown[]) => parts.filter((part) => part !== undefined && part !== '').join(' ');

const isSpread = ({ Spread }: ShownScrip) => Number(Spread) === 1;
/** Its two dates are written as those of other contracts. */
const spreadName = (scrip: ShownScrip) => (isSpread(scrip) ? expiryName(scrip.MWSecurityDesc ?? '') : '');
const dashed = (text: unknown) => (text ? `- ${String(text)}` : '');

const contract = (scrip: ShownScrip) => [
  isSpread(scrip) ? spreadName(scrip) : scrip.DisplayExpiryDate,
  scrip.DisplayInstrument,
  scrip.DisplayStrikePrice,
  scrip.DisplayOptionType,
];

const longContract = (scrip: ShownScrip) => [
  isSpread(scrip) ? '' : scrip.DisplayExpiryDate,
  scrip.DisplayInstrument,
  dashed(scrip.DisplayStrikePrice),
  dashed(scrip.DisplayOptionType),
];

/** A share has no terms: its row says whose it is. */
const row: Layout = {
  series: 'DisplaySeries',
  trend: true,
  details: (scrip) => {
    const terms = joined(contract(scrip));
    if (!terms) return [scrip.note ?? scrip.SecurityDesc];
    return [terms, scrip.note && `· ${scrip.note}`];
  },
};
const plain: Layout = { details: contract };
const long: Layout = { details: longContract };

const layouts: Record<string, Layout | undefined> = {
  quote: { series: 'DisplaySeries', details: contract },
  mw: row,
  lv: row,
  maval: row,
  mavol: row,
  idxv: row,
  np: plain,
  tg: plain,
  tl: plain,
  mloe1: plain,
  mloe2: plain,
  mloe3: plain,
  oe: { series: 'DisplaySeries', details: longContract },
  chart: { details: (scrip) => [spreadName(scrip), ...longContract(scrip)] },
  mloepopup: { details: (scrip) => [scrip.DisplaySymbol, ...longContract(scrip)] },
  sl: {
    series: 'DisplaySeries',
    details: (scrip) => [
      scrip.InstrumentName?.startsWith('EQ') ? scrip.SecurityDesc : '',
      spreadName(scrip),
      ...longContract(scrip),
    ],
  },
};

/** Makes the function that reads a scrip's header, in the form that a kind of screen uses. */
export function scripHeaderOf(module: string): (scrip: ShownScrip) => ScripHeader | undefined {
  const mode = module.toLowerCase();
  if (mode === 'mlob') return spreadOrder;
  if (mode === 'mloespr') return spreadContract;
  const { series, trend, details } = layouts[mode] ?? long;
  return (scrip) => ({
    symbol: (scrip.DisplaySymbol ?? '').trim(),
    series: series && scrip[series],
    exchange: scrip.DisplayExchange,
    exchangeStyle: scrip.ExchangeColorCss,
    trend: trend ? scrip.UpDownIndicator : undefined,
    details: joined(details(scrip)),
  });
}

/** Of the orders in the multi-leg book, spreads have a name; the others list their legs. */
function spreadOrder(order: ShownScrip): ScripHeader | undefined {
  if (Number(order.LegIndicator) !== 4) return undefined;
  const { SpreadSymbol = '', Segment, ExchangeColor } = order;
  return { symbol: SpreadSymbol.trim(), exchange: Segment?.trim(), exchangeStyle: ExchangeColor };
}

function spreadContract(scrip: ShownScrip): ScripHeader {
  const expiry = isSpread(scrip) ? scrip.DisplayExpiryDate : '';
  return {
    symbol: (scrip.Symbol ?? '').trim(),
    exchange: scrip.DisplayExchange,
    exchangeStyle: scrip.ExchangeColorCss,
    details: joined([expiry, scrip.DisplayInstrument, scrip.DisplayStrikePrice, scrip.DisplayOptionType]),
  };
}
