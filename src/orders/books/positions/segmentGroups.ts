/*
 * Sorts an instrument of an exchange into the group under which a client looks for it. The lookup
 * goes in two steps, first to the exchange's groups and then to the one that lists the instrument.
 * An empty string stands for no group.
 */
import * as exchanges from '@/core/constants/exchanges';
import * as instruments from '@/core/constants/instruments';

export type SegmentGroup = 'EQUITY' | 'EQUITY FAO' | 'CURRENCY' | 'COMMODITY' | '';

const shares = [instruments.C_S_INSTRUMENT_EQUITIES_TEXT];
/**
 * NSE, BSE and MSX share this list, so a name added here counts at all three; FUTIVX is added for
 * NSE alone.
 */
const equityContracts = ['FUTURES', 'FUTIDX', 'FUTSTK', 'OPTIONS', 'OPTIDX', 'OPTSTK'];
const currencyContracts = [instruments.C_S_INSTRUMENT_FUTCUR_TEXT, instruments.C_S_INSTRUMENT_OPTCUR_TEXT];
const metals = ['FUTCOM', 'OPTFUT', 'SPOT'];

/** What belongs together for a client, by exchange. What stands nowhere here has no group. */
const groups: Record<string, Partial<Record<SegmentGroup, string[]>> | undefined> = {
  [exchanges.C_S_NSE_EXCHANGE_TEXT]: { EQUITY: shares, 'EQUITY FAO': [...equityContracts, 'FUTIVX'] },
  [exchanges.C_S_BSE_EXCHANGE_TEXT]: { EQUITY: shares, 'EQUITY FAO': equityContracts },
  [exchanges.C_S_MSX_EXCHANGE_TEXT]: {
    EQUITY: shares,
    'EQUITY FAO': equityContracts,
    CURRENCY: [...currencyContracts, 'CURRENCY', 'CUR'],
  },
  [exchanges.C_S_MCX_EXCHANGE_TEXT]: { COMMODITY: metals },
  [exchanges.C_S_ICEX_EXCHANGE_TEXT]: { COMMODITY: metals },
  [exchanges.C_S_NCDEX_EXCHANGE_TEXT]: { COMMODITY: ['FUTCOM', 'OPTFUT'] },
  [exchanges.C_S_NSX_EXCHANGE_TEXT]: { CURRENCY: currencyContracts },
  [exchanges.C_S_BSECDX_EXCHANGE_TEXT]: { CURRENCY: currencyContracts },
  [exchanges.C_S_BSECOMM_EXCHANGE_TEXT]: { COMMODITY: ['FUTCOM'] },
  [exchanges.C_S_NSECOMM_EXCHANGE_TEXT]: { COMMODITY: ['FUTCOM', 'OPTCOM'] },
  [exchanges.C_S_DSE_EXCHANGE_TEXT]: { EQUITY: shares },
};

export function GetGroupedSegement(exchange = '', instrument = ''): SegmentGroup {
  // Names are trimmed and put in upper case before they are compared, so entries of the table must
  // be in upper case to be found.
  const name = instrument.trim().toUpperCase();
  const ofExchange = Object.entries(groups[exchange.trim().toUpperCase()] ?? {});
  // At NSE " futidx" gives "EQUITY FAO". An exchange without an entry yields no pairs to search
  // and ends in "" as well.
  return (ofExchange.find(([, members]) => members.includes(name))?.[0] ?? '') as SegmentGroup;
}
