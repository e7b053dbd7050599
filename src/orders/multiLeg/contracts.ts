/*
 * Builds contracts in one shape, whatever names them: a pick in the look-up, the fields of another
 * screen, or a '|' record from the broker. All of them pass through contractOf, so empty terms,
 * mapped segment and description are settled in one place. The two requests ask the broker for the
 * legs of a spread, or for the partner of a first leg. Their answers go through readLeg, which
 * borrows segment and underlying from the contract that was asked about.
 */
import * as constants from '@/core/constants';
import { dayText, expiryDate } from '@/core/dates';
import { fn_Scrip } from '@/core/fn_Scrip';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { fixedDecimals, numberOf, ungrouped } from '@/core/numbers';
import { type Field, tagValues } from '@/core/records';
import { request } from '@/core/request';
import { priceDecimals } from '@/trading/exchManager/lots';
import { locatorOf } from '@/trading/methods/prices';
import { GetScripDescForMW } from '@/trading/methods/scripDescriptions';
import { GetExchangeName, GetMappedMarketSegmentId } from '@/trading/methods/segments';
import type { HandedOrder } from '../orderEntry/HandedOrder';

/** What tells contracts apart, as texts; terms that a contract doesn't have are empty. */
export interface ContractTerms {
  segmentId: number;
  token: string;
  instrument: string;
  symbol: string;
  /**
   * A spread holds both of its dates in this one text, as in "28JAN2099-25FEB2099".
   */
  expiry: string;
  strike: string;
  optionType: string;
  /**
   * How many of the contract's own units make a price of 1: with 100, a tick of 5 is 0.05.
   */
  locator: string | number;
  lot?: string | number;
  tick?: string | number;
  assetToken?: string | number;
  /**
   * Empty for an ordinary contract; isSpreadContract reads '1' and '2' as a spread.
   */
  spread?: string;
}

/**
 * Turns a placeholder into an empty text, so that later code has one way to see that a term is
 * absent.
 */
const without = (value: string, ...missing: string[]): string => (missing.includes(value) ? '' : value);

/**
 * A strike that is not above zero becomes empty, as do the option types 'NA' and 'XX': a future
 * that arrives with strike 0 and type 'XX' ends up with neither. The token is stored twice, on the
 * contract and in its key, and both must agree.
 */
export function contractOf(terms: ContractTerms): fn_Scrip {
  const { segmentId, token } = terms;
  const scrip = Object.assign(new fn_Scrip(), {
    ScripDet: Object.assign(new fn_ScripKey(), {
      Token: token,
      MktSegId: segmentId,
      MapMktSegId: GetMappedMarketSegmentId(segmentId),
    }),
    Token: token,
    ExchangeName: GetExchangeName(segmentId),
    InstrumentName: terms.instrument,
    Symbol: terms.symbol,
    ExpiryDate: terms.expiry,
    StrikePrice: numberOf(terms.strike) > 0 ? terms.strike : '',
    OptionType: without(terms.optionType, 'NA', 'XX'),
    DecimalLocator: locatorOf(terms.locator, segmentId),
    MarketLot: ungrouped(terms.lot),
    PriceTick: ungrouped(terms.tick),
    AssetToken: terms.assetToken ?? '',
    Spread: terms.spread ?? '',
  });
  // The description is made from the contract itself, so it has to wait until the terms above are
  // in place.
  scrip.MWSecurityDesc = GetScripDescForMW(scrip);
  return scrip;
}

/**
 * Compares as text, so a number 1 counts just like '1'.
 */
export const isSpreadContract = ({ Spread }: fn_Scrip): boolean => ['1', '2'].includes(String(Spread));

/** The contract that was picked in the look-up. */
export const pickedContract = (scrip: fn_Scrip): fn_Scrip =>
  contractOf({
    segmentId: Number(scrip.ScripDet.MktSegId),
    token: String(scrip.ScripDet.Token),
    instrument: scrip.InstrumentName,
    symbol: scrip.Symbol,
    expiry: scrip.ExpiryDate,
    strike: String(scrip.StrikePrice),
    optionType: scrip.OptionType,
    locator: scrip.DecimalLocator,
    lot: scrip.MarketLot,
    tick: scrip.PriceTick,
    assetToken: scrip.AssetToken,
    spread: isSpreadContract(scrip) ? '1' : '',
  });

/** The contract that another screen hands over. */
export const handedContract = (order: HandedOrder, isSpread: boolean): fn_Scrip =>
  contractOf({
    segmentId: order.whole('OEMKTSEGID'),
    token: order.text('OETOKEN'),
    instrument: order.text('OEINST'),
    symbol: order.text('OESYMBOL'),
    expiry: order.text('OEEXPDATE'),
    strike: order.text('OESTKPRICE'),
    optionType: order.text('OEOPTIONTYPE'),
    locator: order.text('OEDECLOC'),
    lot: order.text('OEMKTLOT'),
    tick: order.text('OEPRICETICK'),
    assetToken: order.text('OEASSETTOKEN'),
    spread: isSpread ? '1' : '',
  });

