import { segmentOf } from '@/core/segmentTable';
import type { Instrument } from './instruments';
import type { Market } from './Market';

/** On a spot market nothing is traded: its scrips are the futures that follow it. */
export function tradedSegment(id: number): number {
  const segment = segmentOf(id);
  return segment?.kind === 'spot' && segment.companion ? segment.companion : id;
}

/** What an index is made of: shares, or of commodities the nearest futures. */
export function constituentsOf(market: Market, name: string): Instrument[] {
  const index = market.indexQuotes.find((other) => other.name === name);
  if (!index) return [];
  const segment = tradedSegment(index.segment);
  const bySymbol = new Map<string, Instrument>();
  for (const { instrument } of market.quotes) {
    const { symbol } = instrument;
    if (instrument.segment !== segment || bySymbol.has(symbol)) continue;
    if (!index.symbols || index.symbols.includes(symbol)) bySymbol.set(symbol, instrument);
  }
  return [...bySymbol.values()];
}
