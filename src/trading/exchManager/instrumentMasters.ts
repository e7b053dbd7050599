/*
 * Works out, exchange by exchange, which instruments a client may see and which may be ordered.
 * The table `listings` pairs groups of segments with instrument names; `joined` keeps the groups
 * that the permissions open, drops the names that `switched` rules out and stores the rest under
 * the exchange. Both exported functions go through it and differ in the list they pick and in the
 * blank entries that the seen one adds. Permissions and `Global.dConfigMaster` are read at each
 * call, so a table once returned doesn't follow later changes.
 */
import * as segments from '@/core/constants/segments';
import { fn_HashTable } from '@/core/fn_HashTable';
import { Global } from '@/core/Global';
import { isOn, type Permissions } from './allowedExchanges';

/** Instruments that stand in the list when at least one of the segments is allowed. */
type Group = [segments: number[], instruments: string];

interface Listing {
  exchange: string;
  /** What the client may see, in the order in which pickers show it. */
  seen: Group[];
  /** What can be ordered. */
  traded: Group[];
}

/**
 * Without a fourth argument, what is seen is also what is traded: BSECOMM gets 'FUTCOM' for both.
 */
const ofOneSegment = (exchange: string, id: number, seen: string, traded = seen): Listing => ({
  exchange,
  seen: [[[id], seen]],
  traded: [[[id], traded]],
});

/** Who may see derivatives sees the equities that they stand on, but can't order them. */
const ofEquities = (exchange: string, cash: number, derivatives: number, names: string): Listing => ({
  exchange,
  seen: [
    [[cash, derivatives], 'EQUITIES'],
    [[derivatives], names],
  ],
  traded: [
    [[cash], 'EQUITIES'],
    [[derivatives], names],
  ],
});

const mseDerivatives = 'FUTIDX FUTSTK OPTIDX OPTSTK';
const mseCurrency: Group = [[segments.C_V_MSX_DERIVATIVES], 'FUTCUR FUTIRF FUTINT OPTCUR CUR'];

/**
 * Each exchange stands here once, because `joined` makes one `Add` per listing under the
 * exchange's name. Instrument names are parted by exactly one space; a second one would yield an
 * empty name in the split.
 */
const listings: Listing[] = [
  ofEquities(
    'NSE',
    segments.C_V_NSE_CASH,
    segments.C_V_NSE_DERIVATIVES,
    'FUTIDX FUTIVX FUTSTK OPTIDX OPTSTK',
  ),
  ofEquities('BSE', segments.C_V_BSE_CASH, segments.C_V_BSE_DERIVATIVES, 'FUTIDX FUTSTK OPTIDX OPTSTK'),
  ofOneSegment(
    'MCX',
    segments.C_V_MCX_DERIVATIVES,
    'FUTCOM SPOT OPTFUT FUTIDX AUCBI AUCSO AUCTBI AUCTSO',
    'FUTCOM OPTFUT FUTIDX AUCBI AUCSO AUCTBI AUCTSO',
  ),
  ofOneSegment(
    'ICEX',
    segments.C_V_ICEX_DERIVATIVES,
    'FUTCOM SPOT OPTFUT AUCBI AUCSO AUCTBI AUCTSO',
    'FUTCOM OPTFUT AUCBI AUCSO AUCTBI AUCTSO',
  ),
  ofOneSegment(
    'NCDEX',
    segments.C_V_NCDEX_DERIVATIVES,
    'FUTCOM COMDTY SPOT OPTFUT FUTIDX',
    'FUTCOM OPTFUT FUTIDX COMDTY',
  ),
  ofOneSegment(
    'NSEL',
    segments.C_V_NSEL_DERIVATIVES,
    'SPTCOM COM FUTCOM AUCBI AUCSO AUCTBI AUCTSO',
    'SPTCOM FUTCOM AUCBI AUCSO AUCTBI AUCTSO',
  ),
  {
    exchange: 'MSE',
    seen: [
      [[segments.C_V_MSX_CASH, segments.C_V_MSX_FAO], 'EQUITIES'],
      mseCurrency,
      [[segments.C_V_MSX_FAO], mseDerivatives],
    ],
    traded: [[[segments.C_V_MSX_CASH], 'EQUITIES'], [[segments.C_V_MSX_FAO], mseDerivatives], mseCurrency],
  },
  ofOneSegment(
    'NSECDS',
    segments.C_V_NSX_DERIVATIVES,
    'FUTCUR FUTIRD FUTIRT FUTIRC OPTCUR INDEX UNDCUR UNDIRD UNDIRT',
    'FUTCUR FUTIRD FUTIRT FUTIRC OPTCUR',
  ),
  ofOneSegment(
    'BSECDS',
    segments.C_V_BSECDX_DERIVATIVES,
    'FUTCUR FUTIRD FUTIRT OPTCUR CUR',
    'FUTCUR FUTIRD FUTIRT OPTCUR',
  ),
  ofOneSegment('BSECOMM', segments.C_V_BSECOMM_DERIVATIVES, 'FUTCOM'),
  ofOneSegment('DSE', segments.C_V_DSE_CASH, 'EQUITIES'),
  ofOneSegment(
    'BFX',
    segments.C_V_BFX_DERIVATIVES,
    'FUTCOM OPTCOM SPOT FUTCUR OPTCUR FUTIDX OPTIDX',
    'FUTCOM OPTCOM FUTCUR OPTCUR FUTIDX OPTIDX',
  ),
  ofOneSegment(
    'DGCX',
    segments.C_V_DGCX_DERIVATIVES,
    'FUTCOM FUTCUR OPTCOM SPOT',
    'FUTCOM OPTCOM FUTCUR OPTCUR SPOT FUTIDX FUTSTK',
  ),
  ofOneSegment('NSECOMM', segments.C_V_NSECOMM_DERIVATIVES, 'COM FUTBLN', 'FUTBLN FUTENR FUTMET COM'),
  ofOneSegment('NSE-OTS', segments.C_V_OFS_IPO_BONDS, 'EQUITIES'),
];

