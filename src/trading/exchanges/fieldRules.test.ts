/*
 * Checks the exchange rule classes through tables of cases: segment ids and decimal factors, the
 * fields an order form shows, the protection percentage on offer and the details demanded of a
 * scrip. A case builds a rules object, makes its calls in order and compares the outcome with a
 * short readable value. The classes take settings from Global and report faults to
 * Global.Validations, so a setting must be in place before the step that reads it. Calls on one
 * class change one shared flag table, which is why some cases make several calls in a row.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { fn_HashTable } from '@/core/fn_HashTable';
import { Global } from '@/core/Global';
import { refusals, startWithMessageKeys } from '@/testing/exchangeOrders';
import type { ExchangeRules, ExchangeRulesClass, FieldFlag, FieldFlags, OrderValue } from './ExchangeRules';
import { fn_BFX } from './fn_BFX';
import { fn_BSE } from './fn_BSE';
import { fn_BSECDX } from './fn_BSECDX';
import { fn_BSECOMM } from './fn_BSECOMM';
import { fn_DSE } from './fn_DSE';
import { fn_ICEX } from './fn_ICEX';
import { fn_MCX } from './fn_MCX';
import { fn_MCXSX } from './fn_MCXSX';
import { fn_NCDEX } from './fn_NCDEX';
import { fn_NMCE } from './fn_NMCE';
import { fn_NSE } from './fn_NSE';
import { fn_NSECOMM } from './fn_NSECOMM';
import { fn_NSEL } from './fn_NSEL';
import { fn_NSEOTS } from './fn_NSEOTS';
import { fn_NSX } from './fn_NSX';
import { fn_UCX } from './fn_UCX';

beforeEach(() => {
  startWithMessageKeys();
});

/**
 * The order of these entries is the order of the words in the expected strings below.
 * hasCOLEnabled has no entry, so it never shows up there and gets a test of its own.
 */
const letters: Partial<Record<FieldFlag, string>> = {
  hasSeries: 'series',
  hasExpire: 'expiry',
  hasStrikePrice: 'strike',
  hasOptionType: 'type',
  hasProdPer: 'protection',
  hasTriggerPrice: 'trigger',
  hasDiscQty: 'disclosed',
  hasDay: 'days',
  hasCOL: 'COL',
};

/**
 * A flag that is false or not set drops out. With just hasTriggerPrice and hasExpire on, the
 * result is 'expiry trigger', whichever was set first.
 */
const shown = (flags: FieldFlags) =>
  Object.entries(letters)
    .filter(([flag]) => flags.getItem(flag))
    .map(([, name]) => name)
    .join(' ');

