import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';

/** A scrip of the watch list that a guest keeps on the device. */
export interface DeviceScrip {
  MktSegId: number | string;
  Token: number | string;
  CMOTCode?: string;
  ScripDet?: fn_ScripKey;
}

const storageKey = () => `${Global.User.UserId}_DeviceWatchList`;

/** What is stored and no list counts as an empty one. */
export function readDeviceWatchList(): DeviceScrip[] {
  const stored = ViewGlobal.LocalStorage.getObject<unknown>(storageKey());
  return Array.isArray(stored) ? (stored as DeviceScrip[]) : [];
}

export function writeDeviceWatchList(scrips: readonly DeviceScrip[]): void {
  ViewGlobal.LocalStorage.setObject(storageKey(), scrips);
}

export function isSameScrip(one: DeviceScrip, other: DeviceScrip): boolean {
  return String(one.MktSegId) === String(other.MktSegId) && String(one.Token) === String(other.Token);
}

/** False when the list holds the scrip already. */
export function addToDeviceWatchList(scrip: DeviceScrip): boolean {
  const scrips = readDeviceWatchList();
  if (scrips.some((stored) => isSameScrip(stored, scrip))) return false;
  writeDeviceWatchList([...scrips, scrip]);
  return true;
}
