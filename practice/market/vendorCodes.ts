import type { Index } from './indices';
import type { Instrument } from './instruments';

/** The code by which the market-data vendor knows a company; "0" for what isn't its share. */
export const companyCode = ({ isin }: Instrument): string =>
  isin ? String(Number(isin.slice(3, 6)) + 1000) : '0';

const groups: Record<string, string | undefined> = {
  'Nifty 50': 'NIFTY',
  'Nifty Bank': 'BANKNIFTY',
  'Nifty IT': 'CNXIT',
  SENSEX: 'SENSEX',
};

/** The vendor's group of an index; its code there is the token. */
export const indexGroup = ({ name }: Index): string => groups[name] ?? name.toUpperCase();
