import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { FormatNumber } from '@/trading/methods/numbers';
import { typedNumber, withWholeDigits } from './typedNumbers';

/** What is typed, in its order, with its limit; the last text says which values are allowed. */
const inputs = [
  { field: 'indexprice', name: 'Index Price', most: 99999.99, digits: 5, range: '0.00 and  99999.99' },
  { field: 'indexrate', name: 'Interest Rate', most: 99.99, digits: 2, range: '0.00 and  99.99' },
  { field: 'divident', name: 'Dividend', most: 99.99, digits: 2, range: '0.00 and 99.99' },
  { field: 'contractdays', name: 'Contract Days', most: 9999, digits: Infinity, range: '0 and 9999' },
] as const;

type Input = (typeof inputs)[number]['field'];

/** The base by which the broker lets interest grow. */
const growth = 2.71;
const daysOfYear = 365;

/** Works out what an index future should cost, from the index and what it costs to hold. */
export class fn_FairValueModel extends ScreenModel {
  /** Percent a year; nothing in any of the four until something has been typed. */
  indexrate: string | undefined;
  indexprice: string | undefined;
  /** In points of the index. */
  divident: string | undefined;
  contractdays: string | undefined;
  FairValue = '';
  /** What is wrong with an input. */
  errors: Partial<Record<Input, string>> = {};

  CalcFairVal(): void {
    if (!this.fn_ValidateFairValue()) return;
    const [price, rate, dividend, days] = inputs.map(({ field }) => typedNumber(this[field]));
    this.FairValue = this.fn_CalculateFairValue(price!, rate!, dividend!, days!);
  }

  Reset(): void {
    for (const { field } of inputs) this[field] = '';
    this.FairValue = '';
    this.errors = {};
  }

  /** Says what is wrong with each input that can't be used. */
  fn_ValidateFairValue(): boolean {
    this.errors = {};
    for (const { field, digits } of inputs) {
      const text = this[field];
      if (text !== undefined) this[field] = withWholeDigits(text, digits);
    }
    for (const { field, name, most, range } of inputs) {
      const value = typedNumber(this[field]);
      if (this[field] === undefined) this.errors[field] = `Please enter ${name}`;
      else if (value < 0 || value > most) this.errors[field] = `Please enter ${name} between ${range}`;
      else if (Number.isNaN(value)) this.errors[field] = `Please Enter Valid ${name}`;
    }
    return Object.keys(this.errors).length === 0;
  }

  fn_CalculateFairValue(price: number, rate: number, dividend: number, days: number): string {
    const factor = growth ** ((rate / 100) * (days / daysOfYear));
    return FormatNumber(price * factor - dividend, 4);
  }
}

logFailures(fn_FairValueModel, 'tr_calc_FairValue', {
  fn_ValidateFairValue: { name: 'ValidateFairValue', returns: false },
  fn_CalculateFairValue: { name: 'CalculateFairValue', returns: '' },
});
