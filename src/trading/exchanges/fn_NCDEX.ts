/*
 * Sets up a commodity exchange with a derivatives and a spot segment, in which one instrument, the
 * spot contract, is treated apart from the futures and options beside it. That distinction runs
 * through the field flags, the product check and the disclosed quantity flag, and rests on one
 * small predicate. Shared commodity rules supply the look-up and the base of the order rules, and
 * the local checks are added on top.
 */
import {
  C_S_INSTRUMENT_FUTCOM_TEXT,
  C_S_INSTRUMENT_FUTIDX_TEXT,
  C_S_INSTRUMENT_FUTSPT_TEXT,
  C_S_INSTRUMENT_NCDEXCOMDTY_TEXT,
  C_S_INSTRUMENT_NCDEXSPOT_TEXT,
  C_S_INSTRUMENT_OPTFUT_TEXT,
  C_S_ORDER_REGULARLOT_TEXT,
  C_S_VALUE_IOC,
  C_V_NCDEX_DERIVATIVES,
  C_V_NCDEX_SPOT,
  C_V_NORMAL_DECIMALLOCATOR,
} from '@/core/constants';
import type { Check } from './engine/Check';
import { isOffLot } from './engine/checks/quantity';
import { commodityLookUp, commodityOrders, hiddenContract } from './engine/commodities';
import { oneIn } from './engine/disclosedShares';
import {
  futureFields,
  optionFields,
  orderTypeFields,
  plainFields,
  validityFields,
} from './engine/fieldRules';
import { hidden, isAtMarket, isBracket, isMissing, offering, type ProtectionRule } from './engine/protection';
import { rulesOfExchange } from './engine/rulesOfExchange';

const futures = [C_S_INSTRUMENT_FUTCOM_TEXT, C_S_INSTRUMENT_FUTIDX_TEXT];
/**
 * Matches a single instrument, which is listed in the derivatives segment. The instruments of
 * C_V_NCDEX_SPOT do not count as spot contracts here.
 */
const isSpotContract = (instrument: string) => instrument === C_S_INSTRUMENT_NCDEXCOMDTY_TEXT;

const chosenFields = { hasOrderType: true, hasValidity: true, hasDiscQty: true };
/**
 * Goes to the 'others' entry, so instruments that are neither futures nor
 * C_S_INSTRUMENT_OPTFUT_TEXT get no choice of order type, validity or disclosed quantity.
 */
const fixedFields = { hasOrderType: false, hasValidity: false, hasDiscQty: false };

/** For a bracket order with either leg at market. */
const protection: ProtectionRule = (request) => {
  // A missing price counts as at market, and one such leg out of the two is enough.
  const isLegAtMarket = [request.price, request.stopLossPrice].some(
    (price) => isMissing(price) || isAtMarket(price),
  );
  // With both legs priced, or for an order that is not a bracket, the protection field stays
  // hidden.
  return isBracket(request) && isLegAtMarket ? offering(0) : hidden;
};

const productFitsInstrument: Check = function* ({ instrument, isMarginPlus }) {
  if (isMarginPlus && isSpotContract(instrument)) {
    yield ['ProductType1', 'Margin Plus not allowed for this combination'];
  }
};

/**
 * The two tests are independent: faults from oneIn(10) come first, then the lot test runs whatever
 * they were, so one quantity can be reported twice.
 */
const disclosedShare: Check = function* (order, rules) {
  yield* oneIn(10, 'ZQML52')(order, rules);
  if (!isOffLot(order.disclosedQuantity, order)) return;
  yield [
    'DiscQty',
    `The entered disc quantity is not in multiple of Market Lot which is${order.marketLot.text}`,
  ];
};

/**
 * In orders, quantity and own follow the commodityOrders spread, so they replace entries of the
 * same name whole; nothing inside them is merged.
 */
export class fn_NCDEX extends rulesOfExchange({
  logTag: 'NCDEX',
  segments: [
    {
      id: C_V_NCDEX_DERIVATIVES,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: [...futures, C_S_INSTRUMENT_NCDEXCOMDTY_TEXT, C_S_INSTRUMENT_OPTFUT_TEXT],
      status: { normal: 'sNCDEXDervNormalMkt', afterMarket: 'sNCDEXDervAMOMkt', text: 'sNCDEXStatus' },
    },
    {
      id: C_V_NCDEX_SPOT,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: [C_S_INSTRUMENT_FUTSPT_TEXT, C_S_INSTRUMENT_NCDEXSPOT_TEXT],
    },
  ],
  startingFlags: hiddenContract,
  fields: {
    instrument: [
      futureFields(futures, chosenFields),
      optionFields([C_S_INSTRUMENT_OPTFUT_TEXT], chosenFields),
      plainFields('others', fixedFields),
    ],
    // Written after the spread, so this hasDiscQty wins. It is false in just one case: a
    // regular-lot order on the spot contract.
    orderType: (orderType, instrument) => ({
      ...orderTypeFields(orderType),
      hasDiscQty: orderType !== C_S_ORDER_REGULARLOT_TEXT || !isSpotContract(instrument),
    }),
    // Stricter than the order type rule: a spot contract gets false whatever the validity, and
    // other instruments get false for C_S_VALUE_IOC.
    validity: (validity, instrument) => ({
      ...validityFields(validity),
      hasDiscQty: validity !== C_S_VALUE_IOC && !isSpotContract(instrument),
    }),
    protection,
  },

  lookUp: commodityLookUp,
  orders: {
    ...commodityOrders,
    quantity: { isByLot: true, disclosedShare },
    own: { afterProduct: productFitsInstrument },
  },
}) {}
