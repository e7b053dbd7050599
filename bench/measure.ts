import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';

/** Nanoseconds that one record takes, in the best of many rounds over all items. */
export function costOf<Item>(items: readonly Item[], work: (item: Item) => unknown, records: number): number {
  let best = Infinity;
  for (let round = 0; round < 100; round++) {
    const start = process.hrtime.bigint();
    for (const item of items) work(item);
    best = Math.min(best, Number(process.hrtime.bigint() - start) / records);
  }
  return best;
}

setFlagsFromString('--expose_gc');
const collectGarbage = runInNewContext('gc') as () => void;

/** What is in use once nothing superfluous is left, in megabytes. */
export function heapInUse(): number {
  collectGarbage();
  return process.memoryUsage().heapUsed / 1024 ** 2;
}