describe('segments', () => {
  // The numbers are segment id, mapped id and decimal factor. Three times undefined means the
  // class does not offer the instrument; undefined in the last place alone marks a segment without
  // a decimal factor. Ids may repeat across classes: NSECOMM and UCX both give 20 and 32769 for
  // SPOT.
  it.each<[string, string, ExchangeRulesClass, ...(number | undefined)[]]>([
    ['NSE', 'EQUITIES', fn_NSE, 1, 1, 100],
    ['NSE', 'OPTSTK', fn_NSE, 2, 2, 100],
    ['NSE', 'FUTIVX', fn_NSE, undefined, undefined, undefined],
    ['BSE', 'EQUITIES', fn_BSE, 3, 8, 100],
    ['BSE', 'FUTIDX', fn_BSE, 4, 4, 100],
    ['DSE', 'EQUITIES', fn_DSE, 17, 8192, 100],
    ['NSE-OTS', 'EQUITIES', fn_NSEOTS, 33, 536870912, 100],
    ['BSECDS', 'FUTIRT', fn_BSECDX, 38, 268435456, 10000],
    ['BSECDS', 'CUR', fn_BSECDX, 39, 268435457, undefined],
    ['MSE', 'FUTIRF', fn_MCXSX, 11, 1024, 10000],
    ['MSE', 'CUR', fn_MCXSX, 12, 1025, undefined],
    ['MSE', 'EQUITIES', fn_MCXSX, 15, 512, 100],
    ['MSE', 'OPTSTK', fn_MCXSX, 16, 4096, 10000],
    ['BFX', 'OPTCOM', fn_BFX, 25, 262144, 100],
    ['BFX', 'COM', fn_BFX, 26, 262145, undefined],
    ['NSECDS', 'FUTIRC', fn_NSX, 13, 2048, 10000],
    ['NSECDS', 'UNDIRT', fn_NSX, 14, 2049, undefined],
    ['MCX', 'AUCTSO', fn_MCX, 5, 16, 100],
    ['MCX', 'COM', fn_MCX, 6, 32, undefined],
    ['ICEX', 'FUTCOM', fn_ICEX, 34, 8388608, 100],
    ['ICEX', 'AUCBI', fn_ICEX, undefined, undefined, undefined],
    ['BSECOMM', 'COM', fn_BSECOMM, 18, 16384, 100],
    ['NSEL', 'SPTCOM', fn_NSEL, 9, 256, 100],
    ['NSEL', 'COM', fn_NSEL, 10, 257, undefined],
    ['NCDEX', 'COMDTY', fn_NCDEX, 7, 64, 100],
    ['NCDEX', 'SPOT', fn_NCDEX, 8, 128, 100],
    ['NSECOMM', 'FUTMET', fn_NSECOMM, 19, 32768, 100],
    ['NSECOMM', 'SPOT', fn_NSECOMM, 20, 32769, undefined],
    ['UCX', 'SPOT', fn_UCX, 20, 32769, undefined],
    ['UCX', 'FUTCOM', fn_UCX, undefined, undefined, undefined],
    ['NMCE', 'FUTCOM', fn_NMCE, undefined, undefined, undefined],
  ])('%s: %s', (_, instrument, Rules, ...expected) => {
    const { dcMarketSegementId, dcMapMarketSegementId, dcDecimalLoc } = new Rules(instrument);
    // The exclamation mark only satisfies the type checker. For an instrument that is not offered,
    // id is undefined at run time and both lookups below are made with undefined.
    const id = dcMarketSegementId.getItem(instrument)!;
    expect([id, dcMapMarketSegementId.getItem(id), dcDecimalLoc.getItem(id)]).toEqual(expected);
  });

  it('trades the volatility index where the broker has it', () => {
    // Has to be set before the object is built. With 'OFF' the instrument joins segment 2, that of
    // OPTSTK, whereas the table above expects no id for it.
    Global.dConfigMaster.VERSION_IS_SP16B_DECODED = 'OFF';
    expect(new fn_NSE('FUTIVX').dcMarketSegementId.getItem('FUTIVX')).toBe(2);
  });
});

