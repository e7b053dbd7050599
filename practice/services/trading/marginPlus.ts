/*
 * Gives an order form the price bounds and distances for two kinds of product, and the strikes
 * that stand beside a given option. Both handlers start from the quote that the request names and
 * refuse without one. For an untidy broker prices and strikes pass through the same grouping, so a
 * reader of the replies must cope with both ways of writing.
 */
import * as constants from '@/core/constants';
import { offersProduct } from '../../accounts/products';
import { rupees } from '../../books/texts';
import { namedQuote } from '../../market/namedQuote';
import { secondsSince1980, strikeText } from '../../market/scripRecords';
import { grouped, row, tagged } from '../../records';
import { answered, forClient, refused } from '../handlers';

/** How far the prices of the other legs may stand from the order's, as shares of its price. */
const distances = { mostOfTrigger: 0.05, leastOfLimit: 0.005, band: 0.1, leastOfTrigger: 0.01, profit: 0.08 };
const bandAroundClose = 0;
const anyStopLoss = 0;

/**
 * This table also decides which products are served, as one without a mask here gets no
 * parameters.
 */
const masks: Record<string, number | undefined> = {
  [constants.C_S_PRODUCTTYPE_MP_VALUE]: constants.C_V_CRP_PRODTYPE_MASKMARGINPLUS,
  [constants.C_S_PRODUCTTYPE_BRACKET_VALUE]: constants.C_V_CRP_PRODTYPE_MASKBRACKETORDER,
};

export const FetchMarginPlusParams = forClient(({ broker, fields }) => {
  const quote = namedQuote(broker.market, fields);
  if (!quote) return refused;
  const { instrument } = quote;
  const product = fields[constants.C_V_TAG_PRODUCTTYPE] ?? '';
  const mask = masks[product];
  // A lone '0' is a successful answer that says there are no parameters; a full one begins with 1.
  if (mask === undefined || !offersProduct(instrument.segment, product)) return answered('0');
  const price = (scaled: number) => {
    const text = rupees(scaled, instrument);
    return broker.isUntidy ? grouped(text) : text;
  };
  // Readers take these 18 fields by position, so the order must stay as it is; the mask, for one,
  // is expected at index 16.
  const parameters = [
    1,
    price(quote.highest),
    price(quote.lowest),
    instrument.locator,
    distances.mostOfTrigger,
    distances.leastOfLimit,
    bandAroundClose,
    distances.band,
    price(quote.last),
    price(quote.close),
    price(instrument.tick),
    price(quote.close),
    secondsSince1980(instrument.expiry) || -1,
    instrument.strike ?? -1,
    anyStopLoss,
    distances.leastOfTrigger,
    mask,
    distances.profit,
  ];
  return answered(row(parameters));
});

/** What an option's money mode is worked out from: its underlying, and all strikes beside it. */
export const GetMarginPlusParamForOptions = forClient(({ broker, fields }) => {
  const quote = namedQuote(broker.market, fields);
  // A contract without an underlying is refused just like one that is not found.
  const underlying = quote?.instrument.underlying;
  if (!underlying) return refused;
  // Underlyings are compared by identity, so contracts on the same one must share a single
  // instrument object. Strikes keep the order of the market's quotes, as nothing sorts them here.
  const strikes = broker.market.quotes
    .map(({ instrument }) => instrument)
    .filter((other) => other.underlying === underlying && other.expiry === quote.instrument.expiry)
    .map(strikeText)
    .map((strike) => (broker.isUntidy ? grouped(strike) : strike));
  // A call and a put at one strike give the same text, which the Set keeps once.
  return answered(
    tagged([
      [constants.C_V_TAG_MKTSEGID, underlying.segment],
      [constants.C_V_TAG_SCRIPTOKEN, underlying.token],
      [constants.C_V_TAG_STRIKEPRICE, [...new Set(strikes)].join('#')],
    ]),
  );
});
