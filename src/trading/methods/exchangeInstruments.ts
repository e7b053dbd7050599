/*
 * Decides which instruments a client may pick on an exchange and which exchanges can be asked for
 * span margin. Both answers come from tables: the functions filter the rows by the client's
 * permissions and, for instruments, by the installation's switches, then turn the rest into a hash
 * table or a list of fn_Exchange objects. A new offer is therefore a new row, not new code. Both
 * functions are wrapped in logged, so a failure is logged and yields null.
 */
import { C_S_NSECOMM_EXCHANGE_TEXT, C_S_ON } from '@/core/constants';
import * as names from '@/core/constants/instruments';
import * as ids from '@/core/constants/segments';
import * as captions from '@/core/constants/spanMargin';
import { fn_HashTable } from '@/core/fn_HashTable';
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import { isOn, type Permissions } from '../exchManager/allowedExchanges';
import { fn_Exchange } from '../fn_Exchange';

const fileTag = 'tr_TradingMethods';

type Instrument = [code: number, caption: string];

/**
 * One row of the offers table. Several rows may name the same exchange, and their instruments add
 * up. Where a row has both segment and only, both conditions must hold.
 */
interface Offer {
  /** The segment that stands for an exchange: its cash market where it has one. */
  exchange: number;
  /**
   * Kept as pairs because the same code can carry different captions on different exchanges.
   */
  instruments: Instrument[];
  /** The segment that the client must be allowed to see. */
  segment?: number;
  /** A switch of the installation, and whether it must be on. */
  only?: [key: string, isOn: boolean];
}

const equities: Instrument[] = [[names.C_V_INSTRUMENT_EQUITIES, names.C_S_INSTRUMENT_EQUITIES_TEXT]];
/**
 * The code is that of index futures, but the caption is the general "FUTURES", so the choice shows
 * 1 as "FUTURES".
 */
const futures: Instrument[] = [[names.C_V_INSTRUMENT_FUTIDX, names.C_S_INSTRUMENT_FUTURES_TEXT]];
const contracts: Instrument[] = [
  ...futures,
  [names.C_V_INSTRUMENT_OPTIDX, names.C_S_INSTRUMENT_OPTIONS_TEXT],
];
/**
 * Same captions as in contracts, yet with the currency codes 9 and 12 in place of 1 and 3. The
 * code tells the two apart, not the caption.
 */
const currencyContracts: Instrument[] = [
  [names.C_V_INSTRUMENT_FUTCUR, names.C_S_INSTRUMENT_FUTURES_TEXT],
  [names.C_V_INSTRUMENT_OPTCUR, names.C_S_INSTRUMENT_OPTIONS_TEXT],
];
const commodityFutures: Instrument[] = [[names.C_V_INSTRUMENT_FUTCOM, names.C_S_INSTRUMENT_FUTCOM_TEXT]];
const commodityContracts: Instrument[] = [
  ...commodityFutures,
  [names.C_V_INSTRUMENT_OPTCOM, names.C_S_INSTRUMENT_OPTCOM_TEXT],
];
const commoditySpot: Instrument[] = [[names.C_V_INSTRUMENT_SPTCOM, names.C_S_INSTRUMENT_NSELSPTCOM_TEXT]];
const auctions: Instrument[] = [
  [names.C_V_INSTRUMENT_AUCBI, names.C_S_INSTRUMENT_AUCBI_TEXT],
  [names.C_V_INSTRUMENT_AUCSO, names.C_S_INSTRUMENT_AUCSO_TEXT],
  [names.C_V_INSTRUMENT_AUCTBI, names.C_S_INSTRUMENT_AUCTBI_TEXT],
  [names.C_V_INSTRUMENT_AUCTSI, names.C_S_INSTRUMENT_AUCTSI_TEXT],
];
/**
 * Shares code 9 with the first of currencyContracts but is captioned "FUTCUR". The separate lists
 * let futures, interest futures and options each depend on their own conditions.
 */
