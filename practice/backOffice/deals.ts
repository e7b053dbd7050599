import {
  C_V_MCX_DERIVATIVES,
  C_V_NSE_CASH,
  C_V_NSE_DERIVATIVES,
  C_V_NSX_DERIVATIVES,
} from '@/core/constants/segments';
import { dayText } from '@/core/dates';
import { inDaysFrom, writeDay } from '@/core/days';
import { holdingsOf } from '../accounts/holdings';
import type { Client } from '../accounts/clients';
import type { Instrument } from '../market/instruments';
import type { Market, Quote } from '../market/Market';

/** What a client has bought and sold of a scrip, in rupees. */
export interface Deal {
  quote: Quote;
  name: string;
  exchange: string;
  bought: number;
  buyRate: number;
  buyDay: string;
  sold: number;
  sellRate: number;
  sellDay: string;
  close: number;
  net: number;
  /** Of what was sold. */
  realised: number;
  /** Of what is left, at the last close. */
  unrealised: number;
}

const segments: Record<string, { segment: number; exchange: string }> = {
  EQUITY: { segment: C_V_NSE_CASH, exchange: 'NSE' },
  DERIVATIVE: { segment: C_V_NSE_DERIVATIVES, exchange: 'NFO' },
  COMMODITY: { segment: C_V_MCX_DERIVATIVES, exchange: 'MCX' },
  CURRENCY: { segment: C_V_NSX_DERIVATIVES, exchange: 'CDS' },
};

export const kindsOfDeal = Object.keys(segments);

const roundTo = (value: number, decimals = 2) => Number(value.toFixed(decimals));

/** Gains and losses beside each other, and the same at every start. */
const ways = [
  { bought: 140, below: 0.08, sold: 20, above: 0.01 },
  { bought: 250, below: -0.04, sold: 0, above: 0 },
  { bought: 75, below: 0.05, sold: 75, above: 0.02 },
  { bought: 150, below: 0.02, sold: 50, above: -0.01 },
  { bought: 20, below: 0.03, sold: 0, above: 0 },
  { bought: 60, below: -0.02, sold: 10, above: 0.01 },
];

/** "NIFTY 28JAN27 24800 CE" */
function nameOf({ symbol, expiry, strike, optionType }: Instrument): string {
  if (!expiry) return symbol;
  const terms = optionType ? `${strike! / 100} ${optionType}` : 'FUT';
  return `${symbol} ${writeDay(dayText(expiry), 'ddmmmyyyy').toUpperCase().replace('20', '')} ${terms}`;
}

/** What the client has traded on one kind of exchange. Whoever has no shares has traded nothing either. */
export function dealsOf(client: Client, market: Market, kind = 'EQUITY'): Deal[] {
  const { segment, exchange } = segments[kind] ?? segments.EQUITY!;
  if (holdingsOf(client).length === 0) return [];
  const today = dayText(market.now());
  const quotes = market.quotes.filter(({ instrument }) => instrument.segment === segment);
  return ways.flatMap(({ bought, below, sold, above }, index) => {
    const quote = quotes[index * (segment === C_V_NSE_DERIVATIVES ? 4 : 2)];
    if (!quote) return [];
    const { instrument } = quote;
    const close = roundTo(quote.close / instrument.locator, 4);
    const buyRate = roundTo(close * (1 - below));
    const sellRate = sold > 0 ? roundTo(close * (1 + above)) : 0;
    // Two lots of a contract, of which none, one or both are sold.
    const contracts = { bought: 2 * instrument.lot, sold: Math.ceil((2 * sold) / bought) * instrument.lot };
    const quantities = segment === C_V_NSE_CASH ? { bought, sold } : contracts;
    const net = quantities.bought - quantities.sold;
    return {
      quote,
      name: nameOf(instrument),
      exchange,
      ...quantities,
      buyRate,
      buyDay: inDaysFrom(today, -25 + index),
      sellRate,
      sellDay: sold > 0 ? inDaysFrom(today, -6 + index) : '',
      close,
      net,
      realised: roundTo(quantities.sold * (sellRate - buyRate)),
      unrealised: roundTo(net * (close - buyRate)),
    };
  });
}

/** Shares in the client's account, at the last close. */
export const sharesOf = (client: Client, market: Market) =>
  holdingsOf(client).map(({ symbol, quantity, held }) => {
    const { instrument, close } = shareQuote(market, symbol);
    const rate = close / instrument.locator;
    return { symbol, isin: instrument.isin, quantity, held, rate, value: roundTo(quantity * rate) };
  });

const shareQuote = (market: Market, symbol: string): Quote =>
  market.quotes.find(({ instrument }) => instrument.symbol === symbol && instrument.isin !== '')!;
