/*
 * Describes the BSE exchange, shares and derivatives, as settings for rulesOfExchange, and adds
 * two order checks of its own. Those checks are generators that yield a fault for each broken rule
 * and nothing for a sound order; the settings hook them in after the disclosed quantity and after
 * the second leg. The special pre-open status ties the parts together: the sessions of the cash
 * segment name it, and the second check reads it.
 */
import {
  C_S_INSTRUMENT_EQUITIES_TEXT,
  C_S_INSTRUMENT_FUTCUR_TEXT,
  C_S_INSTRUMENT_FUTIDX_TEXT,
  C_S_INSTRUMENT_FUTINT_TEXT,
  C_S_INSTRUMENT_FUTSTK_TEXT,
  C_S_INSTRUMENT_OPTIDX_TEXT,
  C_S_INSTRUMENT_OPTSTK_TEXT,
  C_S_OFF,
  C_S_ORDER_REGULARLOT_TEXT,
  C_S_ORDER_STOPLOSS_TEXT,
  C_S_VALUE_DAY,
  C_S_VALUE_EOSESS,
  C_S_VALUE_EOTODY,
  C_S_VALUE_IOC,
  C_V_BSE_CASH,
  C_V_BSE_DERIVATIVES,
  C_V_NORMAL_DECIMALLOCATOR,
} from '@/core/constants';
import { Global } from '@/core/Global';
import { isZero } from './engine/amounts';
import type { Check } from './engine/Check';
import { equityGoodTillDateIsSound } from './engine/checks/validity';
import { equityDisclosedShare } from './engine/disclosedShares';
import { equityValidityFields, futureFields, optionFields, shareFields } from './engine/fieldRules';
import { message } from './engine/messages';
import { captionByInstrument } from './engine/Order';
import { marketProtection } from './engine/protection';
import { rulesOfExchange } from './engine/rulesOfExchange';
import { equityScrips } from './engine/scripFields';
import * as session from './engine/sessions';

const derivatives = [
  C_S_INSTRUMENT_FUTIDX_TEXT,
  C_S_INSTRUMENT_FUTSTK_TEXT,
  C_S_INSTRUMENT_OPTIDX_TEXT,
  C_S_INSTRUMENT_OPTSTK_TEXT,
];

/**
 * Shared by futures and options, so both show protection but neither disclosed quantity nor days:
 * FUTSTK ends up with 'expiry protection trigger'.
 */
const contractFlags = { hasProdPer: true, hasDiscQty: false, hasDay: false };

/**
 * Only while the setting equals C_S_OFF is a stop loss order with a zero price refused, with one
 * fault under Price. With another value, a nonzero price or another order type it yields nothing.
 */
const stopLossHasLimit: Check = function* ({ price, orderType }) {
  const isRefused = Global.dConfigMaster.STOPLOSS_ENHANCEMENT_FLAG === C_S_OFF;
  if (!isRefused || !isZero(price) || orderType !== C_S_ORDER_STOPLOSS_TEXT) return;
  yield ['Price', 'SL Market order not allowed for BSE exchange'];
};

const specialPreOpenIsKept: Check = function* (order) {
  // Compared in capitals because the session below spells it 'SPOS Open'. A status not yet set
  // gives undefined, which counts as not open, so the restrictions stay off.
  const isOpen = order.exchange.sBSESPOSStatus?.toUpperCase() === 'SPOS OPEN';
  if (order.segmentId !== C_V_BSE_CASH || !order.isSpecialPreOpenScrip || !isOpen) return;
  // The star passes on the faults one by one; a plain yield would hand over the generator itself
  // as if it were a fault.
  yield* session.sessionFaults(order, [
    session.onlyOrderType(C_S_ORDER_REGULARLOT_TEXT, 'ZQML318'),
    session.onlyLimitOrders('ZQML317'),
    session.onlyValidity([C_S_VALUE_IOC, C_S_VALUE_EOSESS, C_S_VALUE_EOTODY], 'ZQML316'),
    session.onlyWholeQuantity('ZQML312'),
    session.noMarginPlus('ZQML308'),
  ]);
};

/**
 * The three sessions share one status field, so a later one replaces the text of an earlier one.
 * Only 'SPOS Open' activates specialPreOpenIsKept; 'Matching Open' does not.
 */
export class fn_BSE extends rulesOfExchange({
  logTag: 'BSE',
  segments: [
    {
      id: C_V_BSE_CASH,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: [C_S_INSTRUMENT_EQUITIES_TEXT],
      status: { normal: 'sBSECashNormalMkt', afterMarket: 'sBSECashAMOMkt', text: 'sBSEStatus' },
      sessions: [
        { marketType: '10', status: 'sBSESPOSStatus', open: 'SPOS Open', closed: 'SPOS Close' },
        { marketType: '12', status: 'sBSESPOSStatus', open: 'Matching Open', closed: 'Matching Close' },
        // The continuous session begins, and with it ends the special one.
        { marketType: '13', status: 'sBSESPOSStatus', open: 'SPOS Close', closed: 'SPOS Close' },
      ],
    },
    {
      id: C_V_BSE_DERIVATIVES,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: derivatives,
      status: { normal: 'sBSEDervNormalMkt', afterMarket: 'sBSEDervAMOMkt', text: 'sBSEDervStatus' },
    },
  ],
  specialPreOpenStatus: 'sBSESPOSStatus',

  fields: {
    instrument: [
      shareFields([C_S_INSTRUMENT_EQUITIES_TEXT]),
      futureFields(
        [
          C_S_INSTRUMENT_FUTIDX_TEXT,
          C_S_INSTRUMENT_FUTSTK_TEXT,
          C_S_INSTRUMENT_FUTCUR_TEXT,
          C_S_INSTRUMENT_FUTINT_TEXT,
        ],
        contractFlags,
      ),
      optionFields('others', contractFlags),
    ],
    // A stop loss shows trigger price and disclosed quantity even for derivatives. Another order
    // type hides the trigger, and keeps the disclosed quantity only for instruments outside the
    // derivatives list.
    orderType: (orderType, instrument) => {
      const isStopLoss = orderType === C_S_ORDER_STOPLOSS_TEXT;
      return { hasTriggerPrice: isStopLoss, hasDiscQty: isStopLoss || !derivatives.includes(instrument) };
    },
    // hasDiscQty must follow the spread so that it overrides a value from the shared rules. IOC
    // hides it for shares too, which leaves 'series trigger'.
    validity: (validity, instrument) => ({
      ...equityValidityFields(validity),
      hasDiscQty: validity !== C_S_VALUE_IOC && !derivatives.includes(instrument),
    }),
    protection: marketProtection,
  },

  orders: {
    locator: C_V_NORMAL_DECIMALLOCATOR,
    scrips: equityScrips(),
    quantity: {
      caption: captionByInstrument,
      isByLot: true,
      needsLot: 'first',
      disclosedShare: equityDisclosedShare,
      // Wrapped in a function so that the text is looked up when it is needed and not while the
      // module loads.
      disclosedLotMessage: () => message('ZQML46'),
    },
    validity: { takesCallAuctions: true },
    secondLeg: {
      marginPlus: [C_S_VALUE_DAY, C_S_VALUE_EOTODY, C_S_VALUE_EOSESS],
      bracket: [C_S_VALUE_DAY, C_S_VALUE_EOTODY],
      isClosedInPreOpen: true,
    },
    own: {
      beforeProduct: equityGoodTillDateIsSound,
      afterDisclosedQuantity: stopLossHasLimit,
      afterSecondLeg: specialPreOpenIsKept,
    },
  },
}) {}
