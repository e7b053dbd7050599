import { rupees } from '../../books/texts';
import { namedQuote } from '../../market/namedQuote';
import { row } from '../../records';
import { answered, type Handler, refused } from '../handlers';

const [no, yes] = [0, 1];

/** The band of an offer for sale, and whether a bid may leave its price to the cut-off. */
export const LoadOTSCutOffParams: Handler = ({ broker, fields }) => {
  const quote = namedQuote(broker.market, fields);
  if (!quote) return refused;
  const price = (scaled: number) => rupees(scaled, quote.instrument);
  return answered(row([price(quote.highest), price(quote.close), price(quote.highest), no, yes, yes]));
};
