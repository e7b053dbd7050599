import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';

const appStorePage = (id: string) => `itms-apps://apps.apple.com/in/app/${id}`;
const playStorePage = (id: string) => `market://details?id=${id}&utm_source=android`;

export const playStoreWebPage = (id: string) =>
  `https://play.google.com/store/apps/details?id=${id}&utm_source=android`;

/** This app's own page in the App Store; nothing while the broker has configured none. */
export function ownAppStorePage(): string | undefined {
  const id = Global.dConfigMaster.KOVA_IOS_APP_SHARELINK;
  return id ? appStorePage(id) : undefined;
}

/** Opens an app's page in the store of this phone; in a browser, the one that it can show. */
export function openStorePage({ android, ios }: { android?: string | null; ios?: string }): void {
  if (Device.platform === 'android' && android) Device.openAddress(playStorePage(android));
  if (Device.platform === 'ios' && ios) Device.openAddress(appStorePage(ios));
  if (Device.platform === 'web' && android) Device.openBrowser(playStoreWebPage(android), 'system');
}

/** Opens this app's own page in the store. */
export function openOwnStorePage(): void {
  openStorePage({
    android: ViewGlobal.ApplicationPackageName,
    ios: Global.dConfigMaster.KOVA_IOS_APP_SHARELINK,
  });
}
