import { rupees } from '../../books/texts';
import { namedQuote } from '../../market/namedQuote';
import type { Handler } from '../load';

const [no, yes] = [0, 1];

/** The band of an offer for sale, and whether a bid may leave its price to the cut-off. */
export const LoadOTSCutOffParams: Handler = ({ broker, fields }) => {
  const quote = namedQuote(broker.market, fields);
  if (!quote) return { ResponseStatus: false, ResponseString: '' };
  const price = (scaled: number) => rupees(scaled, quote.instrument);
  const record = [price(quote.highest), price(quote.close), price(quote.highest), no, yes, yes];
  return { ResponseStatus: true, ResponseString: record.join('|') };
};
