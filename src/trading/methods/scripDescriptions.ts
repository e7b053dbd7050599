/*
 * Words a scrip as one line for the lists of scrips, in one style for lists kept by the server and
 * another for those on the device. Both entry points first fill the display fields of the record
 * they are given, so the caller's object changes, and then pass it to the same `describe` with
 * their own style. A style settles how exchanges are named, which instrument abbreviations apply
 * and whether the security's name is included. Segments without an entry in the abbreviations
 * simply show no instrument.
 */
import * as ids from '@/core/constants/segments';
import {
  C_S_BFX_EXCHANGE_TEXT,
  C_S_INSTRUMENT_NCDEXCOMDTY_TEXT,
  C_S_MSX_EXCHANGE_TEXT,
  C_S_NCDEX_EXCHANGE_TEXT,
  C_S_NSECOMM_EXCHANGE_TEXT,
  C_S_NSEL_EXCHANGE_TEXT,
} from '@/core/constants';
import { logged } from '@/core/logFailures';
import { sameFor } from './sameFor';
import { FormatScripDisplayName, type ScripNames, valueOf } from './scripDisplay';
import { GetExchangeName } from './segments';

const fileTag = 'tr_TradingMethods';

/** How a segment words instruments in lists. */
interface Abbreviations {
  /**
   * Keys must match the instrument name exactly, upper case included.
   */
  byInstrument?: Record<string, string>;
  /** For any other instrument. */
  other?: string;
  withoutSeries?: boolean;
}

/**
 * `scripCodes.ts` spreads these into its own table too, so a change here also alters the coded
 * lines.
 */
export const auctions = { AUCBI: 'AB', AUCSO: 'AS', AUCTBI: 'ATB', AUCTSO: 'ATS' };
const commodity: Abbreviations = { byInstrument: { ...auctions, COMDTY: 'COMDTY' }, other: 'COM' };
/**
 * Used for server lists alone: there "FUTBLN" keeps its name, while a device list shows it as
 * "COM".
 */
const bullion: Abbreviations = {
  ...commodity,
  byInstrument: { ...commodity.byInstrument, FUTBLN: 'FUTBLN' },
};
const interestRates = { FUTIRD: 'IRD', FUTIRT: 'IRT' };

/**
 * Listed once because the segments are entered twice: with `commodity` in the shared table and
 * with `bullion` in that of the server lists.
 */
const commoditySegments = [
  ids.C_V_MCX_DERIVATIVES,
  ids.C_V_ICEX_DERIVATIVES,
  ids.C_V_NCDEX_DERIVATIVES,
  ids.C_V_BSECOMM_DERIVATIVES,
];

/**
 * A segment must stand in one row only, since a later row replaces an earlier one as a whole
 * instead of adding to it.
 */
const abbreviations = new Map<number, Abbreviations>([
  ...sameFor([ids.C_V_MCX_SPOT, ids.C_V_NCDEX_SPOT], { other: 'SPOT', withoutSeries: true }),
  ...sameFor([ids.C_V_BSECDX_SPOT, ids.C_V_NSX_SPOT], { withoutSeries: true }),
  [ids.C_V_MSX_SPOT, { other: 'CUR', withoutSeries: true }],
  ...sameFor(commoditySegments, commodity),
  [ids.C_V_NSEL_DERIVATIVES, { byInstrument: { ...auctions, SPTCOM: 'SCOM', FUTCOM: 'COM' } }],
  [ids.C_V_NSEL_SPOT, { other: 'COM' }],
  [ids.C_V_MSX_DERIVATIVES, { byInstrument: { FUTINT: 'INT', FUTIRF: 'IRF' }, other: 'CUR' }],
  [ids.C_V_BSECDX_DERIVATIVES, { byInstrument: interestRates, other: 'CUR' }],
  [
    ids.C_V_NSX_DERIVATIVES,
    {
      byInstrument: {
        ...interestRates,
        FUTIRC: 'IRC',
        INDEX: 'IND',
        UNDIRD: 'IRD',
        UNDIRT: 'IRT',
        FUTCUR: 'CUR',
        OPTCUR: 'CUR',
        UNDCUR: 'CUR',
      },
    },
  ],
]);

