/*
 * Sets up an exchange with a cash and a derivatives segment, whose rules depend on the instrument,
 * the user's settings and the market session. Tables describe segments, auctions and field flags,
 * and rulesOfExchange makes the base class from them. Checks on the good-till date, the product
 * and the special pre-open session are hooked in before the product, after the validity and after
 * the second leg. Settings in Global are read inside functions and a getter, so they are looked up
 * on use and not when the module loads.
 */
import {
  C_S_AMO_TEXT,
  C_S_INSTRUMENT_EQUITIES_TEXT,
  C_S_INSTRUMENT_FUTCUR_TEXT,
  C_S_INSTRUMENT_FUTIDX_TEXT,
  C_S_INSTRUMENT_FUTINT_TEXT,
  C_S_INSTRUMENT_FUTIVX_TEXT,
  C_S_INSTRUMENT_FUTSTK_TEXT,
  C_S_INSTRUMENT_OPTIDX_TEXT,
  C_S_INSTRUMENT_OPTSTK_TEXT,
  C_S_OFF,
  C_S_ORDER_REGULARLOT_TEXT,
  C_S_ORDER_STOPLOSS_TEXT,
  C_S_SERIES_SM,
  C_S_VALUE_DAY,
  C_S_VALUE_IOC,
  C_V_NORMAL_DECIMALLOCATOR,
  C_V_NSE_CASH,
  C_V_NSE_DERIVATIVES,
} from '@/core/constants';
import { Global } from '@/core/Global';
import type { Check } from './engine/Check';
import { equityGoodTillDateIsSound } from './engine/checks/validity';
import { equityDisclosedShare } from './engine/disclosedShares';
import { equityValidityFields, futureFields, optionFields, shareFields } from './engine/fieldRules';
import { openOrClosed } from './engine/marketStatus';
import { filledMessage, message } from './engine/messages';
import { captionByInstrument } from './engine/Order';
import { bracketProtection } from './engine/protection';
import { rulesOfExchange } from './engine/rulesOfExchange';
import { equityScrips } from './engine/scripFields';
import * as session from './engine/sessions';

/**
 * Besides feeding the segment, this list decides in the field rules what counts as a derivative.
 * C_S_INSTRUMENT_FUTIVX_TEXT counts there even when the segment leaves it out.
 */
const derivatives = [
  C_S_INSTRUMENT_FUTIDX_TEXT,
  C_S_INSTRUMENT_FUTSTK_TEXT,
  C_S_INSTRUMENT_OPTIDX_TEXT,
  C_S_INSTRUMENT_OPTSTK_TEXT,
  C_S_INSTRUMENT_FUTIVX_TEXT,
];

/**
 * One value serves both the look-up and the order rules, which keeps the two in step.
 */
const scrips = equityScrips({ futures: [C_S_INSTRUMENT_FUTIVX_TEXT] });

/**
 * Reports every product fault it finds and does not stop at the first. A Margin Plus order in the
 * C_S_SERIES_SM series with market status C_S_AMO_TEXT yields ZQML88 and then ZQML93.
 */
const productIsAllowed: Check = function* ({ series, segmentId, marketStatus, product, isMarginPlus }) {
  const { C_S_PRODUCTTYPE_MP_TEXT, C_S_PRODUCTTYPE_MTF_TEXT, C_S_PRODUCTTYPE_PTST_TEXT } = Global.Constants;
  // Without "as const" the pair would be typed as an array of strings and no longer as a field
  // name with its message.
  const marginPlusFault = (key: string) =>
    ['ProductType', filledMessage(key, C_S_PRODUCTTYPE_MP_TEXT, 'Margin Plus')] as const;
  // The segment is part of the test, so the same series text on a derivative does not count.
  // Upper-casing accepts a series in small letters.
  const isSmallCompany = segmentId === C_V_NSE_CASH && series.toUpperCase() === C_S_SERIES_SM;
  if (isMarginPlus && isSmallCompany) yield marginPlusFault('ZQML88');
  // The rule above holds in any market status; those below hold only for C_S_AMO_TEXT.
  if (marketStatus !== C_S_AMO_TEXT) return;
  if (product === C_S_PRODUCTTYPE_MTF_TEXT) yield ['ProductType', message('ZQML91')];
  if (product === C_S_PRODUCTTYPE_PTST_TEXT) yield ['ProductType', message('ZQML92')];
  if (isMarginPlus) yield marginPlusFault('ZQML93');
};

/**
 * Needs the cash segment, a flagged scrip and an open session all at once. A missing status is
 * undefined after the optional chain and counts as not open.
 */
const specialPreOpenIsKept: Check = function* (order) {
  const isOpen = order.exchange.sNSESPOSStatus?.toUpperCase() === 'OPEN';
  if (order.segmentId !== C_V_NSE_CASH || !order.isSpecialPreOpenScrip || !isOpen) return;
  yield* session.sessionFaults(order, [
    session.onlyOrderType(C_S_ORDER_REGULARLOT_TEXT, 'ZQML315'),
    session.onlyValidity([C_S_VALUE_DAY], 'ZQML314'),
    session.onlyLimitOrders('ZQML313'),
    session.onlyWholeQuantity('ZQML312'),
    session.noMarginPlus('ZQML308'),
  ]);
};

