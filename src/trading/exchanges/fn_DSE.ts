/*
 * Sets up an exchange for equities with one segment. The rule tables go to rulesOfExchange, which
 * returns the base class, and nothing is added in the class body. The same equities constant ties
 * the segment, the field rules, the scrips and the disclosed-share rule together, so a second
 * instrument would have to be entered in all four.
 */
import { C_S_INSTRUMENT_EQUITIES_TEXT, C_V_DSE_CASH, C_V_NORMAL_DECIMALLOCATOR } from '@/core/constants';
import { forInstruments, oneInTen } from './engine/disclosedShares';
import { orderTypeFields, shareFields, validityFields } from './engine/fieldRules';
import { message } from './engine/messages';
import { captionByInstrument } from './engine/Order';
import { preferredBracketProtection } from './engine/protection';
import { rulesOfExchange } from './engine/rulesOfExchange';
import { shareScrips } from './engine/scripFields';

export class fn_DSE extends rulesOfExchange({
  logTag: 'DSE',
  segments: [
    {
      id: C_V_DSE_CASH,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: [C_S_INSTRUMENT_EQUITIES_TEXT],
      status: { normal: 'sDSEEQNormalmkt', afterMarket: 'sDSEEQAMOmkt', text: 'sDSEEQStatus' },
    },
  ],
  fields: {
    instrument: [shareFields([C_S_INSTRUMENT_EQUITIES_TEXT])],
    orderType: orderTypeFields,
    validity: validityFields,
    protection: preferredBracketProtection(''),
  },
  orders: {
    locator: C_V_NORMAL_DECIMALLOCATOR,
    scrips: [shareScrips(C_S_INSTRUMENT_EQUITIES_TEXT)],
    quantity: {
      caption: captionByInstrument,
      isByLot: true,
      needsLot: 'afterQuantity',
      checksZero: true,
      disclosedShare: forInstruments([C_S_INSTRUMENT_EQUITIES_TEXT], oneInTen('DiscQty1')),
      // The text takes no caption, and message is called only when the fault is reported, not
      // while the class is being defined.
      disclosedLotMessage: () => message('ZQML46'),
    },
  },
}) {}
