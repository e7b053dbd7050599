import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import { loadEncryption } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { openLink } from './openLink';
import { openStorePage } from './stores';

/** What a user brings stands encoded in an address; the broker configures its own values ready for it. */
const encoded = (value: string | undefined) => encodeURIComponent(value ?? '');

async function encryptedToken(): Promise<string> {
  const { QCToken } = Global.User;
  return encoded(QCToken && (await loadEncryption()).EncryptQCToken(QCToken));
}

function open(address: string): void {
  openLink(address, Device.platform === 'ios' ? 'system' : 'over the app');
}

/** For an entry of the menu whose page the broker has not configured. */
function tellMissing(title: string): void {
  const text = `Unable to open ${title}.Please contact the Administator.`;
  Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
}

/** The broker's chat bot. Its configured address ends with the separator that the parameters need. */
export async function OpenBOT(title: string): Promise<void> {
  const { HARN_BOT_URL, HARN_BOT_API_KEY } = Global.dConfigMaster;
  const { UserId, GroupId, SITemplateId } = Global.User;
  if (!HARN_BOT_URL) return tellMissing(title);
  const parameters = [
    `userid=${encoded(UserId)}`,
    `groupid=${encoded(GroupId)}`,
    `template=${encoded(SITemplateId)}`,
    `token=${await encryptedToken()}`,
    'encryption=true',
    `botapikey=${HARN_BOT_API_KEY ?? ''}`,
  ];
  open(HARN_BOT_URL + parameters.join('&'));
}

/** The page of value-added services. */
export async function OpenHarnVas(LinkTitle: string): Promise<void> {
  const { VAS_API_URL, VAS_TOKEN, VAS_ORGID } = Global.dConfigMaster;
  const { GroupId, SITemplateId, email } = Global.User;
  if (VAS_TOKEN === undefined || VAS_ORGID === undefined || !VAS_API_URL) return tellMissing(LinkTitle);
  const parameters = [
    `token=${VAS_TOKEN}`,
    `orgid=${VAS_ORGID}`,
    `email=${encoded(ViewGlobal.RootScope.IsLoggedIn ? email : Global.guestemail)}`,
    `groupid=${encoded(GroupId)}`,
    `templateid=${encoded(SITemplateId)}`,
    `encryptedtoken=${await encryptedToken()}`,
  ];
  open(`${VAS_API_URL}?${parameters.join('&')}`);
}

export const openKovaLiteBackoffice = logged(
  (title: string) => {
    const address = Global.dConfigMaster.KOVALITE_BO_URL;
    if (address) openLink(address, 'system');
    else tellMissing(title);
  },
  'openKovaLiteBackoffice',
  'ctrl_Menu',
);

/** Opens the broker's other app, or its page in the store where it is not installed. */
export async function openOtherApp(title: string): Promise<void> {
  const android = Global.dConfigMaster.KOVA_OTHERAPP_AndroidComID;
  const ios = Global.dConfigMaster.KOVA_OTHERAPP_IOSComID;
  const installed = Device.platform === 'ios' ? ios : android;
  if (!installed) return tellMissing(title);
  if (!(await Device.launcher.launch(installed))) openStorePage({ android, ios });
}