describe('fields of the order form', () => {
  // One call on the rules, kept as a function so that a row can list its calls before the object
  // exists.
  type Step = (rules: ExchangeRules) => FieldFlags;
  const instrument =
    (name: string): Step =>
    (rules) =>
      rules.EnableDisable(name);
  const type =
    (name: string, of: string): Step =>
    (rules) =>
      rules.GetDetailsForOrderType(name, of);
  const validity =
    (name: string, of: string, orderType = 'RL'): Step =>
    (rules) =>
      rules.GetDetailsForValidity(name, of, orderType);

  // Fields that are on before an instrument is chosen. Rows expect it where a call changes
  // nothing: DSE given FUTIDX, and NSECOMM given a stop loss first.
  const start = 'series expiry strike type protection trigger disclosed days';

  // Flags carry over from step to step. A fresh NSE share shows 'series trigger disclosed days',
  // but after FUTIDX only 'series trigger', because choosing a share does not turn on again what
  // the future turned off. On BSE, OPTIDX hides the disclosed quantity and the stop loss after it
  // brings it back.
  it.each<[string, ExchangeRulesClass, Step[], string]>([
    ['NSE, share', fn_NSE, [instrument('EQUITIES')], 'series trigger disclosed days'],
    ['NSE, future', fn_NSE, [instrument('FUTIVX')], 'expiry trigger COL'],
    ['NSE, option', fn_NSE, [instrument('OPTSTK')], 'expiry strike type trigger COL'],
    ['NSE, share after a future', fn_NSE, [instrument('FUTIDX'), instrument('EQUITIES')], 'series trigger'],
    ['NSE, stop loss', fn_NSE, [instrument('EQUITIES'), type('SL', 'EQUITIES')], 'series trigger days'],
    ['NSE, call auction', fn_NSE, [instrument('EQUITIES'), type('CA', 'EQUITIES')], 'series disclosed days'],
    [
      'NSE, good till date',
      fn_NSE,
      [instrument('EQUITIES'), validity('GTD1', 'EQUITIES')],
      'series trigger disclosed days',
    ],
    [
      'NSE, stop loss for the day',
      fn_NSE,
      [instrument('EQUITIES'), validity('DAY', 'EQUITIES', 'SL')],
      'series trigger',
    ],
    [
      'NSE, immediate option',
      fn_NSE,
      [instrument('OPTIDX'), validity('IOC', 'OPTIDX')],
      'expiry strike type trigger',
    ],
    ['BSE, future', fn_BSE, [instrument('FUTSTK')], 'expiry protection trigger'],
    [
      'BSE, option with stop loss',
      fn_BSE,
      [instrument('OPTIDX'), type('SL', 'OPTIDX')],
      'expiry strike type protection trigger disclosed',
    ],
    ['BSE, immediate share', fn_BSE, [instrument('EQUITIES'), validity('IOC', 'EQUITIES')], 'series trigger'],
    [
      'DSE, share',
      fn_DSE,
      [instrument('EQUITIES'), validity('GTD1', 'EQUITIES')],
      'series trigger disclosed',
    ],
    ['DSE, anything else', fn_DSE, [instrument('FUTIDX')], start],
    ['NSE-OTS, bid', fn_NSEOTS, [instrument('EQUITIES')], 'series days'],
    [
      'NSE-OTS, stop loss, then a call auction',
      fn_NSEOTS,
      [instrument('EQUITIES'), type('SL', ''), type('CA', '')],
      'series trigger days',
    ],
    ['BSECDS, spot', fn_BSECDX, [instrument('CUR')], 'series trigger disclosed days'],
    ['BSECDS, immediate future', fn_BSECDX, [instrument('FUTIRT'), validity('IOC', '')], 'expiry trigger'],
    ['MSE, spot', fn_MCXSX, [instrument('CUR')], 'trigger disclosed days'],
    ['MSE, currency option', fn_MCXSX, [instrument('OPTCUR')], 'expiry strike type trigger disclosed days'],
    ['BFX, spot', fn_BFX, [instrument('SPOT')], 'expiry strike type trigger disclosed days'],
    [
      'NSECDS, option for the day',
      fn_NSX,
      [instrument('OPTCUR'), validity('DAY', '')],
      'expiry strike type trigger disclosed COL',
    ],
    ['NSECDS, index', fn_NSX, [instrument('INDEX')], 'trigger disclosed days COL'],
    ['MCX, index future', fn_MCX, [instrument('FUTIDX')], 'expiry trigger disclosed days'],
    [
      'MCX, future after an option',
      fn_MCX,
      [instrument('OPTFUT'), instrument('FUTCOM')],
      'expiry trigger days',
    ],
    ['MCX, auction', fn_MCX, [instrument('AUCBI'), type('RL', 'AUCBI'), validity('DAY', 'AUCBI')], ''],
    ['ICEX, index future', fn_ICEX, [instrument('FUTIDX')], 'trigger disclosed days'],
    ['NSEL, auction', fn_NSEL, [instrument('AUCSO'), type('SL', 'AUCSO')], 'trigger disclosed days'],
    ['NCDEX, spot contract', fn_NCDEX, [instrument('COMDTY'), type('RL', 'COMDTY')], 'days'],
    [
      'NCDEX, spot contract with stop loss',
      fn_NCDEX,
      [instrument('COMDTY'), type('SL', 'COMDTY')],
      'trigger disclosed days',
    ],
    [
      'NCDEX, index future',
      fn_NCDEX,
      [instrument('COMDTY'), instrument('FUTIDX')],
      'expiry trigger disclosed days',
    ],
    ['NSECOMM, before any instrument', fn_NSECOMM, [type('SL', '')], start],
    [
      'NSECOMM, metal future',
      fn_NSECOMM,
      [instrument('FUTMET')],
      'expiry strike type trigger disclosed days',
    ],
    ['UCX, option', fn_UCX, [instrument('OPTCOM')], 'expiry strike type trigger disclosed days'],
    ['NMCE, future', fn_NMCE, [instrument('FUTCOM'), type('SL', ''), validity('DAY', '')], 'expiry trigger'],
  ])('%s', (_, Rules, steps, expected) => {
    // A new object starts with fresh flags; otherwise a row would inherit what an earlier row of
    // the same class switched off.
    const rules = new Rules('');
    const flags = steps.map((step) => step(rules));
    expect(shown(flags.pop()!)).toBe(expected);
    // The methods hand out the live table, not a copy, so a caller that keeps an earlier result
    // sees the later changes in it.
    expect(flags.every((one) => one === rules.dcEnableDisableFields)).toBe(true);
  });

  it('offers COL as the client may use it at login', () => {
    Global.User.IsNSEFAOCOLAllowed = true;
    const { dcEnableDisableFields } = new fn_NSE('');
    // Switched off before the flag is read, so the true expected below must date from
    // construction. It also keeps the permission out of later tests.
    Global.User.IsNSEFAOCOLAllowed = false;
    expect(dcEnableDisableFields.getItem('hasCOLEnabled')).toBe(true);
    expect(new fn_BSE('').dcEnableDisableFields.hasItem('hasCOLEnabled')).toBe(false);
  });

  it('works on the latest login, whichever object is asked', () => {
    const earlier = new fn_NSE('EQUITIES');
    const later = new fn_NSE('EQUITIES');
    // State is kept per class: a BSE object built last must not take over the calls made on NSE
    // objects.
    new fn_BSE('EQUITIES');
    // The call goes through the earlier object, yet it returns and changes the table that the
    // later one exposes.
    expect(earlier.EnableDisable('FUTIDX')).toBe(later.dcEnableDisableFields);
    expect(later.dcEnableDisableFields.getItem('hasExpire')).toBe(true);
  });
});

