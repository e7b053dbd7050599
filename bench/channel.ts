import { fn_QCSocketParser } from '@/channel/codecs/fn_QCSocketParser';
import { fn_User } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { costOf, heapInUse } from './measure';

Global.User = new fn_User();

/** A touchline reply as the server sends it; `change` moves its prices and quantities. */
function touchline(token: number, change: number): string {
  const price = 10_000 + ((token * 7919 + change * 35) % 900_000);
  const time = `2026-03-12 1015${String((token + change) % 60).padStart(2, '0')}`;
  return [
    `63=JX3.0|64=209|65=318|66=10:15:30|1=1|7=${token}|74=${time}|399=100|8=${price}|54=1.25`,
    `9=${1 + (change % 500)}|73=${time}|2=${200 + change}|3=${price - 5}|5=${150 + change}|6=${price + 5}`,
    `79=${token * 1033 + change}|76=${price - 130}|80=${price - 20}|393=1.30|75=${price - 100}`,
    `77=${price + 200}|78=${price - 300}|88=0|81=${token * 977}|82=${token * 877}|93=${price + 9000}`,
    `94=${price - 9000}|380=${price / 200}-${price / 50}`,
  ].join('|');
}

const tokens = (count: number) => Array.from({ length: count }, (_, index) => 1000 + index);
const codec = new fn_QCSocketParser();
const read = (message: string) => codec.ProcessMultiTouchLineResponse(message)!;

const few = tokens(100).map((token) => touchline(token, 0));
const costWithFew = costOf(few, read);

const all = tokens(2000).map((token) => touchline(token, 0));
const costWithMany = costOf(all, read);
const costOfJSON = costOf(
  all.map((message) => JSON.stringify(read(message))),
  (text) => JSON.parse(text),
);

const passes = 500;
let heapAfterFirst = 0;
for (let pass = 0; pass < passes; pass++) {
  for (const token of tokens(2000)) read(touchline(token, pass));
  if (pass === 0) heapAfterFirst = heapInUse();
}

console.log(`Touchlines read, against JSON.parse: ${(costOfJSON / costWithMany).toFixed(2)} times as many`);
console.log(`Cost with 2,000 scrips, against 100: ${(costWithMany / costWithFew).toFixed(2)}`);
console.log(`Heap after a million, against the first pass: ${(heapInUse() / heapAfterFirst).toFixed(2)}`);