/** Fields of the record in which the broker names a leg, by position. */
const positions = {
  token: 0,
  symbol: 1,
  lot: 2,
  tick: 3,
  instrument: 6,
  expiry: 7,
  locator: 8,
  strike: 9,
  optionType: 10,
} as const;

/** Throws for a record without a contract. The legs of an order have its segment and underlying. */
function readLeg(record: string, { ScripDet, AssetToken }: fn_Scrip): fn_Scrip {
  const fields = record.split('|');
  // A record that is too short gives empty texts for the fields it lacks, not undefined.
  const entries = Object.entries(positions).map(([name, position]) => [name, fields[position] ?? '']);
  const leg = Object.fromEntries(entries) as Record<keyof typeof positions, string>;
  // An empty or zero token ends the reading here, before a contract without identity can reach the
  // form.
  if (!numberOf(leg.token)) throw new Error('The record names no contract');
  const segmentId = Number(ScripDet.MktSegId);
  const locator = Number(locatorOf(leg.locator, segmentId));
  // The zeros of the locator give the number of decimals that is passed on: 100 gives 2, 10000
  // gives 4.
  const decimals = priceDecimals(segmentId, String(locator).length - 1);
  // The strike arrives in the contract's own units: 2460000 with a locator of 100 is 24600.
  const strike = fixedDecimals(numberOf(leg.strike) / locator, decimals);
  // The order matters: the computed locator and strike must follow the spread fields, or the raw
  // texts of the record would replace them.
  return contractOf({ ...leg, segmentId, locator, strike, assetToken: AssetToken });
}

/**
 * The fields with which both requests begin. The segment goes out as its mapped number, not as the
 * one that the form works with.
 */
const question = ({ ScripDet, Symbol }: fn_Scrip): Field[] => [
  [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
  [constants.C_V_TAG_MKTSEGID, ScripDet.MapMktSegId],
  [constants.C_V_TAG_SYMBOL, Symbol],
];

/** The service expects an end at each field, also the last. */
const ended = (fields: readonly Field[]): string => `${tagValues(fields)}|`;

/** Asks for the two contracts that a spread consists of. */
export function legsOfSpread(spread: fn_Scrip, signal: AbortSignal) {
  const fields: Field[] = [...question(spread), [constants.C_V_TAG_SCRIPTOKEN, spread.ScripDet.Token]];
  return request('trading', 'GetScripFromSpreadSymbol', ended(fields), {
    signal,
    read: ({ ResponseStatus, ResponseString }) => {
      if (!ResponseStatus || !ResponseString) throw new Error('The spread has no legs');
      // One unreadable record fails the whole answer, so a spread never gets only some of its
      // legs.
      const legs = ResponseString.split('#').map((record) => readLeg(record, spread));
      // The first record is the near leg and the last is the far one. With a single record both
      // would be the same contract, so far stays undefined.
      return { near: legs[0]!, far: legs.length > 1 ? legs.at(-1) : undefined };
    },
  });
}

/** An expiry such as "25OCT2018" as "2018-10-25". */
export function GetExpiry(expiry: string): string {
  const date = expiryDate(expiry);
  return date ? dayText(date) : '';
}

/** Asks for the contract that pairs with a first leg in the next expiry. There may be none. */
export function secondLegOf(first: fn_Scrip, signal: AbortSignal) {
  // The way back from readLeg: '24600.00' with a locator of 100 goes out as 2460000. A locator
  // that is zero or not a number counts as 100.
  const strike = numberOf(first.StrikePrice) * (Number(first.DecimalLocator) || 100);
  const fields: Field[] = [
    ...question(first),
    [constants.C_V_TAG_INSTRUMENTNAME, first.InstrumentName],
    [constants.C_V_TAG_STRIKEPRICE, Math.round(strike)],
    [constants.C_V_TAG_OPTIONTYPE, first.OptionType],
    [constants.C_V_TAG_EXPIRYDATE, GetExpiry(first.ExpiryDate)],
    [constants.C_V_TAG_SCRIPTOKEN, first.ScripDet.Token],
  ];
  return request('trading', 'GetScripForSecondLeg', ended(fields), {
    signal,
    // Finding no partner is an ordinary answer here and gives undefined, while legsOfSpread treats
    // an empty answer as a failure. A record without a token still throws.
    read: ({ ResponseStatus, ResponseString }) => ({
      second: ResponseStatus && ResponseString ? readLeg(ResponseString, first) : undefined,
    }),
  });
}
