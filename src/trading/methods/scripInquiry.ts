/*
 * Builds the text that names a scrip in market inquiries. FormatScripDescMktInquiry settles UCX
 * spot and undated commodities itself and hands the rest to inquiryInMessages, which takes its
 * parts from itemsOf. Both accept a segment id in normal or mapped form, and parts that come out
 * empty leave no double blank.
 */
import { C_S_INSTRUMENT_FUTCOM_TEXT, C_S_INSTRUMENT_NCDEXCOMDTY_TEXT } from '@/core/constants/instruments';
import * as ids from '@/core/constants/segments';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { logChannelFailure, logged } from '@/core/logFailures';
import { type ScripNames, valueOf } from './scripDisplay';
import { GetStrikePrice } from './scripFields';
import { segmentOfEither } from './segments';

type InquiredScrip = ScripNames & Partial<Pick<fn_Scrip, 'DecimalLocator'>>;

/** Commodity exchanges whose contracts are told apart by their expiry alone. */
const byExpiry = [
  ids.C_V_MCX_DERIVATIVES,
  ids.C_V_NCDEX_DERIVATIVES,
  ids.C_V_BSECOMM_DERIVATIVES,
  ids.C_V_ICEX_DERIVATIVES,
];

/** Names a scrip in a list of market inquiries. */
export const FormatScripDescMktInquiry = logged(
  (scrip: InquiredScrip): string => {
    const isUndated = scrip.InstrumentName === C_S_INSTRUMENT_NCDEXCOMDTY_TEXT;
    const segment = segmentOfEither(Number(scrip.ScripDet.MktSegId));
    if (segment?.id === ids.C_V_UCX_SPOT) return joined(inFull(scrip));
    // An unknown segment becomes 0, which isn't in the list, so it goes on to inquiryInMessages
    // and is named in full there.
    return isUndated && byExpiry.includes(segment?.id ?? 0)
      ? valueOf(scrip.Symbol)
      : inquiryInMessages(scrip);
  },
  'FormatScripDescMktInquiry',
  'tr_B_TradingMethods',
  '',
  logChannelFailure,
);

/** The channel knows UCX spot, and gives every commodity contract its expiry. */
export function inquiryInMessages(scrip: InquiredScrip): string {
  return joined(itemsOf(scrip));
}

const joined = (items: (number | string | undefined)[]) =>
  items
    .map((item) => valueOf(item))
    .filter((item) => item !== '')
    .join(' ');

const inFull = (scrip: InquiredScrip) => [scrip.ExchangeName, scrip.InstrumentName, scrip.Symbol];

/**
 * The order of the checks decides: NSEL comes before the tests by kind, and the exchanges told
 * apart by expiry come before the option test. An MCX option therefore ends with its symbol and
 * expiry.
 */
function itemsOf(scrip: InquiredScrip) {
  const { Symbol: symbol, ExpiryDate: expiry, InstrumentName: instrument } = scrip;
  const segment = segmentOfEither(Number(scrip.ScripDet.MktSegId));
  if (!segment) return inFull(scrip);
  const { id, kind, asset, mapped } = segment;
  if (id === ids.C_V_NSEL_DERIVATIVES || id === ids.C_V_NSEL_SPOT) {
    return instrument === C_S_INSTRUMENT_FUTCOM_TEXT ? [symbol, expiry] : [symbol];
  }
  if (kind === 'spot' && asset === 'currency') return [symbol];
  if (kind !== 'derivatives') return [symbol, scrip.Series];
  if (byExpiry.includes(id)) return [symbol, expiry];

  const isOption = instrument.startsWith('OPT');
  // A currency contract that is neither OPT nor FUT passes this line and is named like a future,
  // by symbol and expiry.
  if (!isOption && !instrument.startsWith('FUT') && asset !== 'currency') return inFull(scrip);
  const strike = String(scrip.StrikePrice ?? '');
  // The raw strike is scaled by the locator: 730000000 with a locator of 10000000 on mapped
  // segment 2048 reads 73.0000. A missing strike goes in as an empty text.
  const terms = isOption
    ? [GetStrikePrice(strike, mapped, instrument, scrip.DecimalLocator), scrip.OptionType]
    : [];
  // These two exchanges put the instrument in front, as in OPTCUR USDINR 19OCT2018 73.0000 PE.
  const isNamed = id === ids.C_V_NSX_DERIVATIVES || id === ids.C_V_BSECDX_DERIVATIVES;
  return [...(isNamed ? [instrument] : []), symbol, expiry, ...terms];
}
