/*
 * Sets up an exchange with four segments: currency derivatives, equities, equity derivatives and a
 * spot segment that has neither locator nor status. Tables of segments, fields and order rules go
 * to rulesOfExchange, whose result is the base class. Two checks are made here and plugged into
 * the order rules: a disclosed-share rule chosen by instrument, and a generator that guards the
 * pre-open sessions after the second leg. Both give back faults, so an order that keeps the rules
 * produces none from them.
 */
import {
  C_S_INSTRUMENT_CUR_TEXT,
  C_S_INSTRUMENT_EQUITIES_TEXT,
  C_S_INSTRUMENT_FUTCUR_TEXT,
  C_S_INSTRUMENT_FUTIDX_TEXT,
  C_S_INSTRUMENT_FUTINT_TEXT,
  C_S_INSTRUMENT_FUTIRF_TEXT,
  C_S_INSTRUMENT_FUTSTK_TEXT,
  C_S_INSTRUMENT_OPTCUR_TEXT,
  C_S_INSTRUMENT_OPTIDX_TEXT,
  C_S_INSTRUMENT_OPTSTK_TEXT,
  C_S_VALUE_DAY,
  C_S_VALUE_EOS,
  C_V_CURRENCY_DECIMALLOCATOR,
  C_V_MAPPED_MSX_CASH,
  C_V_MAPPED_MSX_DERIVATIVES,
  C_V_MAPPED_MSX_FAO,
  C_V_MSX_CASH,
  C_V_MSX_DERIVATIVES,
  C_V_MSX_FAO,
  C_V_MSX_SPOT,
  C_V_NORMAL_DECIMALLOCATOR,
} from '@/core/constants';
import { Global } from '@/core/Global';
import type { Check } from './engine/Check';
import { forInstruments, oneIn, percentage } from './engine/disclosedShares';
import {
  futureFields,
  optionFields,
  orderTypeFields,
  plainFields,
  shareFields,
  validityFields,
} from './engine/fieldRules';
import { cappedProtection, preferredBracketProtection } from './engine/protection';
import { rulesOfExchange } from './engine/rulesOfExchange';
import { goodsFutureScrips, goodsOptionScrips, shareScrips } from './engine/scripFields';
import * as session from './engine/sessions';

/**
 * Used for the derivatives segment, the field rules, the scrips and, through currencies, the
 * disclosed-share rule. A name added here reaches all four.
 */
const currencyFutures = [C_S_INSTRUMENT_FUTCUR_TEXT, C_S_INSTRUMENT_FUTINT_TEXT, C_S_INSTRUMENT_FUTIRF_TEXT];
/**
 * Wider than the derivatives segment: the last entry belongs to C_V_MSX_SPOT but shares the
 * disclosed-share rule of the others.
 */
const currencies = [...currencyFutures, C_S_INSTRUMENT_OPTCUR_TEXT, C_S_INSTRUMENT_CUR_TEXT];
const equityFutures = [C_S_INSTRUMENT_FUTIDX_TEXT, C_S_INSTRUMENT_FUTSTK_TEXT];
const equityOptions = [C_S_INSTRUMENT_OPTIDX_TEXT, C_S_INSTRUMENT_OPTSTK_TEXT];

/**
 * A function is passed instead of the number, because a plain value would be fixed while the
 * module loads, whatever Global.User held at that moment.
 */
const disclosedShareOfContracts = percentage(() => Global.User.MCXSXFAODQPerc);

/**
 * Nested choice by instrument: equities use the user's equity percentage, currencies use oneIn(4),
 * and the innermost function is the fallback. That fallback tests the segment, not the instrument,
 * and returns an empty list of faults outside C_V_MSX_FAO.
 */
const disclosedShare = forInstruments(
  [C_S_INSTRUMENT_EQUITIES_TEXT],
  percentage(() => Global.User.MCXSXEQDQPerc),
  forInstruments(currencies, oneIn(4, 'ZQML53'), (order, rules) =>
    order.segmentId === C_V_MSX_FAO ? disclosedShareOfContracts(order, rules) : [],
  ),
);

/**
 * Applies to the cash segment only, and needs both a matching session status and a scrip flagged
 * for that session. Upper-casing lets the text 'SPOS Open' from the sessions table match 'SPOS
 * OPEN', while 'SPOS Close' matches neither branch. A missing status gives undefined, so it yields
 * nothing.
 */
