import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { ownAppStorePage, playStoreWebPage } from './stores';

export interface Contact {
  code: 'RM' | 'BM' | 'CC' | 'TEC';
  label: string;
  number: string;
}

/** The broker's four contacts, in the order in which the server lists their numbers. */
const contactKeys = [
  { code: 'RM', key: 'EMBR_RELATIONSHIP_MANAGER', label: 'Relatioship Manager' },
  { code: 'BM', key: 'EMBR_BRANCH_MANAGER', label: 'Branch Manager' },
  { code: 'CC', key: 'EMBR_CUSTOMER_CARE', label: 'Trading Desk' },
  { code: 'TEC', key: 'EMBR_TECHNICAL_CARE', label: 'Technical Support' },
] as const;

/** Numbers of the client's own contacts come before those that the broker configures for everyone. */
export function contacts(): Contact[] {
  const configured = Global.dConfigMaster;
  const own = Global.arrMemberContactInfo;
  return contactKeys.map(({ code, key, label }, index) => ({
    code,
    label: configured[`${key}_DISPLAY_TEXT`] || label,
    number: (own.length > 0 ? own[index] : configured[key]) ?? '',
  }));
}

/** Where friends find the app: in the stores or, when it runs in a browser, where it is now. */
function whereToFindIt(): string {
  const { ApplicationPackageName } = ViewGlobal;
  if (!ApplicationPackageName) return ` ${location.origin}${location.pathname}`;
  const appStore = ownAppStorePage();
  const ios = appStore ? `Apple App Store : ${appStore}` : '';
  return `Download for free Google App Store : ${playStoreWebPage(ApplicationPackageName)} ${ios}`;
}

export function ShareWithFriends(): void {
  const name = Global.dConfigMaster.KOVA_PRODUCT_NAME ?? Global.AppMsgBoxTitle;
  const text = `${name}. 'A complete market app'.${whereToFindIt()}`;
  void Device.share(`${name} New Trading Application`, text).then((result) => {
    if (result === 'copied') Global.ToastMessage.showToastMessage('Copied. Paste it into a message.');
    // Then the client copies it by hand.
    if (result === 'impossible') Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
  });
}

export function SendFeedBack(): void {
  const { EMBR_FEEDBACK_MAIL = '', KOVA_PRODUCT_NAME } = Global.dConfigMaster;
  const { ApplicationVersion, DeviceManufacturer, DeviceModel, DevicePlatformVersion } = ViewGlobal;
  const platform = Device.platform === 'android' ? 'Android' : 'IOS';
  const guest = ViewGlobal.GuestUserId ? `Guest: ${ViewGlobal.GuestUserId}` : 'Guest';
  const user = Global.User.QCToken ? Global.User.UserId : guest;
  const app = `< ${KOVA_PRODUCT_NAME} > App : ${platform} : ${ApplicationVersion ?? ''}`;
  const device = [DeviceManufacturer, DeviceModel, DevicePlatformVersion]
    .map((fact) => fact ?? '')
    .join(' : ');
  const subject = `Feedback on ${app} Device :${device} - Feedback - User:${user}`;
  Device.openAddress(`mailto:${EMBR_FEEDBACK_MAIL}?subject=${encodeURIComponent(subject)}`);
}
