/*
 * Decides which products a segment offers and what they are called there. productsOf picks one map
 * for the segment, and the exported functions read names or codes from it. Codes pass through
 * inMarketHours before a lookup, so the maps hold no after-market codes.
 */
import * as codes from '@/core/constants/products';
import { C_V_NSE_DERIVATIVES, C_V_OFS_IPO_BONDS } from '@/core/constants/segments';
import { segmentOf } from '@/core/segmentTable';
import { inMarketHours } from '../orders/afterMarket';

const bracket = [codes.C_S_PRODUCTTYPE_BRACKET_VALUE, 'BRACKET ORDER'] as const;
const marginPlus = [codes.C_S_PRODUCTTYPE_MP_VALUE, 'MARGINPLUS'] as const;

/**
 * The order of entries matters: productNames returns it, and the login reply lists the products in
 * it.
 */
const cash = new Map<string, string>([
  [codes.C_S_PRODUCTTYPE_DELIVERY_VALUE, 'DELIVERY'],
  [codes.C_S_PRODUCTTYPE_MARGIN_VALUE, 'MARGIN'],
  [codes.C_S_PRODUCTTYPE_MTF_VALUE, 'MTF'],
  marginPlus,
  bracket,
]);
/**
 * The margin code is INTRADAY here, MARGIN in cash and OFS in offers, so a code has no name
 * without its segment.
 */
const derivatives = new Map<string, string>([
  [codes.C_S_PRODUCTTYPE_DELIVERY_CARRYFORWARD_VALUE, 'CARRYFORWARD'],
  [codes.C_S_PRODUCTTYPE_MARGIN_VALUE, 'INTRADAY'],
]);
const equityDerivatives = new Map([...derivatives, marginPlus, bracket]);
const offers = new Map<string, string>([[codes.C_S_PRODUCTTYPE_MARGIN_VALUE, 'OFS']]);

/** The products of a segment by their code, under the names that this broker gives them. */
function productsOf(segment: number): Map<string, string> {
  // The two exact segments go first, as the test by kind would give them a general map. An unknown
  // segment ends up with the derivatives.
  if (segment === C_V_OFS_IPO_BONDS) return offers;
  if (segment === C_V_NSE_DERIVATIVES) return equityDerivatives;
  return segmentOf(segment)?.kind === 'cash' ? cash : derivatives;
}

export const productNames = (segment: number): string[] => [...productsOf(segment).values()];

export const offersProduct = (segment: number, code: string): boolean =>
  productsOf(segment).has(inMarketHours(code));

/** "AMO DELIVERY" for an order that waits for the next session. */
export function productName(segment: number, code: string): string {
  const name = productsOf(segment).get(inMarketHours(code)) ?? '';
  return code === inMarketHours(code) ? name : `AMO ${name}`;
}
