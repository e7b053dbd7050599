import * as ids from '@/core/constants/segments';
import { fixedDecimals } from '@/core/numbers';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { ConvertFromMappedSegmentIdToNormal } from '@/core/segmentTable';
import type { ScripParameters } from '../exchManager/scripLookups';
import { derivativesInLots, GetMktSegmentsHavingLots } from './segmentLists';

const inLots = [...derivativesInLots, ids.C_V_MSX_FAO];
const byPriceFactor = [ids.C_V_NCDEX_DERIVATIVES, ids.C_V_BSECOMM_DERIVATIVES];

/** The reference rate of a foreign currency travels multiplied by this. */
const referenceScale = 10_000_000;

/** A factor that the server does not give counts as one. */
const ratio = (numerator?: number, denominator?: number) =>
  numerator && denominator ? numerator / denominator : 1;

/**
 * What a position has gained or lost at the last price, in rupees. A closed position shows what it realised; an
 * open one needs a price first.
 */
export function CalculateMTM(
  dblSellVal: number,
  dblNetQty: number,
  dblLTP: number,
  dblRegLot: number,
  dblGenNum: number,
  dblGenDen: number,
  dblPriceNum: number,
  dblPriceDen: number,
  dblBuyValue: number,
  intMktSegID: number,
  dblRefRate?: number,
): number {
  if (dblNetQty !== 0 && !dblLTP) return 0;
  const segmentId = ConvertFromMappedSegmentIdToNormal(intMktSegID);
  let held = dblNetQty === 0 ? 0 : dblNetQty * dblLTP;
  if (held && inLots.includes(segmentId)) {
    const rate = dblRefRate ? dblRefRate / referenceScale : 1;
    held *= rate * (dblRegLot || 1) * ratio(dblGenNum, dblGenDen) * ratio(dblPriceNum, dblPriceDen);
  } else if (held && byPriceFactor.includes(segmentId)) {
    held *= ratio(dblPriceNum, dblPriceDen);
  }
  return Number(fixedDecimals(dblSellVal + held - dblBuyValue, 2));
}

/** What was traded in a scrip, in lakhs of rupees; nothing when there was no trade. */
export function CalculateValue(
  dblATP: number | string,
  dblVol: number | string,
  scrip: Pick<fn_Scrip, 'ScripDet' | 'MarketLot'> & Partial<ScripParameters>,
): string {
  let value = Number(dblVol) * Number(dblATP);
  if (GetMktSegmentsHavingLots().includes(String(scrip.ScripDet.MktSegId))) {
    value *= ratio(scrip.PriceNumerator, scrip.PriceDenominator);
    value *= ratio(scrip.GenNumerator, scrip.GenDenominator);
    value *= Number(scrip.MarketLot) || 1;
  }
  return value > 0 ? fixedDecimals(value / 100_000, 2) : '';
}
