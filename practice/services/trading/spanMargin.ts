/*
 * Estimates the margin for one contract with an expiry, as fixed shares of the contract's value.
 * Long and short sides need the same.
 */
import { C_V_MCX_DERIVATIVES } from '@/core/constants/segments';
import { segmentOf } from '@/core/segmentTable';
import { namedByMappedId } from '../../market/namedQuote';
import { answered, type Handler, refused } from '../handlers';

/** Shares of a contract's value. */
const rates = { initial: 0.115, exposure: 0.03 };

/** What one contract needs as margin; of an option, its underlying decides that. Anybody may ask. */
export const GetSpanMarginForApps: Handler = ({ broker, fields }) => {
  const quote = namedByMappedId(broker.market, fields);
  if (!quote?.instrument.expiry) return refused;
  const { segment, lot, multiplier, locator, underlying, optionType } = quote.instrument;
  // When the underlying has no quote, the option's own price is used instead.
  const asset = optionType && underlying && broker.market.quote(underlying.segment, underlying.token);
  // Prices are scaled by the locator: 250000 at a locator of 100 is 2500, and with a lot of 50 and
  // a multiplier of 1 the value is 125000. That makes 14375.00 initial and 3750.00 exposure
  // margin.
  const value = ((asset || quote).last / locator) * lot * multiplier;
  const [initial, exposure] = [value * rates.initial, value * rates.exposure];
  // Totals are added before rounding, so they can differ by 0.01 from the sum of the parts shown.
  const margins = {
    'Market Segment': segmentOf(segment)?.exchange,
    'Initial Margin Long': initial.toFixed(2),
    'Initial Margin Short': initial.toFixed(2),
    ...(broker.isUntidy && { 'Special Long Margin': 0, 'Special Short Margin': 0 }),
    'Exposure Margin': exposure.toFixed(2),
    'Total Margin Long': (initial + exposure).toFixed(2),
    'Total Margin Short': (initial + exposure).toFixed(2),
    CVF: segment === C_V_MCX_DERIVATIVES ? multiplier : 1,
  };
  return answered(JSON.stringify({ dtSpanMargin: [margins] }));
};
