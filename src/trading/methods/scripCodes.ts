/*
 * Builds a compact scrip line from an exchange code, an instrument code and the terms of the
 * contract. The segment decides the first two: its exchange is shortened where a code is listed,
 * and its instrument is looked up first by name, then by a default for the segment, then by the
 * kind of segment. Parts that come out empty are dropped before joining, so the line has no double
 * blanks. Strikes are printed as they come, so a caller that wants rupees has to convert them
 * first.
 */
import * as exchanges from '@/core/constants/exchanges';
import * as ids from '@/core/constants/segments';
import type { Segment } from '@/core/segmentTable';
import { sameFor } from './sameFor';
import { auctions } from './scripDescriptions';
import { type ScripNames, valueOf } from './scripDisplay';
import { segmentOfEither } from './segments';

/** Exchanges whose code is not their name. */
const exchangeCodes: Record<string, string> = {
  [exchanges.C_S_NSE_EXCHANGE_TEXT]: 'N',
  [exchanges.C_S_BSE_EXCHANGE_TEXT]: 'B',
  [exchanges.C_S_NCDEX_EXCHANGE_TEXT]: 'NDX',
  [exchanges.C_S_NSEL_EXCHANGE_TEXT]: 'NSL',
  [exchanges.C_S_MSX_EXCHANGE_TEXT]: 'MCXSX',
};

/** Futures, options and underlyings are coded by their first letter: "FUTIDX" is "F IDX". */
const coded = (...names: string[]) =>
  Object.fromEntries(names.map((name) => [name, `${name.charAt(0)} ${name.slice(3)}`]));

/**
 * `coded` cuts by position, so it suits names with a three-letter prefix: "OPTSTK" gives "O STK".
 */
const equity = coded('FUTSTK', 'FUTIDX', 'OPTSTK', 'OPTIDX');
const mixed = { ...equity, ...coded('FUTCOM', 'OPTCOM', 'FUTCUR', 'OPTCUR') };

/** Instrument codes of the segments that have several. */
const instrumentCodes = new Map<number, Record<string, string>>([
  [ids.C_V_NSE_DERIVATIVES, { ...equity, ...coded('FUTIVX') }],
  ...sameFor([ids.C_V_BSE_DERIVATIVES, ids.C_V_MSX_FAO], equity),
  [ids.C_V_NSEL_DERIVATIVES, { ...auctions, SPTCOM: 'SCOM', FUTCOM: 'F' }],
  ...sameFor([ids.C_V_MSX_DERIVATIVES, ids.C_V_BSECDX_DERIVATIVES], coded('OPTCUR')),
  [
    ids.C_V_NSX_DERIVATIVES,
    {
      ...coded('FUTCUR', 'FUTIRD', 'FUTIRT', 'FUTIRC', 'OPTCUR', 'UNDCUR', 'UNDIRD', 'UNDIRT'),
      INDEX: 'IND',
    },
  ],
  ...sameFor([ids.C_V_DGCX_DERIVATIVES, ids.C_V_BFX_DERIVATIVES, ids.C_V_NSECOMM_DERIVATIVES], mixed),
]);
/** What any other instrument of these segments is. */
const otherInstruments = new Map([
  ...sameFor(
    [
      ids.C_V_MCX_DERIVATIVES,
      ids.C_V_ICEX_DERIVATIVES,
      ids.C_V_NCDEX_DERIVATIVES,
      ids.C_V_BSECOMM_DERIVATIVES,
      ids.C_V_MSX_DERIVATIVES,
      ids.C_V_BSECDX_DERIVATIVES,
    ],
    'F',
  ),
  [ids.C_V_NSEL_SPOT, 'COM'],
]);

/**
 * The order of the checks matters. Cash is "E" whatever the instrument; a listed name wins over
 * the segment's default, so "OPTCUR" on MSX derivatives is "O CUR" while "FUTCUR" falls through to
 * "F". NSEL spot gets its "COM" before the general spot words are tried. An instrument unknown to
 * a segment that is neither cash nor spot yields an empty text, which the caller filters out.
 */
function instrumentCode({ id, kind, asset }: Segment, instrument: string): string {
  if (kind === 'cash') return 'E';
  const code = instrumentCodes.get(id)?.[instrument] ?? otherInstruments.get(id);
  if (code || kind !== 'spot') return code ?? '';
  return asset === 'currency' ? 'CUR' : 'SPOT';
}

/**
 * In these spot segments the series is left out of the line: gold of series "A" on MCX is "MCX
 * SPOT GOLD".
 */
const withoutSeries = [
  ids.C_V_MCX_SPOT,
  ids.C_V_NCDEX_SPOT,
  ids.C_V_NSEL_SPOT,
  ids.C_V_MSX_SPOT,
  ids.C_V_NSX_SPOT,
  ids.C_V_BSECDX_SPOT,
];

/** A scrip in one line that begins with short codes: "N O IDX NIFTY 25OCT2018 10000.00 CE". */
export function ConvertToMappedSegmentMobile(objScrip: ScripNames): string {
  // An id without a segment still gives a line, just without the two codes: a share in segment 99
  // becomes "EQ SBIN".
  const segment = segmentOfEither(Number(objScrip.ScripDet.MktSegId));
  const isCoded = segment && segment.id !== ids.C_V_UCX_SPOT;
  // The order of the array is the order of the words. A `false` from a failed condition is
  // filtered out like an empty text.
  return [
    isCoded && (exchangeCodes[segment.exchange] ?? segment.exchange),
    isCoded && instrumentCode(segment, objScrip.InstrumentName),
    !withoutSeries.includes(segment?.id ?? 0) && valueOf(objScrip.Series),
    objScrip.Symbol,
    valueOf(objScrip.ExpiryDate),
    valueOf(objScrip.StrikePrice),
    valueOf(objScrip.OptionType),
  ]
    .filter(Boolean)
    .join(' ');
}