/**
 * The name sNSESPOSStatus links the session of market type 6, the second auction row and
 * specialPreOpenIsKept. Renaming it in one place would cut the others off.
 */
export class fn_NSE extends rulesOfExchange({
  logTag: 'NSE',
  segments: [
    {
      id: C_V_NSE_CASH,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: [C_S_INSTRUMENT_EQUITIES_TEXT],
      status: { normal: 'sNSECashnormalmkt', afterMarket: 'sNSECashAMOmkt', text: 'sNSEStatus' },
      sessions: [
        { marketType: '6', status: 'sNSESPOSStatus', ...openOrClosed },
        { marketType: '12', status: 'sNSEAucStatus', number: 'sNSEAucSessionNo', ...openOrClosed },
      ],
    },
    {
      id: C_V_NSE_DERIVATIVES,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      // A getter works the list out at each read, so it follows the configuration. Spreading or
      // copying this segment object would freeze the list as it stood at that moment.
      get instruments() {
        // Only the exact value C_S_OFF keeps C_S_INSTRUMENT_FUTIVX_TEXT, giving five names. With
        // any other value, or none, the filter leaves four.
        const hasVolatilityIndex = Global.dConfigMaster.VERSION_IS_SP16B_DECODED === C_S_OFF;
        return derivatives.filter((name) => hasVolatilityIndex || name !== C_S_INSTRUMENT_FUTIVX_TEXT);
      },
      status: {
        normal: 'sNSEDervNormalMkt',
        afterMarket: 'sNSEDervAMOMkt',
        extended: 'sNSEDervExtendedMkt',
        text: 'sNSEDervStatus',
      },
    },
  ],
  auctions: [
    { title: 'Call Auction', number: 'sNSEAucSessionNo', status: 'sNSEAucStatus' },
    { title: 'Call Auction 2', number: 'sNSEAucSPOSSessionNo', fixedNumber: '6', status: 'sNSESPOSStatus' },
  ],

  // Two separate flags: hasCOL starts as true for everyone, while hasCOLEnabled follows the user's
  // permission at the time of the call.
  startingFlags: () => ({ hasCOL: true, hasCOLEnabled: Global.User.IsNSEFAOCOLAllowed }),
  fields: {
    instrument: [
      shareFields([C_S_INSTRUMENT_EQUITIES_TEXT], { hasCOL: false }),
      futureFields(
        [
          C_S_INSTRUMENT_FUTIDX_TEXT,
          C_S_INSTRUMENT_FUTIVX_TEXT,
          C_S_INSTRUMENT_FUTSTK_TEXT,
          C_S_INSTRUMENT_FUTCUR_TEXT,
          C_S_INSTRUMENT_FUTINT_TEXT,
        ],
        { hasDiscQty: false, hasDay: false, hasCOL: true },
      ),
      optionFields('others', { hasDiscQty: false, hasDay: false, hasCOL: true }),
    ],
    // The disclosed quantity is refused to derivatives under any order type, and to other
    // instruments for stop-loss orders.
    orderType: (orderType, instrument) => ({
      hasTriggerPrice: orderType === C_S_ORDER_STOPLOSS_TEXT,
      hasDiscQty: orderType !== C_S_ORDER_STOPLOSS_TEXT && !derivatives.includes(instrument),
    }),
    // Takes the order type as well, because it must repeat the tests of the rule above. Without
    // them it would answer true for a derivative or a stop-loss share order whenever the validity
    // is not C_S_VALUE_IOC.
    validity: (validity, instrument, orderType) => {
      // Also decides whether hasCOL is set: spreading false adds no key, so for other instruments
      // this rule adds no hasCOL of its own.
      const isDerivative = derivatives.includes(instrument);
      // Looks at equities only. A stop-loss order in C_S_INSTRUMENT_FUTCUR_TEXT, which is not
      // among the derivatives, leaves hasDiscQty to the validity.
      const isStopLoss = instrument === C_S_INSTRUMENT_EQUITIES_TEXT && orderType === C_S_ORDER_STOPLOSS_TEXT;
      return {
        ...equityValidityFields(validity),
        hasDiscQty: validity !== C_S_VALUE_IOC && !isDerivative && !isStopLoss,
        ...(isDerivative && { hasCOL: validity === C_S_VALUE_DAY }),
      };
    },
    protection: bracketProtection,
  },

  lookUp: scrips,
  orders: {
    locator: C_V_NORMAL_DECIMALLOCATOR,
    scrips,
    quantity: {
      caption: captionByInstrument,
      isByLot: true,
      needsLot: 'first',
      disclosedShare: equityDisclosedShare,
      // The caption goes between two message parts, so the text fits the instrument's own name for
      // quantity.
      disclosedLotMessage: (caption) => message('ZQML57') + caption + message('ZQML58'),
    },
    validity: { takesCallAuctions: true, immediateStopLoss: [C_V_NSE_DERIVATIVES] },
    secondLeg: { isClosedInPreOpen: true },
    own: {
      beforeProduct: equityGoodTillDateIsSound,
      afterValidity: productIsAllowed,
      afterSecondLeg: specialPreOpenIsKept,
    },
  },
}) {}
