import { isSameScrip, type ScripId } from '@/channel/ScripMap';
import { expiryDate } from '@/core/dates';
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { segmentOf } from '@/core/segmentTable';
import { ViewGlobal } from '@/core/ViewGlobal';

/** A scrip as the lists of the device keep it; its terms are asked for whenever the list is shown. */
interface DeviceScrip extends ScripId {
  /** The market-data vendor's company code. */
  CMOTCode?: string;
  /** Of a contract, as far as it is known. */
  ExpiryDate?: string;
  ScripDet?: fn_ScripKey;
}

/** What the lists learn of their scrips. */
export type Learnt = Pick<DeviceScrip, 'CMOTCode' | 'ExpiryDate'>;

/** When a contract expires, after which another one may get its token. The date that comes with shares means nothing. */
export function expiryOf({ ScripDet, ExpiryDate }: fn_Scrip): string | undefined {
  const expiry = ExpiryDate.toUpperCase();
  const isContract = segmentOf(Number(ScripDet.MktSegId))?.kind === 'derivatives';
  return isContract && expiryDate(expiry) ? expiry : undefined;
}

/** A scrip for a list that it is added to. */
export function entryFor(scrip: fn_Scrip): DeviceScrip {
  const { MktSegId, Token } = scrip.ScripDet;
  return { MktSegId, Token, ExpiryDate: expiryOf(scrip) };
}

/** A list of scrips that this device keeps. */
export class DeviceList<Entry extends Learnt = DeviceScrip> {
  constructor(
    private storageKey: () => string,
    readonly idOf: (entry: Entry) => ScripId,
  ) {}

  /** What is stored and no list counts as an empty one. */
  read(): Entry[] {
    const stored = ViewGlobal.LocalStorage.getObject<unknown>(this.storageKey());
    return Array.isArray(stored) ? (stored as (Entry | null)[]).filter((entry) => entry !== null) : [];
  }

  write(entries: readonly Entry[]): void {
    ViewGlobal.LocalStorage.setObject(this.storageKey(), entries);
  }

  has(scrip: ScripId): boolean {
    return this.read().some((entry) => isSameScrip(this.idOf(entry), scrip));
  }

  /** False when the list holds the scrip already. */
  add(entry: Entry): boolean {
    if (this.has(this.idOf(entry))) return false;
    this.write([...this.read(), entry]);
    return true;
  }

  remove(scrip: ScripId): void {
    this.write(this.read().filter((entry) => !isSameScrip(this.idOf(entry), scrip)));
  }
}

const itself = (entry: DeviceScrip) => entry;

/** The watch list of guests. They have no user id, so all guests of a device share it. */
export const DeviceWatchList = new DeviceList(() => `${Global.User.UserId}_DeviceWatchList`, itself);

export const DeviceFavScripList = new DeviceList(() => `${Global.User.UserId}_DeviceFavScripList`, itself);

/** The scrips whose quotes were opened from the search, the newest last; one list for all users. */
export const LastVisitedList = new DeviceList<fn_Scrip>(
  () => 'LastVisited',
  (scrip) => scrip.ScripDet,
);
