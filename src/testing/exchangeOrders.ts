import { fn_HashTable } from '@/core/fn_HashTable';
import { type Dictionary, Global } from '@/core/Global';
import type { ExchangeRules, OrderField, OrderValue } from '@/trading/exchanges/ExchangeRules';
import { startWithFakeServices } from './fakeServices';

export type Entries = Partial<Record<OrderField, OrderValue>>;

/** Which messages have something put into them; every other one reads as its key in brackets. */
const placeholders: Record<string, string> = {
  ...Object.fromEntries(
    [357, 359, 360, 362, 363, 364, 365, 366, 370, 371, 373, 374].map((key) => [key, ' {0}']),
  ),
  358: ' {0} {1}',
  43: ' 1-7',
  76: ' Margin Plus',
  88: ' Margin Plus',
  93: ' Margin Plus',
};

/** A session whose message master answers with the keys themselves. */
export function startWithMessageKeys() {
  const services = startWithFakeServices();
  Global.dConfigMaster = {};
  Global.dMsgMaster = new Proxy<Dictionary>(
    {},
    { get: (_, key) => `[${String(key)}${placeholders[String(key).replace('ZQML', '')] ?? ''}]` },
  );
  return services;
}

/** What is wrong with an order, a line a field, as the client reads it. */
export function refusals(rules: ExchangeRules, entries: Entries): string[] {
  const isRefused = rules.ValidateOrder(new fn_HashTable<OrderValue>(entries));
  const { errorList } = Global.Validations;
  if (isRefused !== errorList.length > 0) throw new Error('The answer and the errors differ');
  return errorList
    .keys()
    .map((field) => `${field}: ${errorList.getItem(field)!.trim().replaceAll('\n', ' + ')}`);
}
