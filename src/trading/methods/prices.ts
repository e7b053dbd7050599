import { C_V_BSECDX_DECLOC, C_V_NORMAL_DECIMALLOCATOR, C_V_NSECDS_DECLOC } from '@/core/constants';
import * as ids from '@/core/constants/segments';
import { amountOf, fixedDecimals, roundHalfAway, ungrouped, wholeOf } from '@/core/numbers';
import { FormatValue } from '@/core/texts';
import {
  GetPriceFormatterWithDLAndMksSegID,
  decimalsOfDepth,
  type Locator,
  type SegmentId,
  wireDecimals,
} from './priceDecimals';
import { sameFor } from './sameFor';

/** A price travels as a whole number: the price in rupees times the decimal locator. */
type Price = number | string | undefined;

/** The locator that counts when none is given; segments that are not listed write prices in hundredths. */
const missingLocators = new Map<number, string>([
  ...sameFor(
    [
      ids.C_V_MSX_DERIVATIVES,
      ids.C_V_MSX_SPOT,
      ids.C_V_MAPPED_MSX_DERIVATIVES,
      ids.C_V_MAPPED_MSX_SPOT,
      ids.C_V_MAPPED_BSECDX_DERIVATIVES,
      ids.C_V_MAPPED_BSECDX_SPOT,
    ],
    '10000',
  ),
  ...sameFor(
    [ids.C_V_NSX_DERIVATIVES, ids.C_V_NSX_SPOT, ids.C_V_MAPPED_NSX_DERIVATIVES, ids.C_V_MAPPED_NSX_SPOT],
    C_V_NSECDS_DECLOC,
  ),
  ...sameFor([ids.C_V_BSECDX_DERIVATIVES, ids.C_V_BSECDX_SPOT], C_V_BSECDX_DECLOC),
  ...sameFor(
    [
      ids.C_V_MAPPED_MCX_DERIVATIVES,
      ids.C_V_BFX_DERIVATIVES,
      ids.C_V_BFX_SPOT,
      ids.C_V_MAPPED_BFX_DERIVATIVES,
      ids.C_V_MAPPED_BFX_SPOT,
      ids.C_V_MSX_CASH,
      ids.C_V_MAPPED_MSX_CASH,
      ids.C_V_MAPPED_MSX_FAO,
      ids.C_V_NSECOMM_DERIVATIVES,
      ids.C_V_MAPPED_NSECOMM_DERIVATIVES,
    ],
    '100',
  ),
]);

const givenLocator = (locator: Locator, missing = '100') =>
  wholeOf(locator) > 0 ? ungrouped(locator).trim() : missing;

/** The locator of a scrip: where its record gives none, its prices are in the units of its segment. */
export const locatorOf = (locator: Locator, segmentId: SegmentId): string =>
  givenLocator(locator, missingLocators.get(Number(segmentId)));

/** A price of a book, a strike or a report in rupees. */
export function ConvertToRe(price: Price, segmentId: SegmentId, locator?: Locator): string {
  const missing = missingLocators.get(Number(segmentId));
  if (!price || missing === undefined) return ConvertToReWithPrice(price);
  const used = givenLocator(locator, missing);
  return fixedDecimals(
    amountOf(price) / Number.parseInt(used, 10),
    GetPriceFormatterWithDLAndMksSegID(used, segmentId),
  );
}

export function ConvertToReWithPrice(price: Price): string {
  return price ? fixedDecimals(amountOf(price) / 100, 2) : '0.00';
}

/** A price of an order reply in rupees. */
export function ConvertToRsDL(price: Price, locator: Locator, segmentId: SegmentId): string {
  if (price === undefined || String(price).trim() === '') return '0.00';
  const used = givenLocator(locator, missingLocators.get(Number(segmentId)));
  const rupees = wholeOf(price) / Number.parseInt(used, 10);
  return fixedDecimals(rupees, wireDecimals(used, segmentId));
}

/** A price of market depth with the decimals of its segment; no price stays as it came. */
export function GetPreciseValue(value: string, segmentId: SegmentId, locator: number | string): string {
  const price = Number.parseFloat(value);
  return price > 0 ? fixedDecimals(price, decimalsOfDepth(segmentId, locator)) : value;
}

export function FormatPrice(value: Price, decimals: number): string {
  return FormatValue(String(value ?? '').trim(), decimals);
}

/** A typed price as an order request carries it. */
export function CalculateFinalPrice(price: Price, locator: Locator): string {
  return times(price, Number(locator) || C_V_NORMAL_DECIMALLOCATOR);
}

/** A protection percentage in the hundredths of the request. */
export function CalculateFinalProtPerc(percentage: Price): string {
  return times(percentage, 100);
}

function times(value: Price, factor: number): string {
  return String(roundHalfAway((Number.parseFloat(String(value)) || 0) * factor));
}
