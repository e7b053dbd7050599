/*
 * Brings a contract onto the order form, and fetches the multipliers for one that came without
 * them. A ContractChoice reports to the form: a new instrument resets the fields, a lost contract
 * clears the market data, and a found one is read from the broker's record into a new
 * form.contract. That object is written in one step. Offering a quantity, the checks and the
 * request for prices follow, because they work on the contract just set.
 */
import * as constants from '@/core/constants';
import { fn_Scrip } from '@/core/fn_Scrip';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import { ungrouped } from '@/core/numbers';
import { request, type WebServiceResponse } from '@/core/request';
import { GetValidSeriesName } from '@/core/texts';
import { type Contract, ContractChoice } from '@/trading/contracts/ContractChoice';
import { decimal } from '@/trading/exchManager/orderValues';
import { contractFields } from '@/trading/exchManager/scripLookups';
import type { SegmentId } from '@/trading/methods/priceDecimals';
import { locatorOf } from '@/trading/methods/prices';
import { GetScripDescForMW } from '@/trading/methods/scripDescriptions';
import { isBlank, wholeNumber } from './entries';
import { decimalsOf, exchangeManager, isIn, isInCash, type OrderForm } from './form';
import { type Multipliers, noContract, type OrderContract } from './OrderContract';
import { multiplied } from './orderValue';
import { fn_ResetFields, forgetMarket } from './reset';
import { askForWarnings, checkTradeToTrade } from './warnings';

/** Puts a contract on the form, all of it at once. */
export function setContract(
  form: OrderForm,
  { Scrip, ...known }: Omit<OrderContract, 'Scrip'> & { Scrip: Partial<fn_Scrip> },
): void {
  // The Scrip is built from the new values, because form.contract still holds the former contract
  // here. Exchange, instrument and segments do come from the form and must be set already.
  form.contract = { ...known, Scrip: describeScrip(form, known, Scrip) };
  form.Precision = decimalsOf(form);
  form.isMinQtyToShow = !isInCash(form);
}

/** `terms` are those of the contract as the exchange writes them. */
function describeScrip(
  form: OrderForm,
  { SelToken, SelSymbol, SelMarketLot, SelPriceTick }: Omit<OrderContract, 'Scrip'>,
  terms: Partial<fn_Scrip>,
): fn_Scrip {
  // Later sources win in Object.assign: the form's exchange and the new token replace whatever the
  // terms carry under those names.
  const scrip = Object.assign(new fn_Scrip(), terms, {
    ExchangeName: form.SelExchange,
    InstrumentName: form.SelInstrument,
    Symbol: SelSymbol,
    Token: SelToken,
    MarketLot: SelMarketLot ?? '',
    PriceTick: SelPriceTick ?? '',
    ScripDet: Object.assign(new fn_ScripKey(), {
      Token: SelToken,
      MktSegId: wholeNumber(form.MarketSegmentId),
      MapMktSegId: wholeNumber(form.MapMarketSegmentId),
    }),
  });
  scrip.MWSecurityDesc = GetScripDescForMW(scrip);
  scrip.DisplaySeries = GetValidSeriesName(scrip.Series);
  return scrip;
}

/** Lets the client pick the contract. The form follows each choice, and has none until its details are there. */
export function pickContract(form: OrderForm): void {
  // Called again, it lets go of the former choice before another takes its place.
  form.choice?.release();
  form.choice = new ContractChoice({
    forOrders: true,
    onInstrument: ({ exchange, instrument }) => takeInstrument(form, exchange, instrument),
    onChange: (contract) => (contract ? takeContract(form, contract) : forgetContract(form)),
  });
}

function takeInstrument(form: OrderForm, exchange: string, instrument: string): void {
  form.SelExchange = exchange;
  form.SelInstrument = instrument;
  // Exchange and instrument are set before this, as the handler looks up its lists by them.
  // Without an instrument there is nothing to look up, and the fields are just reset.
  if (instrument) form.OnInstrumentChange();
  else fn_ResetFields(form);
}

/** Quotes and prices of the former contract go with it; the client's other entries stay. */
function forgetContract(form: OrderForm): void {
  forgetMarket(form);
  // Live prices may fill the price again, except in an order at market.
  form.IsPopulatePrice = !form.IsAtMarket;
}

