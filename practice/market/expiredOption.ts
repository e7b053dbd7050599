import { kept } from '../kept';
import type { Market, Quote } from './Market';

const month = 30 * 24 * 3600_000;

/** An option of last month: nobody can trade it any more, yet clients may still have an alert on it. */
export const expiredOption = kept((market: Market): Quote => {
  const quote = market.quotes.find(({ instrument }) => instrument.optionType)!;
  const expiry = new Date(quote.instrument.expiry!.getTime() - month);
  return { ...quote, instrument: { ...quote.instrument, expiry, token: `9${quote.instrument.token}` } };
});