const currencyFutures: Instrument[] = [[names.C_V_INSTRUMENT_FUTCUR, names.C_S_INSTRUMENT_FUTCUR_TEXT]];
const interestFutures: Instrument[] = [[names.C_V_INSTRUMENT_FUTINT, names.C_S_INSTRUMENT_FUTINT_TEXT]];
const currencyOptions: Instrument[] = [[names.C_V_INSTRUMENT_OPTCUR, names.C_S_INSTRUMENT_OPTCUR_TEXT]];

/**
 * Shared by the MCX, ICEX and NSEL auction rows, so one switch governs all three.
 */
const withAuctions: Offer['only'] = ['INTEGRATED_MANAGER_B2', true];

/**
 * A row without segment is offered whatever the client's permissions are. Rows of one exchange
 * that can apply together hold different codes; the two DGCX rows need opposite states of the same
 * switch, so exactly one of them applies. Keep this when adding rows, since the codes become the
 * keys of one table.
 */
const offers: Offer[] = [
  { exchange: ids.C_V_NSE_CASH, instruments: equities, segment: ids.C_V_NSE_CASH },
  { exchange: ids.C_V_NSE_CASH, instruments: contracts, segment: ids.C_V_NSE_DERIVATIVES },
  { exchange: ids.C_V_BSE_CASH, instruments: equities, segment: ids.C_V_BSE_CASH },
  { exchange: ids.C_V_BSE_CASH, instruments: contracts, segment: ids.C_V_BSE_DERIVATIVES },
  { exchange: ids.C_V_MSX_CASH, instruments: equities, segment: ids.C_V_MSX_CASH },
  { exchange: ids.C_V_MSX_CASH, instruments: contracts, segment: ids.C_V_MSX_FAO },
  { exchange: ids.C_V_MCX_DERIVATIVES, instruments: commodityFutures },
  { exchange: ids.C_V_MCX_DERIVATIVES, instruments: auctions, only: withAuctions },
  { exchange: ids.C_V_ICEX_DERIVATIVES, instruments: commodityFutures },
  { exchange: ids.C_V_ICEX_DERIVATIVES, instruments: auctions, only: withAuctions },
  { exchange: ids.C_V_NSEL_DERIVATIVES, instruments: commoditySpot },
  { exchange: ids.C_V_NSEL_DERIVATIVES, instruments: auctions, only: withAuctions },
  { exchange: ids.C_V_NCDEX_DERIVATIVES, instruments: commodityFutures },
  { exchange: ids.C_V_BSECOMM_DERIVATIVES, instruments: commodityFutures },
  { exchange: ids.C_V_NSECOMM_DERIVATIVES, instruments: commodityContracts },
  { exchange: ids.C_V_MSX_DERIVATIVES, instruments: currencyFutures, segment: ids.C_V_MSX_DERIVATIVES },
  {
    exchange: ids.C_V_MSX_DERIVATIVES,
    instruments: interestFutures,
    segment: ids.C_V_MSX_DERIVATIVES,
    only: ['MCXSX_FUTINT_ACTIVE', true],
  },
  {
    exchange: ids.C_V_MSX_DERIVATIVES,
    instruments: currencyOptions,
    segment: ids.C_V_MSX_DERIVATIVES,
    only: ['MCXSX_OPTCUR_ACTIVE', true],
  },
  { exchange: ids.C_V_NSX_DERIVATIVES, instruments: currencyContracts, segment: ids.C_V_NSX_DERIVATIVES },
  {
    exchange: ids.C_V_BSECDX_DERIVATIVES,
    instruments: currencyContracts,
    segment: ids.C_V_BSECDX_DERIVATIVES,
  },
  { exchange: ids.C_V_DGCX_DERIVATIVES, instruments: contracts, only: ['DGCX_CINNOBAR', true] },
  { exchange: ids.C_V_DGCX_DERIVATIVES, instruments: commodityContracts, only: ['DGCX_CINNOBAR', false] },
  { exchange: ids.C_V_BFX_DERIVATIVES, instruments: contracts },
  { exchange: ids.C_V_DSE_CASH, instruments: equities },
  { exchange: ids.C_V_OFS_IPO_BONDS, instruments: equities, segment: ids.C_V_OFS_IPO_BONDS },
  { exchange: ids.C_V_DFM_CASH, instruments: equities, segment: ids.C_V_DFM_CASH },
  { exchange: ids.C_V_ADX_CASH, instruments: equities, segment: ids.C_V_ADX_CASH },
  { exchange: ids.C_V_GBOT_DERIVATIVES, instruments: futures, segment: ids.C_V_GBOT_DERIVATIVES },
];

