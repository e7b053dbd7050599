import {
  C_S_INSTRUMENT_AUCBI_TEXT,
  C_S_INSTRUMENT_AUCSO_TEXT,
  C_S_INSTRUMENT_AUCTBI_TEXT,
  C_S_INSTRUMENT_AUCTSI_TEXT,
  C_S_INSTRUMENT_FUTCOM_TEXT,
  C_S_INSTRUMENT_OPTFUT_TEXT,
  C_S_ORDER_STOPLOSS_TEXT,
  C_S_VALUE_EOS,
  C_V_NORMAL_DECIMALLOCATOR,
} from '@/core/constants';
import { isZero } from './amounts';
import type { Check } from './Check';
import type { FieldRules } from './ExchangeTable';
import {
  type FlagChanges,
  futureFields,
  optionFields,
  orderTypeFields,
  plainFields,
  showing,
  validityFields,
} from './fieldRules';
import { message } from './messages';
import { equityScrips, goodsFutureScrips } from './scripFields';

export const auctionInstruments = [
  C_S_INSTRUMENT_AUCBI_TEXT,
  C_S_INSTRUMENT_AUCSO_TEXT,
  C_S_INSTRUMENT_AUCTBI_TEXT,
  C_S_INSTRUMENT_AUCTSI_TEXT,
];

const isAuction = (instrument: string) => auctionInstruments.includes(instrument);

/** Contract fields stay hidden until an instrument shows them. */
export const hiddenContract = (): FlagChanges => showing();

/** An auction leaves the fields alone that an order type or a validity changes elsewhere. */
export const auctionFields = (futures: readonly string[]): Omit<FieldRules, 'protection'> => ({
  instrument: [
    futureFields(futures),
    plainFields(auctionInstruments, { hasDiscQty: false }),
    optionFields([C_S_INSTRUMENT_OPTFUT_TEXT], { hasDiscQty: false }),
    plainFields('others'),
  ],
  orderType: (orderType, instrument) => (isAuction(instrument) ? {} : orderTypeFields(orderType)),
  validity: (validity, instrument) => {
    const { hasDay, ...others } = validityFields(validity);
    return isAuction(instrument) ? { hasDay } : { hasDay, ...others };
  },
});

export const auctionIsKept: Check = function* ({ instrument, orderType, validity, price, isBuy, isSell }) {
  if (!isAuction(instrument)) return;
  if (orderType === C_S_ORDER_STOPLOSS_TEXT) yield ['OrderType', message('ZQML82')];
  if (validity !== C_S_VALUE_EOS) yield ['Validity', message('ZQML83')];
  if (instrument === C_S_INSTRUMENT_AUCBI_TEXT && isBuy) yield ['OrderSideList', message('ZQML84')];
  if (instrument === C_S_INSTRUMENT_AUCSO_TEXT && isSell) yield ['OrderSideList', message('ZQML85')];
  if (isZero(price)) yield ['Price', message('ZQML86')];
};

export const commodityLookUp = equityScrips({ options: [C_S_INSTRUMENT_OPTFUT_TEXT] });

export const commodityOrders = {
  locator: C_V_NORMAL_DECIMALLOCATOR,
  scrips: [goodsFutureScrips(C_S_INSTRUMENT_FUTCOM_TEXT)],
};
