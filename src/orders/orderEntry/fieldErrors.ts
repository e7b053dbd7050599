import { toRaw } from 'vue';
import { fn_HashTable } from '@/core/fn_HashTable';
import { fn_Validations } from '@/core/fn_Validations';
import { Global } from '@/core/Global';
import { numberOf } from '@/core/numbers';
import type { OrderValue } from '@/trading/exchanges/ExchangeRules';
import { fullNumber } from './entries';
import { hasSecondLeg, isBracket, isMarginPlus, type OrderForm } from './form';
import { fillDetails } from './orderDetails';
import { faultOfSource, isTillDateAtMarket, noMarketTillDate } from './ownChecks';
import { enterProtection, lacksProtection } from './protection';

/** Fields of the form that show what is wrong with them. */
export type CheckedField =
  | 'Symbol'
  | 'Quantity'
  | 'DiscQty'
  | 'Price'
  | 'TriggerPrice'
  | 'SLPrice'
  | 'SLTriggerPrice'
  | 'ProfitOrderPrice'
  | 'SLJumpPrice'
  | 'LTPJumpPrice'
  | 'Validity'
  | 'Days'
  | 'ProtPerc';

export type FieldErrors = Partial<Record<CheckedField, string>>;

/** The rules number the further faults of a field, and know the second leg's prices by the main ones' names. */
function fieldOf(form: OrderForm, name: string, text: string): string {
  const field = name.replace(/\d+$/, '');
  if (field === 'GTD') return form.hasDay ? 'Days' : 'Validity';
  // An auction takes one validity only.
  if (field === 'OrderType') return 'Validity';
  if (field === 'Price' && (isMarginPlus(form) || text.includes('SL Price'))) return 'SLPrice';
  // The price of a bracket order that trades already can't change: what is wrong stands where something can.
  if (field === 'Price' && !form.hasPrice && isBracket(form)) {
    return form.hasMPTriggerPrice ? 'SLTriggerPrice' : 'ProfitOrderPrice';
  }
  return field === 'TriggerPrice' && form.isMPVisible ? 'SLTriggerPrice' : field;
}

/** Nothing trades in such figures, and the last digits of longer ones would be lost on the way. */
const highestEntry = 999_999_999;

const rangedFields: CheckedField[] = ['SLPrice', 'SLTriggerPrice', 'ProfitOrderPrice'];
const noRangesYet = 'It is not known yet which prices are allowed';

/** What the exchange would say of the order as it stands, field by field, before the client sends anything. */
export function fieldErrors(form: OrderForm): FieldErrors {
  const errors: Record<string, string> = {};
  for (const [name, text] of faults(form)) {
    const field = fieldOf(form, name, text);
    errors[field] ??= text.trim().split('\n')[0]!;
  }
  // The ranges of a second leg follow from the live price.
  if (hasSecondLeg(form) && !form.MPSuccessFailure && !form.refusal) {
    for (const field of rangedFields) if (errors[field]) errors[field] = noRangesYet;
  }
  const fault = faultOfSource(form);
  if (fault) errors[fault[0]] ??= fault[1];
  if (form.IsAtMarket && isTillDateAtMarket(form)) errors.Validity ??= noMarketTillDate;
  if (!form.SelToken) errors.Symbol = noContractYet(form);
  const needsPrice = form.hasPrice && !form.IsAtMarket;
  if (needsPrice && numberOf(form.SelPrice) === 0) errors.Price ??= 'Enter a price';
  if (numberOf(form.SelQty) > highestEntry) errors.Quantity = 'Enter a smaller quantity';
  if (numberOf(form.SelPrice) > highestEntry) errors.Price = 'Enter a lower price';
  if (form.hasProdPer && !(fullNumber(form.SelProdPer) < 100)) errors.ProtPerc ??= 'Enter less than 100 %';
  if (lacksProtection(form)) errors.ProtPerc ??= enterProtection;
  return errors;
}

export const noContractYet = ({ choice }: OrderForm): string =>
  choice?.state === 'loading' ? 'Wait until the contract is loaded' : 'Pick what you want to trade';

/** The rules gather errors in the app's one collector, which may hold others that are still to be shown. */
function faults(form: OrderForm): [name: string, text: string][] {
  // The session may end while the form is on show.
  const manager = Global.ExchManager;
  if (!manager?.GetCurrentExchange(form.SelExchange)) return [];
  const shared = toRaw(Global);
  const kept = shared.Validations;
  try {
    shared.Validations = new fn_Validations();
    const details = new fn_HashTable<OrderValue>();
    fillDetails(details, form);
    manager.ValidateOrder(form.SelExchange, details);
    return Object.entries(shared.Validations.errorList.items);
  } finally {
    shared.Validations = kept;
  }
}