const preOpenSessionsAreKept: Check = function* (order) {
  if (order.segmentId !== C_V_MSX_CASH) return;
  const status = order.exchange.sMCXSXEQSPOSStatus?.toUpperCase();
  if (status === 'PRE OPEN' && order.isPreOpenScrip) {
    yield* session.sessionFaults(order, [
      session.noStopLoss('ZQML307'),
      session.onlyWholeQuantity('ZQML311'),
      session.noMarginPlus('ZQML308'),
      session.onlyValidity([C_S_VALUE_DAY, C_S_VALUE_EOS], 'ZQML309'),
    ]);
  }
  // Adds onlyLimitOrders to the four checks of the branch above and reuses their message keys. One
  // status cannot equal both texts, so at most one branch runs for an order.
  if (status === 'SPOS OPEN' && order.isSpecialPreOpenScrip) {
    yield* session.sessionFaults(order, [
      session.noStopLoss('ZQML307'),
      session.noMarginPlus('ZQML308'),
      session.onlyWholeQuantity('ZQML311'),
      session.onlyValidity([C_S_VALUE_DAY, C_S_VALUE_EOS], 'ZQML309'),
      session.onlyLimitOrders('ZQML310'),
    ]);
  }
};

/** The exchange "MSE", which was "MCXSX" once. */
export class fn_MCXSX extends rulesOfExchange({
  logTag: 'MCXSX',
  segments: [
    {
      id: C_V_MSX_DERIVATIVES,
      locator: C_V_CURRENCY_DECIMALLOCATOR,
      instruments: [...currencyFutures, C_S_INSTRUMENT_OPTCUR_TEXT],
      status: { normal: 'sMSXNormalMkt', afterMarket: 'sMSXAMOMkt', text: 'sMSXStatus' },
    },
    {
      id: C_V_MSX_CASH,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: [C_S_INSTRUMENT_EQUITIES_TEXT],
      status: { normal: 'sMCXSXEQNormalmkt', afterMarket: 'sMCXSXEQAMOmkt', text: 'sMCXSXEQStatus' },
      // That a record comes is what counts here, not its flag.
      sessions: [
        { marketType: '10', status: 'sMCXSXEQSPOSStatus', open: 'SPOS Open', closed: 'SPOS Open' },
        { marketType: '13', status: 'sMCXSXEQSPOSStatus', open: 'SPOS Close', closed: 'SPOS Close' },
      ],
    },
    {
      id: C_V_MSX_FAO,
      locator: C_V_CURRENCY_DECIMALLOCATOR,
      instruments: [...equityFutures, ...equityOptions],
      status: { normal: 'sMCXSXFAONormalmkt', afterMarket: 'sMCXSXFAOAMOmkt', text: 'sMCXSXFAOStatus' },
    },
    { id: C_V_MSX_SPOT, instruments: [C_S_INSTRUMENT_CUR_TEXT] },
  ],
  specialPreOpenStatus: 'sMCXSXEQSPOSStatus',

  fields: {
    instrument: [
      shareFields([C_S_INSTRUMENT_EQUITIES_TEXT]),
      futureFields([...equityFutures, ...currencyFutures]),
      plainFields([C_S_INSTRUMENT_CUR_TEXT]),
      optionFields('others'),
    ],
    orderType: orderTypeFields,
    validity: validityFields,
    protection: cappedProtection(
      [C_V_MAPPED_MSX_CASH, C_V_MAPPED_MSX_FAO, C_V_MAPPED_MSX_DERIVATIVES],
      preferredBracketProtection(0),
    ),
  },

  orders: {
    locator: C_V_CURRENCY_DECIMALLOCATOR,
    scrips: [
      shareScrips(C_S_INSTRUMENT_EQUITIES_TEXT),
      goodsFutureScrips(...currencyFutures),
      goodsOptionScrips(C_S_INSTRUMENT_OPTCUR_TEXT),
    ],
    quantity: { checksZero: true, disclosedShare },
    price: {
      decimalsKey: 'ZQML60',
      triggerDecimalsKey: 'ZQML67',
      // True for the currency derivatives alone; cash and C_V_MSX_FAO orders get false, although
      // C_V_MSX_FAO shares the currency locator.
      isTickInRupees: (segmentId) => segmentId === C_V_MSX_DERIVATIVES,
    },
    validity: { takesCallAuctions: true },
    cappedSegments: [C_V_MAPPED_MSX_CASH, C_V_MAPPED_MSX_FAO],
    own: { afterSecondLeg: preOpenSessionsAreKept },
  },
}) {}
