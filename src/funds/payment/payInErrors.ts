/*
 * Finds the first reason why a payment can't be made, as a field and a text for it. The checks are
 * rows of a table whose order decides which message wins, so a missing product is told before a
 * wrong amount. Rows for the end of a hold and for the amount join the table only where the bank's
 * rule and the form call for them. Nothing is changed on the form; the caller stores the result.
 */
import { today } from '@/core/days';
import { Global } from '@/core/Global';
import { amountOf } from '@/core/numbers';
import { isAccount, isBank, isProduct } from './banksAndAccounts';
import type { fn_ToBrokerAccountViewModel } from './fn_ToBrokerAccountViewModel';

export const errorTitle = 'To Broker Account Error!';

export type PayInField =
  'product' | 'bank' | 'gateway' | 'account' | 'upiGateway' | 'upiId' | 'endsOn' | 'amount';

/** Where something is missing or wrong, in the order in which the form is filled, and what to do about it. */
export type FormError<Field> = { field: Field; text: string };

type Check = [fails: boolean, field: PayInField, text: string];

/**
 * The limit itself is refused, as the check uses >=: 9999999.98 passes and 9999999.99 doesn't.
 */
const tooMuch = 9999999.99;

/**
 * A function, so that the setting is read at each check and not once at import. A missing,
 * unreadable or zero setting gives 50.
 */
const leastByUPI = () => amountOf(Global.dConfigMaster.ATOM_MINIMUM_AMOUNT) || 50;
const leastByUPIText = () => Global.dMsgMaster.PG43 || 'The minimum amount can be transferred is Rs.50';

/** The first thing that keeps a payment from being made. */
export function payInError(form: fn_ToBrokerAccountViewModel): FormError<PayInField> | undefined {
  const { BankingOption: option, rule } = form;
  const isByUPI = option === 'UP';
  const isByCard = option === 'DC';
  const customer = form.BankAccSelected?.sAccountNoCustId.split('#^#')[1];
  // The whole table is worked out before the first failure is looked for. Conditions further down
  // must therefore bear choices that are still missing, hence the optional chaining.
  const checks: Check[] = [
    [!isProduct(form.PGProductSel), 'product', 'Please select the Product'],
    [!isByCard && !isBank(form.PGBankSelected), 'bank', 'Please select the Bank Name'],
    [isByCard && !isCarrier(form.GatewaySelected?.sBankName), 'gateway', 'Please select the Gateway'],
    [
      form.needsAccount && !form.hasFailed && form.BankAccList.length === 0,
      'account',
      'Bank account does not exist for selected bank',
    ],
    [
      form.needsAccount && !isAccount(form.BankAccSelected),
      'account',
      isByUPI ? 'Please select the Bank Account number' : 'Please select the Bank Account No',
    ],
    [isByUPI && form.PGUPIGateway.length === 0, 'upiGateway', 'UPI Gateway not allowed for this product'],
    [isByUPI && !form.SelectedUPIGateway, 'upiGateway', 'Please select the UPI Gateway'],
    [isByUPI && form.UPIID.trim() === '', 'upiId', 'Please Enter UPI ID'],
    [form.key.bankId === '', isByCard ? 'gateway' : 'bank', 'This bank can not be paid from now'],
    [
      rule.brokerCode === 'needed' && !form.BankBrokerCode,
      'bank',
      'Broker Code is mandatory for Bank of Maharashtra transactions',
    ],
    [
      !!rule.customerNeeded && form.needsAccount && !customer,
      'account',
      'Customer Id for the selected Bank Account is blank',
    ],
    ...(rule.ends && form.holds && form.mode === 'HOLD' ? endChecks(form) : []),
    ...(form.hasAmount ? amountChecks(form) : []),
  ];
  // When no check fails, the empty array leaves field undefined, and that is what the caller gets
  // back.
  const [, field, text] = checks.find(([fails]) => fails) ?? [];
  return field && { field, text: text! };
}

/**
 * The list's first row is a prompt with this name, so it counts as nothing chosen.
 */
const isCarrier = (name: string | undefined) => name !== undefined && name !== 'Select Gateway';

/**
 * Days are compared as text, which works because they are written year first. Today and the last
 * allowed day both pass.
 */
function endChecks({ ExpiryDate, ExpiryEndDate, ExpiryDateText }: fn_ToBrokerAccountViewModel): Check[] {
  return [
    [!ExpiryDate, 'endsOn', 'Please enter Hold Expiry Date'],
    [ExpiryDate < today(), 'endsOn', 'Hold Expiry Date cannot be less than current date'],
    [
      ExpiryDate > ExpiryEndDate,
      'endsOn',
      `Hold Expiry Date should be within ${ExpiryDateText} days from current date`,
    ],
  ];
}

function amountChecks(form: fn_ToBrokerAccountViewModel): Check[] {
  // Text that is no number becomes NaN. The check below is written as !(amount > 0) because NaN <=
  // 0 would be false and let it through.
  const amount = Number(form.AmountEntered);
  const isByUPI = form.BankingOption === 'UP';
  // With a UPI minimum of 50, an amount of 49.99 fails and 50 passes.
  return [
    [!(amount > 0), 'amount', 'Please enter valid Amount'],
    [isByUPI && amount < leastByUPI(), 'amount', leastByUPIText()],
    [amount >= tooMuch, 'amount', 'Please enter Amount between 0 to 9999999.99'],
    [
      !!form.rule.hasMinimum && amount < amountOf(form.setting('leastAmount')),
      'amount',
      form.setting('leastAmountText'),
    ],
  ];
}
