/*
 * Turns the plain texts of a book record into an `fn_Scrip`. `scripOf` maps the segment first,
 * because the helpers for series, instrument, expiry and strike take the mapped number. Later
 * steps read fields that earlier ones have set, so their order matters.
 */
import {
  C_S_INSTRUMENT_EQUITIES_TEXT,
  C_S_INSTRUMENT_EQUITY_TEXT,
  C_S_INSTRUMENT_NCDEXCOMDTY_TEXT,
} from '@/core/constants';
import { fn_Scrip } from '@/core/fn_Scrip';
import { locatorOf } from '@/trading/methods/prices';
import { FormatScripDescForMW } from '@/trading/methods/scripDescriptions';
import {
  GetExpiryDate,
  GetInstrName,
  GetOptionType,
  GetSeries,
  GetStrikePrice,
} from '@/trading/methods/scripFields';
import { GetMappedMarketSegmentId } from '@/trading/methods/segments';

/** A contract as the rows of a book name it. */
export interface BookedContract {
  token: string;
  exchange: string;
  instrument: string;
  symbol: string;
  series: string;
  expiry: string;
  strike: string;
  optionType: string;
  locator: string;
  lot?: string;
  tick?: string;
  spos?: string;
  pos?: string;
}

/** Of shares some records name no instrument, and some "EQUITY". */
export const instrumentOf = ({ instrument }: Pick<BookedContract, 'instrument'>): string =>
  ['', C_S_INSTRUMENT_EQUITY_TEXT].includes(instrument.trim()) ? C_S_INSTRUMENT_EQUITIES_TEXT : instrument;

/** The scrip of a row, with the texts that the scrip header shows. */
export function scripOf(contract: BookedContract, segmentId: number): fn_Scrip {
  const mapped = GetMappedMarketSegmentId(segmentId);
  const scrip = new fn_Scrip();
  Object.assign(scrip.ScripDet, { Token: contract.token, MktSegId: segmentId, MapMktSegId: mapped });
  scrip.Token = contract.token;
  scrip.ExchangeName = contract.exchange;
  scrip.Symbol = contract.symbol;
  scrip.Series = GetSeries(contract.series, mapped);
  // A blank instrument, even one of spaces only, becomes the equities text here; other names go on
  // untrimmed.
  scrip.InstrumentName = GetInstrName(instrumentOf(contract), mapped);
  // The test looks at the record's own instrument, not the converted name. Other expiries lose all
  // their spaces: "28 MAR" would become "28MAR".
  scrip.ExpiryDate =
    contract.instrument === C_S_INSTRUMENT_NCDEXCOMDTY_TEXT
      ? 'NA'
      : GetExpiryDate(contract.expiry, mapped, scrip.InstrumentName).replaceAll(' ', '');
  // Takes the original segment number, not the mapped one, and must be set before the strike
  // price, which is worked out with it.
  scrip.DecimalLocator = locatorOf(contract.locator, segmentId);
  // Other instruments keep the strike and option type that a new `fn_Scrip` starts with, whatever
  // the record says.
  if (scrip.InstrumentName.startsWith('OPT')) {
    const { InstrumentName, DecimalLocator } = scrip;
    scrip.StrikePrice = GetStrikePrice(contract.strike, mapped, InstrumentName, DecimalLocator);
    scrip.OptionType = GetOptionType(contract.optionType);
  }
  // Fields that a record leaves out become empty texts, never undefined.
  scrip.MarketLot = contract.lot ?? '';
  scrip.PriceTick = contract.tick ?? '';
  scrip.SPOS = contract.spos ?? '';
  scrip.POS = contract.pos ?? '';
  // Stays last, since the description is made from the scrip as filled so far.
  scrip.MWSecurityDesc = FormatScripDescForMW(scrip);
  return scrip;
}