/** Captions by instrument code. */
export const GetExchangeInstruments = logged(
  (strExchangeId: number | string, dcExchAllowed: Permissions): fn_HashTable<string> | null => {
    // Stays empty for an exchange without a matching row, which differs from the null of a
    // failure.
    const instruments = new fn_HashTable<string>();
    for (const { exchange, instruments: offered, segment, only } of offers) {
      // The conversion lets "1" and 1 find the same rows; a text that is no number matches none.
      if (exchange !== Number(strExchangeId)) continue;
      if (segment !== undefined && !isOn(dcExchAllowed, segment)) continue;
      // Compares two booleans: whether the switch is on, and whether the row wants it on. A
      // missing setting counts as off, so without DGCX_CINNOBAR that exchange offers FUTCOM and
      // OPTCOM, and with it "ON" FUTURES and OPTIONS.
      if (only && (Global.dConfigMaster[only[0]] === C_S_ON) !== only[1]) continue;
      for (const [code, caption] of offered) instruments.Add(code, caption);
    }
    return instruments;
  },
  'GetExchangeInstruments',
  fileTag,
  null,
);

/**
 * Order matters twice: it is the order of the resulting list, and the first six rows are those
 * that the choice of all exchanges depends on. A row inserted among them changes who gets that
 * choice, so add others further down.
 */
const withSpanMargin: [segment: number, caption: string][] = [
  [ids.C_V_NSE_DERIVATIVES, captions.C_S_EXCH_NSEFNO],
  [ids.C_V_BSE_DERIVATIVES, captions.C_S_EXCH_BSEFNO],
  [ids.C_V_MCX_DERIVATIVES, captions.C_S_EXCH_MCX],
  [ids.C_V_ICEX_DERIVATIVES, captions.C_S_EXCH_ICEX],
  [ids.C_V_NCDEX_DERIVATIVES, captions.C_S_EXCH_NCDEX],
  [ids.C_V_MSX_DERIVATIVES, captions.C_S_EXCH_MCXSX_CURR],
  [ids.C_V_NSX_DERIVATIVES, captions.C_S_EXCH_NSX],
  [ids.C_V_BSECDX_DERIVATIVES, captions.C_S_EXCH_BSECDX],
  [ids.C_V_NSECOMM_DERIVATIVES, C_S_NSECOMM_EXCHANGE_TEXT],
  [ids.C_V_DGCX_DERIVATIVES, captions.C_S_EXCH_DGCX],
  [ids.C_V_BFX_DERIVATIVES, captions.C_S_EXCH_BFX],
  [ids.C_V_MSX_FAO, captions.C_S_EXCH_MCXSX_FAO],
];

/** Who may trade the first six can ask for all exchanges at once, which is segment 0. */
export const AllowedExchForSpanMargin = logged(
  (dcExchAllowed: Permissions): fn_Exchange[] | null => {
    const allowed = withSpanMargin.filter(([segment]) => isOn(dcExchAllowed, segment));
    // Tests the first six rows of the full table, not of the filtered list, which may have closed
    // up over a refused segment. Allowing 2, 4, 5, 34, 7 and 11 gives those six and then "ALL";
    // without 11 the other five remain and "ALL" is left out.
    const all: typeof allowed = withSpanMargin.slice(0, 6).every(([segment]) => isOn(dcExchAllowed, segment))
      ? [[0, captions.C_S_EXCH_ALL]]
      : [];
    // The entry for all exchanges goes last, and a client with none of these segments gets an
    // empty list.
    return [...allowed, ...all].map(([segment, caption]) => new fn_Exchange(segment, caption));
  },
  'AllowedExchForSpanMargin',
  fileTag,
  null,
);
