import { C_S_ORDER_STOPLOSS_TEXT, C_S_VALUE_GTD, C_S_VALUE_IOC } from '@/core/constants';
import { Global } from '@/core/Global';
import type { FieldFlag } from '../ExchangeRules';

export type FlagChanges = Partial<Record<FieldFlag, boolean>>;

/** What the order form shows for some instruments, or for all that no other row names. */
export interface InstrumentFields {
  instruments: readonly string[] | 'others';
  flags: FlagChanges;
}

/** The fields that describe a contract: each kind of instrument shows some and hides the others. */
const contractFlags = ['hasSeries', 'hasOptionType', 'hasExpire', 'hasProdPer', 'hasStrikePrice'] as const;

export const showing = (...shown: (typeof contractFlags)[number][]): FlagChanges =>
  Object.fromEntries(contractFlags.map((flag) => [flag, shown.includes(flag)]));

const kind =
  (contract: FlagChanges) =>
  (instruments: InstrumentFields['instruments'], flags: FlagChanges = {}): InstrumentFields => ({
    instruments,
    flags: { ...contract, ...flags },
  });

export const shareFields = kind(showing('hasSeries'));
export const futureFields = kind(showing('hasExpire'));
export const optionFields = kind(showing('hasExpire', 'hasStrikePrice', 'hasOptionType'));
export const plainFields = kind(showing());

/** What most exchanges show for an order type and for a validity, whatever the instrument. */
export const orderTypeFields = (orderType: string): FlagChanges => ({
  hasTriggerPrice: orderType === C_S_ORDER_STOPLOSS_TEXT,
  hasDiscQty: true,
});

export const validityFields = (validity: string): FlagChanges => ({
  hasDay: validity === C_S_VALUE_GTD,
  hasDiscQty: validity !== C_S_VALUE_IOC,
});

/** The same where shares have a good-till-date validity of their own. */
export const equityValidityFields = (validity: string): FlagChanges => ({
  ...validityFields(validity),
  hasDay: [C_S_VALUE_GTD, Global.Constants.C_S_VALUE_EQUITY_GTD].includes(validity),
});
