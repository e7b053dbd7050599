/*
 * Sorts an instrument of an exchange into cash or spot, futures or options. Most exchanges have a
 * table of instrument names per market type, and a few tables serve several exchanges; two
 * exchanges go by the beginning of the name instead. A pair that neither way knows gives the empty
 * text, so callers must expect it.
 */
import * as exchanges from '@/core/constants/exchanges';
import * as names from '@/core/constants/instruments';

type MarketType = '1' | '2' | '3';

/** Instruments of cash and spot markets, futures and options. */
type Instruments = Partial<Record<MarketType, string[]>>;

/**
 * NSE copies this table and BSE uses it as it is, so a name added here counts on both.
 */
const equity: Instruments = {
  '1': [names.C_S_INSTRUMENT_EQUITIES_TEXT],
  '2': [
    names.C_S_INSTRUMENT_FUTURES_TEXT,
    names.C_S_INSTRUMENT_FUTIDX_TEXT,
    names.C_S_INSTRUMENT_FUTSTK_TEXT,
  ],
  '3': [
    names.C_S_INSTRUMENT_OPTIONS_TEXT,
    names.C_S_INSTRUMENT_OPTIDX_TEXT,
    names.C_S_INSTRUMENT_OPTSTK_TEXT,
  ],
};
const commodity: Instruments = {
  '1': [names.C_S_INSTRUMENT_FUTSPT_TEXT],
  '2': [names.C_S_INSTRUMENT_FUTCOM_TEXT],
};
const currency: Instruments = {
  '2': [names.C_S_INSTRUMENT_FUTCUR_TEXT],
  '3': [names.C_S_INSTRUMENT_OPTCUR_TEXT],
};

/**
 * The same instrument can differ in type by exchange: C_S_INSTRUMENT_FUTSPT_TEXT is "1" on MCX and
 * ICEX but "2" on NCDEX. In the NSE entry the new "2" replaces the copied one, so the equity
 * futures have to be spread into it again.
 */
const instrumentsOf = new Map<string, Instruments>([
  [exchanges.C_S_NSE_EXCHANGE_TEXT, { ...equity, '2': [...equity['2']!, names.C_S_INSTRUMENT_FUTIVX_TEXT] }],
  [exchanges.C_S_BSE_EXCHANGE_TEXT, equity],
  [exchanges.C_S_MCX_EXCHANGE_TEXT, commodity],
  [exchanges.C_S_ICEX_EXCHANGE_TEXT, commodity],
  [
    exchanges.C_S_NCDEX_EXCHANGE_TEXT,
    { '2': [names.C_S_INSTRUMENT_FUTCOM_TEXT, names.C_S_INSTRUMENT_FUTSPT_TEXT] },
  ],
  [
    exchanges.C_S_NSEL_EXCHANGE_TEXT,
    { '1': [names.C_S_INSTRUMENT_MCXFUTSPT_TEXT], '2': [names.C_S_INSTRUMENT_NSELSPTCOM_TEXT] },
  ],
  [
    exchanges.C_S_MSX_EXCHANGE_TEXT,
    {
      '1': [names.C_S_INSTRUMENT_EQUITIES_TEXT, names.C_S_INSTRUMENT_CUR_TEXT],
      '2': [
        names.C_S_INSTRUMENT_FUTCUR_TEXT,
        names.C_S_INSTRUMENT_CURRENCY_TEXT,
        names.C_S_INSTRUMENT_FUTURES_TEXT,
      ],
      '3': [names.C_S_INSTRUMENT_OPTCUR_TEXT, names.C_S_INSTRUMENT_OPTIONS_TEXT],
    },
  ],
  [exchanges.C_S_NSX_EXCHANGE_TEXT, currency],
  [exchanges.C_S_BSECDX_EXCHANGE_TEXT, currency],
  [exchanges.C_S_BSECOMM_EXCHANGE_TEXT, { '2': [names.C_S_INSTRUMENT_FUTCOM_TEXT] }],
  [exchanges.C_S_DSE_EXCHANGE_TEXT, { '1': [names.C_S_INSTRUMENT_EQUITIES_TEXT] }],
]);

/** Exchanges whose instruments are told apart by how their names begin. */
const byPrefix: string[] = [exchanges.C_S_DGCX_EXCHANGE_TEXT, exchanges.C_S_BFX_EXCHANGE_TEXT];

/** "1" for cash and spot, "2" for futures, "3" for options, nothing for what the exchange does not trade. */
export function GetMktType(strExch: string, strInstrument: string): MarketType | '' {
  // This has to come before the table, which has no entry for these exchanges. "OPTCUR" gives "3"
  // here, and "EQUITIES" gives the empty text.
  if (byPrefix.includes(strExch)) {
    if (strInstrument.startsWith('FUT')) return '2';
    return strInstrument.startsWith('OPT') ? '3' : '';
  }
  const instruments = Object.entries(instrumentsOf.get(strExch) ?? {}) as [MarketType, string[]][];
  // Names must match exactly, case included. Keys like "1" are listed in ascending order, so a
  // name standing under two types would get the lower one.
  return instruments.find(([, list]) => list.includes(strInstrument))?.[0] ?? '';
}
