import type { Instrument } from './instruments';

const termsOf = ({ segment, symbol, kind, expiry, strike, optionType }: Instrument): string =>
  [segment, symbol, kind, expiry?.getTime(), strike, optionType].join();

/**
 * What is traded on a later day. A contract keeps its token until it expires; then the exchange gives that to a new
 * one, whichever that is.
 */
export function nextListing(before: readonly Instrument[], listed: readonly Instrument[]): Instrument[] {
  const known = new Map(before.map((instrument) => [termsOf(instrument), instrument]));
  const stays = new Set(listed.map(termsOf));
  const expired = before.filter((instrument) => !stays.has(termsOf(instrument)));
  const asKnown = (instrument: Instrument) => known.get(termsOf(instrument)) ?? instrument;
  return listed.map((instrument) => {
    if (asKnown(instrument) !== instrument) return asKnown(instrument);
    const place = expired.findLastIndex(({ segment }) => segment === instrument.segment);
    instrument.token = expired.splice(place, 1)[0]!.token;
    instrument.underlying &&= asKnown(instrument.underlying);
    return instrument;
  });
}
