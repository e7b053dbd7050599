/*
 * Answers questions about a segment's contracts: whether quantities count in lots, whether a
 * contract is a spot one and how many decimals its prices have. Both functions take the id as
 * number or text and convert it first, because `includes` and `switch` compare without conversion.
 */
import * as segments from '@/core/constants/segments';
import { C_S_INSTRUMENT_FUTCOM_TEXT, C_S_INSTRUMENT_NCDEXCOMDTY_TEXT } from '@/core/constants';

/** Segments whose quantities are counted in lots. */
export const segmentsInLots: readonly number[] = [
  segments.C_V_MCX_DERIVATIVES,
  segments.C_V_ICEX_DERIVATIVES,
  segments.C_V_NSEL_DERIVATIVES,
  segments.C_V_MSX_DERIVATIVES,
  segments.C_V_NSX_DERIVATIVES,
  segments.C_V_BSECDX_DERIVATIVES,
  segments.C_V_DGCX_DERIVATIVES,
  segments.C_V_BFX_DERIVATIVES,
  segments.C_V_BSECOMM_DERIVATIVES,
  segments.C_V_NSECOMM_DERIVATIVES,
  segments.C_V_MSX_CASH,
  segments.C_V_MSX_FAO,
];

/**
 * In these segments a contract counts as spot whatever its instrument.
 */
const spotSegments: number[] = [
  segments.C_V_MSX_SPOT,
  segments.C_V_NSX_SPOT,
  segments.C_V_BSECDX_SPOT,
  segments.C_V_MCX_SPOT,
  segments.C_V_NCDEX_SPOT,
  segments.C_V_BFX_SPOT,
  segments.C_V_DGCX_SPOT,
  segments.C_V_UCX_SPOT,
];

/**
 * Here the instrument decides: FUTCOM and an instrument left out are not spot, any other is.
 */
const nselSegments: number[] = [segments.C_V_NSEL_SPOT, segments.C_V_NSEL_DERIVATIVES];
const auctionSegments: number[] = [segments.C_V_MCX_DERIVATIVES, segments.C_V_ICEX_DERIVATIVES];

/** Spot and auction contracts have neither series nor expiry. */
export function isSpotContract(segmentId: number | string, instrument = ''): boolean {
  const segment = Number(segmentId);
  return (
    spotSegments.includes(segment) ||
    instrument === C_S_INSTRUMENT_NCDEXCOMDTY_TEXT ||
    (nselSegments.includes(segment) && !['', C_S_INSTRUMENT_FUTCOM_TEXT].includes(instrument)) ||
    (auctionSegments.includes(segment) && instrument.startsWith('AUC'))
  );
}

/** Decimals of a segment's prices; `usual` is what the scrip's decimal locator says. */
export function priceDecimals(segmentId: number | string, usual: number): number {
  switch (Number(segmentId)) {
    // The fixed figures win over the locator: with `usual` at 2 these two segments still give 4.
    case segments.C_V_NSX_DERIVATIVES:
    case segments.C_V_BSECDX_DERIVATIVES:
      return 4;
    case segments.C_V_NSECOMM_DERIVATIVES:
      return 2;
    default:
      return usual;
  }
}
