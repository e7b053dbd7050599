/*
 * Puts the parts of a scrip into one line for an order message. The segment id picks the branch:
 * cash shows token, symbol and series, while derivatives add an expiry and, for options, the
 * strike and option type. Spot, unknown and NSEL derivatives segments stop at the symbol. Exchange
 * and instrument lead each description that isn't empty.
 */
import * as instruments from '@/core/constants/instruments';
import * as ids from '@/core/constants/segments';
import { segmentOf } from '@/core/segmentTable';
import { Trim } from './fields';

type Item = number | string | undefined;

const equityFutures: string[] = [
  instruments.C_S_INSTRUMENT_FUTIDX_TEXT,
  instruments.C_S_INSTRUMENT_FUTIVX_TEXT,
  instruments.C_S_INSTRUMENT_FUTSTK_TEXT,
];

/** What is named without an expiry: spot commodities, and the auctions of MCX and ICEX. */
function isUndated(segmentId: number, instrument: string): boolean {
  const name = Trim(instrument);
  if (name === instruments.C_S_INSTRUMENT_NCDEXCOMDTY_TEXT) return true;
  return [ids.C_V_MCX_DERIVATIVES, ids.C_V_ICEX_DERIVATIVES].includes(segmentId) && name.startsWith('AUC');
}

/** The scrip of an order message. What the message does not carry is left out. */
export function GetScripDesc(
  segmentId: number | string,
  exchange: Item,
  instrument: string,
  symbol: Item,
  series?: Item,
  expiry?: Item,
  strike?: Item,
  optionType?: Item,
  token?: Item,
): string {
  // Number('') is 0, an unknown segment, so without this line the exchange, instrument and symbol
  // would still be joined.
  if (segmentId === '') return '';
  const id = Number(segmentId);
  const segment = segmentOf(id);
  const joined = (...items: Item[]) =>
    [exchange, instrument, ...items].filter((item) => item !== undefined && item !== '').join(' ');
  if (segment?.kind === 'cash') return joined(token, symbol, series);
  if (segment?.kind !== 'derivatives' || id === ids.C_V_NSEL_DERIVATIVES) return joined(symbol);
  // The closing blank is part of the result: AUCBI on MCX gives "MCX AUCBI SILVER ".
  if (segment.asset !== 'equity' && isUndated(id, instrument)) return `${joined(symbol)} `;
  // For equity, whatever isn't one of the three futures counts as an option. Elsewhere the OPT
  // prefix decides, so a FUTCOM drops a strike of 0.00.
  const isOption =
    segment.asset === 'equity' ? !equityFutures.includes(instrument) : instrument.startsWith('OPT');
  return isOption ? joined(symbol, expiry, strike, optionType) : joined(symbol, expiry);
}

export function GetInstrumentName(instrument: string): string {
  return instrument === '' ? instruments.C_S_INSTRUMENT_EQUITIES_TEXT : instrument;
}
