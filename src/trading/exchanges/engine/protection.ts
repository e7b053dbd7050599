import { Global } from '@/core/Global';
import type { OrderValue } from '../ExchangeRules';
import { isZero, readAmount } from './amounts';

interface ProtectionRequest {
  mappedSegmentId: number | string;
  segmentId: number | string;
  price: OrderValue;
  /** Of the second leg of a margin-plus or bracket order. */
  stopLossPrice: OrderValue;
  product: string;
}

/** Whether the order form shows the market-protection percentage, and with what. */
export interface Protection {
  /** Left out, the field stays as it is. */
  isShown?: boolean;
  highest: number | '';
  offered: number | string;
}

export type ProtectionRule = (request: ProtectionRequest) => Protection;

const untouched: Protection = { highest: '', offered: '' };
export const hidden: Protection = { ...untouched, isShown: false };
export const offering = (offered: number | string): Protection => ({ isShown: true, highest: '', offered });

export const isMissing = (price: OrderValue): boolean => price === undefined || price === null;

/** Entered as nothing or as zero. A price that is missing altogether is not known to be at market. */
export const isAtMarket = (price: OrderValue): boolean => !isMissing(price) && isZero(readAmount(price));

export const isBracket = ({ product }: ProtectionRequest): boolean =>
  product === Global.Constants.C_S_PRODUCTTYPE_BRACKET_ORDER_TXT;
const isMarginPlus = ({ product }: ProtectionRequest) => product === Global.Constants.C_S_PRODUCTTYPE_MP_TEXT;

export const hasBracketAtMarket = (request: ProtectionRequest): boolean =>
  isBracket(request) && isAtMarket(request.stopLossPrice);

const hasLegAtMarket = (request: ProtectionRequest) =>
  isMissing(request.price) ||
  isAtMarket(request.price) ||
  ((isBracket(request) || isMarginPlus(request)) && isAtMarket(request.stopLossPrice));

export const noProtection: ProtectionRule = () => untouched;

/** For a bracket order whose second leg is at market. */
export const bracketProtection: ProtectionRule = (request) =>
  hasBracketAtMarket(request) ? offering(0) : hidden;

/** For every leg at market, the order's own included. */
export const marketProtection: ProtectionRule = (request) => (hasLegAtMarket(request) ? offering(0) : hidden);

/** The percentage that the client prefers in a segment, or `otherwise` if no preference is known. */
export function preferredProtection(segmentId: number | string, otherwise: number | ''): number | string {
  const preference = Global.User.OrderPrefDic?.getItem(segmentId);
  if (!preference) return otherwise;
  return preference.sPrefType === 'USER' ? (preference.nProtPerc ?? '') : '';
}

/** For a bracket order whose second leg is at market, with the client's own percentage. */
export const preferredBracketProtection =
  (otherwise: number | ''): ProtectionRule =>
  (request) =>
    hasBracketAtMarket(request) ? offering(preferredProtection(request.segmentId, otherwise)) : hidden;

/** The highest percentage that the broker allows in a segment, if it names one. */
export function highestProtection(mappedSegmentId: number | string): number | undefined {
  const entry = Global.User.MarketProtPercList.getItem(mappedSegmentId);
  const highest = entry === undefined ? NaN : readAmount(entry).value / 100;
  return Number.isNaN(highest) ? undefined : highest;
}

/** For every leg at market, with the broker's highest percentage; a segment without one follows `otherwise`. */
export const cappedProtection =
  (mappedSegmentIds: readonly number[], otherwise: ProtectionRule = noProtection): ProtectionRule =>
  (request) => {
    const isCapped = mappedSegmentIds.includes(Number(request.mappedSegmentId));
    const highest = isCapped ? highestProtection(request.mappedSegmentId) : undefined;
    if (highest === undefined) return otherwise(request);
    if (!hasLegAtMarket(request)) return hidden;
    return { isShown: highest > 0 || undefined, highest, offered: highest };
  };
