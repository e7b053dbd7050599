/*
 * Sets up an exchange for one kind of commodity future whose orders must disclose their whole
 * quantity. The field flags turn the disclosed quantity off, and the check in the order rules
 * demands that it equal the order quantity. The remaining order rules come from commodityOrders.
 */
import {
  C_S_INSTRUMENT_FUTCOM_TEXT,
  C_S_ORDER_STOPLOSS_TEXT,
  C_S_VALUE_GTD,
  C_V_NORMAL_DECIMALLOCATOR,
} from '@/core/constants';
import type { Check } from './engine/Check';
import { commodityOrders, hiddenContract } from './engine/commodities';
import { futureFields } from './engine/fieldRules';
import { message } from './engine/messages';
import { bracketProtection } from './engine/protection';
import { rulesOfExchange } from './engine/rulesOfExchange';

/**
 * Compares the two values strictly: 10 disclosed out of 10 yields nothing, 5 out of 10 yields one
 * fault on DiscQty. Both captions are taken from the order, so the message uses the names it
 * carries.
 */
const wholeQuantityIsDisclosed: Check = function* (order) {
  const { disclosedQuantity, disclosedCaption: caption, quantity, quantityCaption } = order;
  if (disclosedQuantity.value === quantity.value) return;
  yield ['DiscQty', `${message('ZQML51')}${caption}The ${caption}${message('ZQML54')}${quantityCaption}`];
};

export class fn_NMCE extends rulesOfExchange({
  logTag: 'NMCE',
  segments: [
    {
      // It has no segment id yet.
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: [C_S_INSTRUMENT_FUTCOM_TEXT],
      status: { normal: 'sNMCEFUTNormalmkt', afterMarket: 'sNMCEFUTAMOmkt', text: 'sNMCEFUTStatus' },
    },
  ],
  startingFlags: hiddenContract,
  fields: {
    instrument: [futureFields([C_S_INSTRUMENT_FUTCOM_TEXT], { hasDiscQty: false })],
    // Returns the trigger flag alone and so does not touch hasDiscQty, which the instrument rule
    // turns off.
    orderType: (orderType) => ({ hasTriggerPrice: orderType === C_S_ORDER_STOPLOSS_TEXT }),
    validity: (validity) => ({ hasDay: validity === C_S_VALUE_GTD }),
    protection: bracketProtection,
  },

  orders: {
    ...commodityOrders,
    quantity: { checksZero: true, disclosedShare: wholeQuantityIsDisclosed },
    secondLeg: { ignoresUnderlying: true, takesEmptyModification: true },
  },
}) {}