describe('lists', () => {
  // A list comes as one text with '$' between its items. A missing list must empty ArrProductType,
  // or products of the previous segment would stay on offer. The array is replaced and not cleared
  // in place, so the one held in first keeps its two items.
  it('replaces a list and never keeps that of another segment', () => {
    const rules = new fn_NSE('EQUITIES$FUTIDX');
    expect(rules.ArrInst).toEqual(['EQUITIES', 'FUTIDX']);
    rules.PopulateProductTypes('MARGIN$DELIVERY');
    const first = rules.ArrProductType;
    rules.PopulateProductTypes(undefined);
    expect(rules.ArrProductType).toEqual([]);
    expect(first).toEqual(['MARGIN', 'DELIVERY']);
  });
});

describe('protection percentage', () => {
  const [limit, market] = ['12.5', ''];
  // Spread into GetDetailsForMktProtPerc, so the order must match its parameters. The mapped id
  // finds the highest percentage and the segment id the stored preference, which is why the MCX
  // market order carries both 16 and 5.
  type Request = [mapped: number, price: OrderValue, segment: number, stopLoss: OrderValue, product: string];

  /** Shown: the highest and the offered percentage; hidden: nothing. */
  it.each<[string, ExchangeRulesClass, Request, [string | number, string | number] | undefined]>([
    ['NSE, market order', fn_NSE, [1, market, 1, limit, 'DELIVERY'], undefined],
    ['NSE, bracket', fn_NSE, [1, limit, 1, '0.00', 'BRACKET ORDER'], ['', 0]],
    ['NSE, bracket without a stop loss yet', fn_NSE, [1, limit, 1, undefined, 'BRACKET ORDER'], undefined],
    ['BSE, market order', fn_BSE, [8, undefined, 3, limit, 'DELIVERY'], ['', 0]],
    ['BSE, margin plus', fn_BSE, [8, limit, 3, 0, 'MARGINPLUS'], ['', 0]],
    ['BSE, limit order', fn_BSE, [8, limit, 3, 0, 'DELIVERY'], undefined],
    ['DSE, bracket', fn_DSE, [8192, limit, 17, market, 'BRACKET ORDER'], ['', 7]],
    ['NSE-OTS, bracket', fn_NSEOTS, [1, market, 33, market, 'BRACKET ORDER'], undefined],
    ['BFX, market order', fn_BFX, [262144, market, 25, limit, 'DELIVERY'], ['', '']],
    ['MSE, market order', fn_MCXSX, [512, market, 15, limit, 'DELIVERY'], [2.5, 2.5]],
    ['MSE, bracket without a highest', fn_MCXSX, [4096, limit, 16, 0, 'BRACKET ORDER'], ['', 0]],
    [
      'MSE, bracket with preferences of another kind',
      fn_MCXSX,
      [4096, limit, 18, 0, 'BRACKET ORDER'],
      ['', ''],
    ],
    ['MCX, market order', fn_MCX, [16, market, 5, limit, 'DELIVERY'], [3, 3]],
    ['MCX, limit order', fn_MCX, [16, limit, 5, market, 'DELIVERY'], undefined],
    ['MCX, spot', fn_MCX, [32, market, 6, limit, 'DELIVERY'], undefined],
    ['NSEL, bracket', fn_NSEL, [256, limit, 9, 0, 'BRACKET ORDER'], ['', 0]],
    ['NCDEX, bracket at market', fn_NCDEX, [64, market, 7, '250', 'BRACKET ORDER'], ['', 0]],
    ['NCDEX, bracket with limits', fn_NCDEX, [64, limit, 7, '250', 'BRACKET ORDER'], undefined],
  ])('%s', (_, Rules, request, expected) => {
    // Percentages are stored in hundredths: '250' under 512 becomes 2.5 for MSE, '300' under 16
    // becomes 3 for MCX. Without a preference for segments 15 and 5, the offered value equals the
    // highest. Mapped id 4096 has no entry, so its bracket is offered 0.
    Global.User.MarketProtPercList = new fn_HashTable({ 512: '250', 16: '300' });
    // The kind of preference decides: segment 17 with 'USER' is offered its 7, while the same 7
    // under 'BROKER' in segment 18 is passed over.
    Global.User.OrderPrefDic = new fn_HashTable({
      17: { sExchangeName: '17', sPrefType: 'USER', nProtPerc: 7 },
      18: { sExchangeName: '18', sPrefType: 'BROKER', nProtPerc: 7 },
    });
    const rules = new Rules('');
    // The field can be on already in a new object; turning it off first means that a true
    // afterwards comes from the call under test.
    rules.dcEnableDisableFields.setItem('hasProdPer', false);
    const [flags, ...percentages] = rules.GetDetailsForMktProtPerc(...request);
    expect(flags).toBe(rules.dcEnableDisableFields);
    expect(flags.getItem('hasProdPer') ? percentages : undefined).toEqual(expected);
    // The comparison above leaves the percentages out when the field is hidden, so they are
    // checked separately here.
    if (!expected) expect(percentages).toEqual(['', '']);
  });
});

