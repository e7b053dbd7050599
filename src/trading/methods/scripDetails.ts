/*
 * Turns one delimited scrip record into a filled `fn_Scrip`. The fields are split into a table by
 * tag, the segment id is mapped, and the readers in `scripFields.ts` interpret series, instrument,
 * expiry and strike by that mapped id. Steps build on each other: the expiry and the strike need
 * the instrument name, the strike needs the locator, and the description at the end reads the
 * finished scrip.
 */
import * as constants from '@/core/constants';
import { fn_Scrip } from '@/core/fn_Scrip';
import { logged } from '@/core/logFailures';
import { RecordDelimitLookUp } from './fields';
import { locatorOf } from './prices';
import { FormatScripDescForMW, GetScripDescForMW } from './scripDescriptions';
import { GetExpiryDate, GetInstrName, GetOptionType, GetSeries, GetStrikePrice } from './scripFields';
import { GetExchangeName, GetMappedMarketSegmentId, GetSpotFutureSegmentId } from './segments';

const expiredTag = '701';

/** Where a record comes from decides how its spot contracts are read and how its scrip is described. */
type ScripSource = 'server list' | 'device list';

/** The scrip of a record such as "1=3$7=500325$31=RELIANCE"; nothing when it has expired, unless `orExpired`. */
export const ConvertScripDetailStringToObj = logged(
  (details: string, source: ScripSource = 'device list', orExpired = false): fn_Scrip | undefined => {
    // Of a repeated tag the first counts, and the table keeps the last.
    const fields = RecordDelimitLookUp(
      details.split(constants.C_S_RECORD_DELIMITER).reverse().join(constants.C_S_RECORD_DELIMITER),
    );
    // A missing optional field becomes an empty text, so the readers can put "NA" in its place.
    const value = (tag: string) => fields.getItem(tag) ?? '';
    // For fields without which the scrip cannot be read. A field that is present but empty passes;
    // only an absent one throws.
    const required = (tag: string) => {
      const text = fields.getItem(tag);
      if (text === undefined) throw new Error(`A scrip without field ${tag}`);
      return text;
    };
    // Checked before anything else is read, so an expired record that lacks its instrument returns
    // nothing instead of throwing. Without the field the parse gives NaN and the scrip counts as
    // current.
    if (!orExpired && Number.parseInt(value(expiredTag), 10) === 1) return undefined;

    const scrip = new fn_Scrip();
    const segmentId = Number.parseInt(value(constants.C_S_TAG_MKTSEGID), 10);
    const mappedId = GetMappedMarketSegmentId(segmentId);
    const keptByServer = source === 'server list';
    // Records from the server go through one more mapping. The result serves only to read the
    // fields below; the scrip itself stores `mappedId`.
    const mapped = keptByServer ? GetSpotFutureSegmentId(String(mappedId)) : mappedId;
    scrip.ScripDet.MktSegId = segmentId;
    scrip.ScripDet.MapMktSegId = mappedId;
    scrip.ScripDet.Token = value(constants.C_S_TAG_SCRIPTOKEN);
    scrip.Token = scrip.ScripDet.Token;
    scrip.AssetToken = value(constants.C_S_TAG_ASSETTOKEN);
    scrip.ExchangeName = GetExchangeName(segmentId);
    scrip.Symbol = value(constants.C_S_TAG_SYMBOL);
    scrip.Series = GetSeries(value(constants.C_S_TAG_SERIES), mapped);

    // The raw text is kept because the "COMDTY" check for the expiry compares it, not the
    // normalised name.
    const instrument = required(constants.C_S_TAG_INSTRUMENTID);
    scrip.InstrumentName = GetInstrName(instrument, mapped);
    scrip.ExpiryDate =
      instrument === constants.C_S_INSTRUMENT_NCDEXCOMDTY_TEXT
        ? 'NA'
        : GetExpiryDate(value(constants.C_S_TAG_EXPIRYDATE), mapped, scrip.InstrumentName);
    // Takes the segment's own id, not the mapped one, and must be set before the strike, which is
    // divided by it in some segments.
    scrip.DecimalLocator = locatorOf(value(constants.C_S_TAG_DECIMALLOCATOR), segmentId);
    const strike = required(constants.C_S_TAG_STRIKEPRICE);
    scrip.StrikePrice = GetStrikePrice(strike, mapped, scrip.InstrumentName, scrip.DecimalLocator);
    scrip.OptionType = GetOptionType(value(constants.C_S_TAG_OPTIONTYPE));

    // From here on the values are copied as texts, without scaling or placeholders.
    scrip.MarketLot = value(constants.C_S_TAG_MARKETLOT);
    scrip.PriceTick = value(constants.C_S_TAG_PRICETICK);
    scrip.ISIN = value(constants.C_S_TAG_ISIN_NO);
    scrip.SPOS = value(constants.C_S_TAG_SPOSFLAG);
    scrip.IsGlobal = value(constants.C_S_TAG_GLOBALSCRIP);
    scrip.Spread = value(constants.C_S_TAG_SPREAD);
    scrip.FIILimit = value(constants.C_S_TAG_FIILIMIT);
    scrip.NRILimit = value(constants.C_S_TAG_NRILIMIT);
    scrip.POS = value(constants.C_S_TAG_POS);
    scrip.ControlType = value(constants.C_S_TAG_CONTROLTYPE);
    scrip.SecurityDesc = value(constants.C_S_TAG_SECURITYDESCRIPTION);
    // Has to follow the assignments above: the wording uses `SecurityDesc` and `Spread` as well as
    // the contract terms, and a spread of 1 changes its whole form.
    scrip.MWSecurityDesc = keptByServer ? FormatScripDescForMW(scrip) : GetScripDescForMW(scrip);
    scrip.MWSecurityDescShort = scrip.MWSecurityDesc;
    return scrip;
  },
  'ConvertScripDetailStringToObj',
  'tr_TradingMethods',
);
