/*
 * Chooses, segment by segment, which margin fields of a contract record are shown and under which
 * output names. Both functions start from a set filled with "NA" and replace what the segment
 * provides, so callers get the same keys for every segment. One source field can feed different
 * outputs depending on the exchange, so a field's name alone does not tell where it ends up.
 */
import * as ids from '@/core/constants/segments';
import {
  C_S_INITIAL_MARGIN_LONG,
  C_S_INITIAL_MARGIN_SHORT,
  C_S_TOTAL_MARGIN_LONG,
  C_S_TOTAL_MARGIN_SHORT,
} from '@/core/constants/spanMargin';
import { type Details, notGiven } from './detailRecord';

/** The special and additional margins, which few exchanges publish. */
export function extraMargins({ percent }: Details, segmentId: number) {
  // Spread first in each case below, so that the real figures overwrite the "NA" entries and not
  // the reverse.
  const none = {
    OLongMargin: notGiven,
    OShortMargin: notGiven,
    ExMargin: notGiven,
    AddPreMargin: notGiven,
    AddShortMargin: notGiven,
    SPLGCMargin: notGiven,
    AddLongMargin: notGiven,
    SPSHCMargin: notGiven,
  };
  switch (segmentId) {
    case ids.C_V_MSX_DERIVATIVES:
      return {
        ...none,
        OLongMargin: percent('nOtherLongMargin'),
        OShortMargin: percent('nOtherShortMargin'),
      };
    case ids.C_V_MCX_DERIVATIVES:
    case ids.C_V_ICEX_DERIVATIVES:
      return {
        ...none,
        OLongMargin: percent('nSpecialCashLongMargin'),
        OShortMargin: percent('nSpecialCashShortMargin'),
      };
    // The special cash margins go to SPLGCMargin and SPSHCMargin here, while MCX and ICEX show the
    // same two fields as OLongMargin and OShortMargin.
    case ids.C_V_NCDEX_DERIVATIVES:
      return {
        ...none,
        ExMargin: percent('nExposureMarginAdditional'),
        AddPreMargin: percent('nPreExpiryMargin'),
        AddShortMargin: percent('nAdditionalShortMargin'),
        SPLGCMargin: percent('nSpecialCashLongMargin'),
        AddLongMargin: percent('nAdditionalLongMargin'),
        SPSHCMargin: percent('nSpecialCashShortMargin'),
      };
    default:
      return none;
  }
}

/**
 * Checked before the ready-made figures, so these segments show "NA" even when the record carries
 * some.
 */
const withoutMargins = [
  ids.C_V_BSE_DERIVATIVES,
  ids.C_V_DGCX_DERIVATIVES,
  ids.C_V_BFX_DERIVATIVES,
  ids.C_V_DGCX_SPOT,
  ids.C_V_BFX_SPOT,
];

/** The initial and the total margin. The server may send both ready to show; else they follow from their parts. */
export function mainMargins(
  details: Details,
  segmentId: number,
  { isNselSpot, isAuction }: { isNselSpot: boolean; isAuction: boolean },
) {
  const { orNotGiven, percent, total } = details;
  // The casts widen the literal type of "NA", so that the fields can also hold other texts and,
  // for the totals, numbers.
  const none = {
    InLongMargin: notGiven as string,
    InShortMargin: notGiven as string,
    AppLongMargin: notGiven as number | string,
    AppShortMargin: notGiven as number | string,
  };
  const isMcxAuction = isAuction && segmentId === ids.C_V_MCX_DERIVATIVES;
  if (isNselSpot || isMcxAuction || withoutMargins.includes(segmentId)) return none;
  // The long initial margin alone decides for all four. It counts as present even when null or
  // blank, and then each field falls back to "NA" by itself.
  if (details.has(C_S_INITIAL_MARGIN_LONG)) {
    return {
      InLongMargin: orNotGiven(C_S_INITIAL_MARGIN_LONG),
      InShortMargin: orNotGiven(C_S_INITIAL_MARGIN_SHORT),
      AppLongMargin: orNotGiven(C_S_TOTAL_MARGIN_LONG),
      AppShortMargin: orNotGiven(C_S_TOTAL_MARGIN_SHORT),
    };
  }
  // A total needs both its parts: 10 and 2.5 are shown as 12.5 percent, but if the special margin
  // is missing the total is "NA" while the initial margin still appears.
  if (segmentId === ids.C_V_MCX_DERIVATIVES) {
    return {
      InLongMargin: percent('nPreExpiryMargin'),
      InShortMargin: percent('nAdditionalLongMargin'),
      AppLongMargin: percent('nPreExpiryMargin', 'nSpecialCashLongMargin'),
      AppShortMargin: percent('nAdditionalLongMargin', 'nSpecialCashShortMargin'),
    };
  }
  if (segmentId !== ids.C_V_NCDEX_DERIVATIVES) return none;
  // NCDEX totals stay plain numbers: 3, 5, 0 and 2.5 give 10.5. A sum of 0 is kept, since only
  // undefined becomes "NA".
  const common = ['nExposureMarginAdditional', 'nPreExpiryMargin'];
  return {
    ...none,
    AppLongMargin: total(...common, 'nSpecialCashLongMargin', 'nAdditionalLongMargin') ?? notGiven,
    AppShortMargin: total(...common, 'nSpecialCashShortMargin', 'nAdditionalShortMargin') ?? notGiven,
  };
}