describe('a looked-up scrip', () => {
  // Returns the fault keys in the order reported, which toEqual compares as well. A true answer
  // means refused and must agree with HasErrors.
  const check = (Rules: ExchangeRulesClass, scrip: Record<string, string>) => {
    const isRefused = new Rules('').ValidateScripDetails(new fn_HashTable<OrderValue>(scrip));
    expect(isRefused).toBe(Global.Validations.HasErrors);
    return Global.Validations.errorList.keys();
  };

  it('has the details of its kind', () => {
    const option = { SelInstrument: 'OPTFUT', SelSymbol: 'GOLD.', SelExpDate: '30AUG2018' };
    // MCX asks an OPTFUT for strike price and option type, NSEL does not. Both report the
    // malformed 'GOLD.' as Symbol1, while a symbol that is absent is reported as Symbol, as in the
    // NSE case.
    expect(check(fn_MCX, option)).toEqual(['StrikePrice', 'OptionType', 'Symbol1']);
    expect(check(fn_NSEL, option)).toEqual(['Symbol1']);
    expect(check(fn_NSE, { SelInstrument: 'FUTIVX' })).toEqual(['Symbol', 'ExpiryDate']);
    // NSE-OTS accepts an index future without an expiry. Coming after three refused scrips, the
    // empty list also shows that faults of an earlier check do not linger.
    expect(check(fn_NSEOTS, { SelInstrument: 'FUTIDX', SelSymbol: 'NIFTY' })).toEqual([]);
  });
});

it('refuses an order that is missing altogether', () => {
  // The cast gets undefined past the type checker; the method has to answer true, meaning refused,
  // instead of throwing.
  expect(new fn_NSE('').ValidateOrder(undefined as never)).toBe(true);
  expect(refusals(new fn_NSE(''), {})).toHaveLength(4);
});
