import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { openOwnStorePage } from './stores';

const aboveEverything = 401;

/** Whether one dotted version comes before another; a missing or unreadable one comes before nothing. */
export function isOlderVersion(installed: string, announced: string): boolean {
  if (!installed || !announced) return false;
  const [mine = [], newest = []] = [installed, announced].map((version) => version.split('.').map(Number));
  for (let part = 0; part < Math.max(mine.length, newest.length); part++) {
    const difference = (mine[part] ?? 0) - (newest[part] ?? 0);
    if (difference !== 0) return difference < 0;
  }
  return false;
}

/** Offers the newer version that the broker announces for this kind of phone. */
export function VersionNoCheck(): void {
  const { EMBR_ANDROID_APPVERSION, EMBR_IOS_APPVERSION, EMBR_APPVERSION_FORCEMODE } = Global.dConfigMaster;
  const announced = { android: EMBR_ANDROID_APPVERSION, ios: EMBR_IOS_APPVERSION, web: '' }[Device.platform];
  if (!isOlderVersion(ViewGlobal.ApplicationVersion ?? '', announced ?? '')) return;
  VersionUpdatePopUp(EMBR_APPVERSION_FORCEMODE === '1');
}

/** What the notice of a newer version can do. */
export interface VersionNotice {
  /** The broker insists on the update. */
  UpdateForceMode: boolean;
  VersionUpdateNow(): void;
  VersionUpdateLater(): void;
}

function VersionUpdatePopUp(UpdateForceMode: boolean): void {
  const allowBackKey = Device.backKey.register(() => undefined, aboveEverything);
  const scope: VersionNotice = {
    UpdateForceMode,
    VersionUpdateNow: openOwnStorePage,
    VersionUpdateLater: () => popup.close(),
  };
  const popup = ViewGlobal.Popup.show({ title: 'Version Update', template: 'VersionUpdate', scope });
  void popup.then(allowBackKey);
}
