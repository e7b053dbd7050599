import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import type { CDPSession, Page } from '@playwright/test';

/** Tells how one cost compares with another. All aims are such ratios, since machines differ and so does their load. */
export function tell(what: string, ratio: number, most: number): void {
  const text = `${what}: ${ratio.toFixed(2)} times, ${most} at most`;
  console.log(text);
  if (!(ratio <= most)) process.send?.(text);
}

/** Milliseconds that each piece of work takes in its best round. They take turns, so that all meet the same load. */
export function costsOf<Name extends string>(works: Record<Name, () => void>): Record<Name, number> {
  const names = Object.keys(works) as Name[];
  const best = Object.fromEntries(names.map((name) => [name, Infinity])) as Record<Name, number>;
  for (let round = 0; round < 50; round++) {
    for (const name of names) {
      const start = performance.now();
      works[name]();
      best[name] = Math.min(best[name], performance.now() - start);
    }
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

/** Makes a page as slow as on a plain phone, and tells how its main thread spends its time. */
export async function slowDown(page: Page): Promise<CDPSession> {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  return devTools;
}

/** Milliseconds of processor time that the page's main thread has taken so far. */
export async function timeSpent(devTools: CDPSession): Promise<number> {
  const { metrics } = await devTools.send('Performance.getMetrics');
  return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
}
