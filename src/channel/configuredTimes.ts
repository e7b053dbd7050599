import { Global } from '@/core/Global';

const usual = 5000;

/** Milliseconds from the configuration; a timer must never run without a delay, so 5 s when none are given. */
export function configuredMilliseconds(key: string): number {
  const value = Number(Global.dConfigMaster[key]);
  return value > 0 && Number.isFinite(value) ? value : usual;
}
