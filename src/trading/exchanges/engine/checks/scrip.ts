/*
 * Checks that an order names what it trades: symbol, contract fields, series, option type and
 * product. The symbol checks need nothing but a symbol, so they also work on less than a whole
 * order. Empty texts pass the checks of endings.
 */
import type { Check, Fault } from '../Check';
import { message } from '../messages';
import { contractFaults } from '../scripFields';
import { isNumber } from '../amounts';

interface Named {
  symbol: string;
}

export function* symbolIsGiven({ symbol }: Named): Iterable<Fault> {
  if (symbol === '') yield ['Symbol', message('ZQML26')];
}

export const contractFits: Check = function* (order, { scrips }) {
  yield* contractFaults(order, scrips);
  // Protection must be a number only for instruments that one of the exchange's scrip rows lists.
  const hasRules = scrips.some(({ instruments }) => instruments.includes(order.instrument));
  if (hasRules && !isNumber(order.protection)) yield ['ProtPerc', message('ZQML31')];
};

/** Only the last character is tested. */
function* endFaults(field: string, text: string, allowed: RegExp, key: string): Iterable<Fault> {
  if (text !== '' && !allowed.test(text)) yield [field, message(key)];
}

export const symbolEndsWell = ({ symbol }: Named): Iterable<Fault> =>
  endFaults('Symbol1', symbol, /[A-Za-z0-9\-&*]$/, 'ZQML39');

export const textsEndWell: Check = function* (order, { validity, takesBidsOnly }) {
  yield* symbolEndsWell(order);
  yield* endFaults('Series1', order.series, /[A-Za-z0-9]$/, 'ZQML40');
  if (takesBidsOnly) return;
  yield* endFaults('OptionType1', order.optionType, /[A-Za-z]$/, 'ZQML42');
  // Days counted from a date, or allowed until expiry, may well end in 8, 9 or 0, as 28 does, so
  // the test of the last digit is only for typed days of a week's limit.
  if (typeof order.days === 'number' || validity?.days === 'untilExpiry') return;
  yield* endFaults('Days1', order.days, /[1-7]$/, 'ZQML43');
};

export const productIsGiven: Check = function* ({ product }, { missingProduct = 'Product not allowed.' }) {
  if (product === '') yield ['ProductType1', missingProduct];
};
