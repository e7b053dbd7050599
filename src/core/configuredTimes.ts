import { Global } from './Global';

const usual = 5000;
/** Timers take a longer time for none at all, and then never rest. */
const longest = 2 ** 31 - 1;

/** Milliseconds from the configuration; `otherwise` when it names no time. */
export function configuredMilliseconds(key: string, otherwise = usual): number {
  const value = Number.parseFloat(Global.dConfigMaster[key] ?? '');
  return value > 0 ? Math.min(value, longest) : otherwise;
}