/** Exchanges that server-kept lists name otherwise. */
const shortNames: Record<string, string> = {
  [C_S_NCDEX_EXCHANGE_TEXT]: 'NDX',
  [C_S_NSEL_EXCHANGE_TEXT]: 'NSL',
  [C_S_MSX_EXCHANGE_TEXT]: 'MSX',
  [C_S_NSECOMM_EXCHANGE_TEXT]: 'NSE COMM',
  [C_S_BFX_EXCHANGE_TEXT]: '',
};

interface ListStyle {
  exchangeName(segmentId: number): string;
  abbreviations: Map<number, Abbreviations>;
  withSecurityName: boolean;
}

/**
 * The rows added after the shared ones replace those of the commodity segments and add NSECOMM
 * derivatives, which have no abbreviations on the device.
 */
const serverLists: ListStyle = {
  exchangeName(segmentId) {
    const name = GetExchangeName(segmentId);
    // `??` and not `||`, because the empty short name of BFX is meant to count and must not fall
    // back to the full one.
    return shortNames[name] ?? name;
  },
  abbreviations: new Map([
    ...abbreviations,
    ...sameFor([...commoditySegments, ids.C_V_NSECOMM_DERIVATIVES], bullion),
  ]),
  withSecurityName: true,
};

const deviceLists: ListStyle = {
  exchangeName: GetExchangeName,
  abbreviations,
  withSecurityName: false,
};

/** One line for lists that the server keeps; fills the display fields too. */
export const FormatScripDescForMW = logged(
  (scrip: ScripNames): string => {
    FormatScripDisplayName(scrip);
    return describe(scrip, serverLists);
  },
  'FormatScripDescForMW',
  fileTag,
  '',
);

/** One line for the lists of the device; fills the display fields too. */
export const GetScripDescForMW = logged(
  (scrip: ScripNames): string => {
    FormatScripDisplayName(scrip);
    return describe(scrip, deviceLists);
  },
  'GetScripDescForMW',
  fileTag,
  '',
);

/** A part that the scrip does not have still leaves its blank. */
function describe(scrip: ScripNames, style: ListStyle): string {
  // A segment id may be a text, but the keys of the table are numbers.
  const segmentId = Number(scrip.ScripDet.MktSegId);
  const { byInstrument, other = '', withoutSeries } = style.abbreviations.get(segmentId) ?? {};
  // NCDEX "COMDTY" contracts are shown without a date even if the record carries one.
  const isUndated =
    segmentId === ids.C_V_NCDEX_DERIVATIVES && scrip.InstrumentName === C_S_INSTRUMENT_NCDEXCOMDTY_TEXT;
  const security = valueOf(scrip.SecurityDesc);
  const expiry = isUndated ? '' : valueOf(scrip.ExpiryDate);
  const instrument = byInstrument?.[scrip.InstrumentName] ?? other;
  // A spread is told by its security description and expiry alone. Any other scrip keeps its empty
  // parts, so "SBIN" of series "EQ" on the device has four blanks between the two: the places of
  // expiry, strike and option type are empty. The last part is trimmed, or a missing instrument
  // would add yet another blank before the exchange.
  const parts =
    Number(scrip.Spread) === 1
      ? [security, expiry]
      : [
          valueOf(scrip.Symbol),
          ...(style.withSecurityName ? [security] : []),
          expiry,
          valueOf(scrip.StrikePrice, '-1', '0'),
          valueOf(scrip.OptionType, 'XX', '0'),
          withoutSeries ? '' : valueOf(scrip.Series, 'XX'),
          `${instrument} ${style.exchangeName(segmentId)}`.trim(),
        ];
  // Commas inside names become blanks too, so the finished line contains none.
  return parts.join(' ').replaceAll(',', ' ');
}
