import type { App, Directive, ObjectDirective } from 'vue';
import { atMost, digitsAndPoints, digitsOnly, plainNumber, upperCase } from './entryRules';
import { entryFilter, fieldOf } from './entryFilter';

interface NumberOptions {
  /** 2 when it is left out. While it is given without a value, there is no limit yet. */
  noofdecimal?: number | string;
  allowNegative?: boolean;
}

interface DigitLimits {
  maxLength?: number;
  maxDecimalPoints?: number;
}

const digits = () =>
  entryFilter(
    () => digitsOnly,
    () => ({ inputmode: 'numeric' }),
  );

const limitTo = entryFilter((length: number) => atMost(Number(length)));
const numbersAndDot = entryFilter(
  () => digitsAndPoints,
  () => ({ inputmode: 'decimal' }),
);
const validHrs = digits();
const noSpecialChar = digits();
const validNum = digits();
const uppercased = entryFilter(
  () => upperCase,
  () => ({ autocapitalize: 'characters' }),
);

const validNumber = entryFilter(
  (options: NumberOptions | undefined) =>
    plainNumber({ decimals: decimalsOf(options), allowNegative: options?.allowNegative }),
  // The decimal keypad of some phones has no minus.
  (options) => (options?.allowNegative ? {} : { inputmode: 'decimal' }),
);

function decimalsOf(options: NumberOptions = {}): number | undefined {
  if (!('noofdecimal' in options)) return 2;
  const decimals = Number.parseInt(String(options.noofdecimal), 10);
  return Number.isNaN(decimals) ? undefined : decimals;
}

const ngOnlyNumber = entryFilter(
  ({ maxLength, maxDecimalPoints }: DigitLimits) =>
    plainNumber({ integerDigits: maxLength, decimals: maxDecimalPoints }),
  ({ maxDecimalPoints }) => ({ inputmode: maxDecimalPoints === 0 ? 'numeric' : 'decimal', min: '0' }),
);

/** In a row of short fields, each in a container of its own, a full field hands the focus to the next. */
const moveNextTextField: ObjectDirective<HTMLElement> = {
  mounted(element) {
    const field = fieldOf(element);
    field?.addEventListener('input', () => {
      if (field.value.length !== field.maxLength) return;
      field.parentElement?.nextElementSibling?.querySelector('input')?.focus();
    });
  },
};

/** What templates may put on a field, or on a control that holds one: `<TextField v-limit-to="12" />`. */
const directives = {
  limitTo,
  numbersAndDot,
  validHrs,
  noSpecialChar,
  validNum,
  validNumber,
  uppercased,
  ngOnlyNumber,
  moveNextTextField,
};

export function installDirectives(app: App): void {
  for (const [name, directive] of Object.entries(directives)) {
    app.directive(name, directive as Directive);
  }
}

type Registered = { [Name in keyof typeof directives as `v${Capitalize<Name>}`]: (typeof directives)[Name] };

declare module 'vue' {
  export interface GlobalDirectives extends Registered {}
}