/** What the client has typed while the details were on their way stays. */
function takeContract(form: OrderForm, { terms, record }: Contract): void {
  form.SPOS = record[constants.ScripStoreSPOSType];
  setContract(form, {
    ...contractOfRecord(record, form.MarketSegmentId),
    SelSymbol: terms.symbol,
    SelSeries: terms.series,
    SelExpire: terms.expiry,
    SelStrikePrice: terms.strikePrice,
    SelOptionType: terms.optionType,
    multipliers: multipliersOf(form, record),
    Scrip: {
      Series: terms.series,
      ExpiryDate: terms.expiry,
      StrikePrice: terms.strikePrice,
      OptionType: terms.optionType,
    },
  });
  offerQuantity(form);
  checkTradeToTrade(form);
  askForWarnings(form);
  if (isIn(form, constants.C_V_OFS_IPO_BONDS)) void form.GetOTSCutOffParams();
  form.isfirstTime = true;
  form.CreateAndSendMultiTouchLineRequest();
  form.fn_CheckForMarginPlus();
}

/** One lot, unless the client has entered something else. */
function offerQuantity(form: OrderForm): void {
  // A quantity equal to the last one offered counts as untouched: 75 offered and still 75 gives
  // way to the next contract's lot, while 150 stays.
  if (!isBlank(form.SelQty) && form.SelQty !== form.offeredQuantity) return;
  const { MarketSegmentId, SelMarketLot } = form;
  // The lot is a number when the record had none and 1 was put in its place; no quantity is
  // offered then.
  if (typeof SelMarketLot !== 'string') return;
  form.SelQty = form.offeredQuantity = exchangeManager().FillQuantity(MarketSegmentId, SelMarketLot);
}

/** What a record of the broker says in the place of a number may be missing, 0 or grouped. */
function contractOfRecord(record: readonly string[], segmentId: SegmentId): Omit<OrderContract, 'Scrip'> {
  // A missing, empty or zero value gives the fallback as a number; other values stay text without
  // their grouping, so "1,250" becomes "1250".
  const orElse = (position: number, otherwise: number): string | number => {
    const value = record[position];
    return value === undefined || decimal(value || 0) === 0 ? otherwise : ungrouped(value);
  };
  // Fields that the record doesn't fill keep the values of an empty contract.
  const { Scrip: _scrip, ...none } = noContract();
  return {
    ...none,
    SelToken: record[constants.ScripStoreToken] ?? '',
    SelMarketLot: orElse(constants.ScripStoreRegularLot, 1),
    SelDecimalloc: orElse(constants.ScripStoreDecimalLocator, Number(locatorOf('', segmentId))),
    SelPriceTick: orElse(constants.ScripStorePriceTick, 1),
    IsSpread: record[constants.ScripStoreSpread],
    FIILimit: record[constants.ScripStoreFIILimit],
    NRILimit: record[constants.ScripStoreNRILimit],
  };
}

function multipliersOf(form: OrderForm, record: readonly string[]): Partial<Multipliers> {
  if (isIn(form, constants.C_V_BSECOMM_DERIVATIVES)) {
    return { IntrinsicValue: record[constants.ScripStoreIntrinsicValue] };
  }
  if (!isIn(form, ...multiplied)) return {};
  return {
    PriceNumerator: record[constants.ScripStorePriceNumerator],
    PriceDenominator: record[constants.ScripStorePriceDenominator],
    GenNumerator: record[constants.ScripStoreGenNumerator],
    GenDenominator: record[constants.ScripStoreGenDenominator],
  };
}

/** A contract that another screen handed over comes without its multipliers. */
export async function askForMultipliers(form: OrderForm): Promise<void> {
  if (!isIn(form, ...multiplied)) return;
  const {
    MarketSegmentId: segmentId,
    SelInstrument: instrument,
    SelSymbol: symbol,
    SelExpire: expiry,
    SelStrikePrice: strikePrice,
    SelOptionType: optionType,
  } = form;
  const future = { segmentId, instrument, symbol, expiry };
  // An option type makes it an option. A future has none, so its question leaves out strike price
  // and type.
  const [method, question] = optionType
    ? ['LoadScripDetailsForOptions', { ...future, strikePrice, optionType }]
    : ['LoadScripDetailsForFutures', future];
  // A refused or empty answer reads as undefined, and the contract then stays as it was.
  const read = ({ ResponseStatus, ResponseString }: WebServiceResponse) =>
    ResponseStatus && ResponseString ? multipliersOf(form, ResponseString.split('|')) : undefined;
  const signal = form.questions.newest('multipliers');
  const answer = await request('trading', method, contractFields(question), { signal, read });
  // Spread from the form's contract after the wait, so that a change made meanwhile is kept and
  // just the multipliers are replaced.
  if (answer?.reply) form.contract = { ...form.contract, multipliers: answer.reply };
}
