import {
  C_V_MAPPED_BFX_SPOT,
  C_V_MAPPED_DGCX_SPOT,
  C_V_NSE_DERIVATIVES,
  C_V_NSX_DERIVATIVES,
  C_V_MAPPED_NSX_DERIVATIVES,
  C_V_UCX_SPOT,
} from '@/core/constants';
import {
  type ExchangeColour,
  type Segment,
  segmentOf,
  segmentOfMapped,
  segmentTable,
} from '@/core/segmentTable';

/** UCX spot reaches the channel, but no screen has a place for it. */
const onScreen = (id: number) => (id === C_V_UCX_SPOT ? undefined : segmentOf(id));

/** The segment of an id in either form; where the forms overlap, the id counts as a normal one. */
export function segmentOfEither(id: number): Segment | undefined {
  return segmentOf(id) ?? segmentOfMapped(id);
}

/** Spot markets that have no bit of their own can't be part of a mask of segments. */
const hasOwnBit = ({ mapped }: Segment) => (mapped & (mapped - 1)) === 0;

/** The mapped id, or -1. For a mask, whatever must not be part of it gives 0. */
export function GetMappedMarketSegmentId(id: number, ExcludeSpotSeg?: boolean): number {
  const segment = onScreen(id);
  if (ExcludeSpotSeg === undefined || ExcludeSpotSeg === null) return segment?.mapped ?? -1;
  return segment && hasOwnBit(segment) ? segment.mapped : 0;
}

export function mappedSegmentIdOnWire(id: number | string): number {
  return segmentOf(Number.parseInt(String(id), 10))?.mapped ?? -1;
}

/** The normal id, or -1 for what no watch list or book can show. */
export function GetMarketSegmentID(mapped: number): number {
  if (mapped === C_V_MAPPED_DGCX_SPOT || mapped === C_V_MAPPED_BFX_SPOT) return -1;
  const id = segmentOfMapped(mapped)?.id;
  return id === undefined || id === C_V_UCX_SPOT ? -1 : id;
}

/** The segment where the underlying of a derivative has its price, or -1 when there is none to subscribe to. */
export function GetSpotMarketSegmentId(id: number): number {
  const segment = segmentOf(id);
  return (segment?.kind === 'derivatives' && segment.companion) || -1;
}

const derivativesOfSpot = new Map(
  segmentTable
    .filter(({ kind, companion }) => kind === 'spot' && companion)
    .map(({ mapped, companion }) => [String(mapped), String(segmentOf(companion!)!.mapped)]),
);

/** Turns a mapped spot id into that of its derivatives, whose bit tells what the client may see. */
export function GetSpotFutureSegmentId(mapped: string): string {
  return derivativesOfSpot.get(mapped) ?? mapped;
}

export function GetExchangeName(id: number): string {
  return onScreen(id)?.exchange ?? '';
}

export function exchangeNameOnWire(id: number | string): string | undefined {
  return segmentOf(Number(id))?.exchange;
}

export function GetExchangeNameDesc(id: number): string {
  return onScreen(id)?.description ?? '';
}

export function GetExchangeColor(id: number): ExchangeColour {
  return segmentOf(id)?.colour ?? 'nse';
}

/** The trade execution range, which only NSE's derivatives have. */
export function ParseTER(segmentId: number | string, range: string): string {
  const id = Number(segmentId);
  const hasRange = [C_V_NSE_DERIVATIVES, C_V_NSX_DERIVATIVES, C_V_MAPPED_NSX_DERIVATIVES].includes(id);
  return hasRange ? range : '';
}
