import { C_S_INSTRUMENT_INDEX_TEXT } from '@/core/constants';
import * as ids from '@/core/constants/segments';
import { ungrouped } from '@/core/numbers';
import { segmentTable } from '@/core/segmentTable';
import { sameFor } from './sameFor';

/**
 * Prices are asked for by normal and by mapped segment id, and an id counts by its value alone: 16 is always MCX,
 * whose mapped id it is, although it is also the normal id of MSE's equity derivatives.
 */
export type SegmentId = number | string;
export type Locator = number | string | undefined;

const currencySegments = segmentTable.filter(({ asset }) => asset === 'currency');
const bfx = { '1000': 3, '10000': 4 };
const fourDecimals = { '10000': 4, '10000000': 4 };

/** Decimals by decimal locator; a locator that is not listed has two. */
const listed = new Map<number, Record<string, number>>([
  ...sameFor(
    currencySegments.flatMap(({ id, mapped }) => [id, mapped]),
    { '0': 4, ...fourDecimals },
  ),
  ...sameFor([ids.C_V_MAPPED_MCX_DERIVATIVES, ids.C_V_MAPPED_ICEX_DERIVATIVES], fourDecimals),
  ...sameFor([ids.C_V_MAPPED_BFX_DERIVATIVES, ids.C_V_MAPPED_BFX_SPOT], bfx),
  ...sameFor([ids.C_V_MAPPED_NSECOMM_DERIVATIVES], {}),
]);

const isMseEquity = (id: number) => id === ids.C_V_MAPPED_MSX_CASH || id === ids.C_V_MAPPED_MSX_FAO;

function listedDecimals(locator: string, id: number): number | undefined {
  if (isMseEquity(id)) {
    const whole = Number.parseInt(locator, 10);
    return Number.isNaN(whole) ? 2 : String(whole).length - 1;
  }
  const decimals = listed.get(id);
  return decimals && (decimals[locator] ?? 2);
}

const asText = (locator: Locator) => ungrouped(locator).trim();

/** The decimals of a price on the screens. */
export function GetPriceFormatter(locator: Locator, segmentId: SegmentId, instrument?: string): number {
  const id = Number(segmentId);
  const isNsxSpot = id === ids.C_V_NSX_SPOT || id === ids.C_V_MAPPED_NSX_SPOT;
  if (isNsxSpot && instrument === C_S_INSTRUMENT_INDEX_TEXT) return 2;
  return listedDecimals(asText(locator), id) ?? 2;
}

/** The same for books, strikes and contract figures, where a missing locator and ICEX mean hundredths. */
export function GetPriceFormatterWithDLAndMksSegID(locator: Locator, segmentId: SegmentId): number {
  const id = Number(segmentId);
  const text = asText(locator);
  if (id === ids.C_V_MAPPED_ICEX_DERIVATIVES || (text === '0' && isMseEquity(id))) return 2;
  return listedDecimals(text, id) ?? 2;
}

/** The decimals of a price on the channel, where any other segment shows as many as its locator has zeros. */
export function wireDecimals(locator: Locator, segmentId: SegmentId): number {
  const text = asText(locator);
  return listedDecimals(text, Number(segmentId)) ?? (Number(text) ? GetNoOfZeros(text) : 2);
}

export function GetNoOfZeros(value: SegmentId): number {
  let zeros = 0;
  for (let rest = Number(value); rest && rest % 10 === 0; rest /= 10) zeros++;
  return zeros;
}

export function GetPriceFormatterFromDecimalLocator(locator: Locator): string {
  return String(digitsLessOne(locator));
}

function digitsLessOne(locator: Locator): number {
  const text = asText(locator);
  return text === '' ? 2 : text.length - 1;
}

type Rule = (locator: number) => number;

/** The decimals of market depth, by normal segment id. */
const depthDecimals = new Map<number, Rule>([
  ...sameFor<number, Rule>(
    [ids.C_V_MSX_DERIVATIVES, ids.C_V_MSX_SPOT, ids.C_V_NSX_DERIVATIVES, ids.C_V_BSECDX_DERIVATIVES],
    () => 4,
  ),
  ...sameFor<number, Rule>([ids.C_V_NSX_SPOT, ids.C_V_BSECDX_SPOT], (locator) => (locator === 100 ? 2 : 4)),
  ...sameFor<number, Rule>(
    [ids.C_V_MCX_DERIVATIVES, ids.C_V_MCX_SPOT, ids.C_V_NSEL_SPOT, ids.C_V_ICEX_DERIVATIVES],
    (locator) => (locator === 10000 ? 4 : 2),
  ),
  ...sameFor<number, Rule>(
    [ids.C_V_BFX_DERIVATIVES, ids.C_V_BFX_SPOT, ids.C_V_MAPPED_BFX_DERIVATIVES, ids.C_V_MAPPED_BFX_SPOT],
    (locator) => bfx[String(locator) as keyof typeof bfx] ?? 2,
  ),
  ...sameFor<number, Rule>(
    [
      ids.C_V_DGCX_DERIVATIVES,
      ids.C_V_DGCX_SPOT,
      ids.C_V_DFM_CASH,
      ids.C_V_MSX_CASH,
      ids.C_V_MSX_FAO,
      ids.C_V_MAPPED_MSX_CASH,
      ids.C_V_MAPPED_MSX_FAO,
    ],
    digitsLessOne,
  ),
]);

export function decimalsOfDepth(segmentId: SegmentId, locator: number | string): number {
  return depthDecimals.get(Number(segmentId))?.(Number(locator)) ?? 2;
}