/** Instruments that an installation has only when a switch has this value. */
const switched: [instruments: RegExp, key: string, value: string][] = [
  [/^NSE FUTIVX$/, 'VERSION_IS_SP16B_DECODED', 'OFF'],
  [/ AUC|^NSEL FUTCOM$/, 'INTEGRATED_MANAGER_B2', 'ON'],
  [/^MSE FUTINT$/, 'MCXSX_FUTINT_ACTIVE', 'ON'],
  [/^MSE OPTCUR$/, 'MCXSX_OPTCUR_ACTIVE', 'ON'],
];

/**
 * A name that no pattern matches is installed; one that matches needs the exact value, so a
 * missing key hides it. 'MCX AUCBI' contains ' AUC' and needs INTEGRATED_MANAGER_B2 to be 'ON',
 * while 'MCX FUTCOM' matches nothing and stays.
 */
const isInstalled = (exchange: string, instrument: string): boolean =>
  switched.every(
    ([names, key, value]) => !names.test(`${exchange} ${instrument}`) || Global.dConfigMaster[key] === value,
  );

/**
 * Instruments by exchange, joined by "$". The equity exchanges have an entry even when the client may see none
 * of theirs.
 */
export function seenInstruments(allowed: Permissions): fn_HashTable<string> {
  const master = joined('seen', allowed);
  // A client without a single permission gets the table without the blank entries that the next
  // line adds.
  if (allowed.Count() === 0) return master;
  for (const exchange of ['NSE', 'BSE', 'MSE']) if (!master.ContainsKey(exchange)) master.Add(exchange, '');
  return master;
}

/** Only those that the client may order. */
export function tradedInstruments(allowed: Permissions): fn_HashTable<string> {
  return joined('traded', allowed);
}

function joined(kind: 'seen' | 'traded', allowed: Permissions): fn_HashTable<string> {
  const master = new fn_HashTable<string>();
  for (const listing of listings) {
    // One allowed segment opens a group. With only NSE derivatives allowed, NSE's seen list starts
    // with EQUITIES, whose group names both segments, but its traded list starts with FUTIDX.
    const groups = listing[kind].filter(([ids]) => ids.some((id) => isOn(allowed, id)));
    // An exchange with no open group gets no key at all, which is what `seenInstruments` tests
    // for.
    if (groups.length === 0) continue;
    const instruments = groups.flatMap(([, names]) => names.split(' '));
    const installed = instruments.filter((name) => isInstalled(listing.exchange, name));
    master.Add(listing.exchange, installed.join('$'));
  }
  return master;
}
