/*
 * Offers up to three links to back-office pages and opens them with the client's identity in the
 * address. When the screen is loaded, the configuration decides which links appear and the shared
 * part of the address is built; openLink then adds what differs from link to link.
 */
import {
  C_S_MENU_MYACCOUNT_BACKOFFICE,
  C_S_MENU_MYACCOUNT_BACKOFFICE2,
  C_S_MENU_MYACCOUNT_BACKOFFICE3,
  C_S_ON,
} from '@/core/constants';
import { EncryptPwd } from '@/core/encryption';
import { Global } from '@/core/Global';
import { TitledScreen } from '@/core/TitledScreen';
import { Device } from '@/platform/Device';
import { openLink } from '../shell/openLink';

/**
 * The order matters: link number 1 takes the first id, 2 the second and 3 the third.
 */
const menuIds = [
  C_S_MENU_MYACCOUNT_BACKOFFICE,
  C_S_MENU_MYACCOUNT_BACKOFFICE2,
  C_S_MENU_MYACCOUNT_BACKOFFICE3,
];

/** Ways into the broker's back-office pages, for a client who is logged in here already. */
export class SSOCtrl extends TitledScreen {
  protected readonly menuId = '1017';
  protected readonly ownTitle = 'SSO';
  links: { number: number; title: string }[] = [];
  Message = '';
  private commonPart = '';

  loaded(): void {
    const configured = Global.dConfigMaster;
    const allowed = [1, 2, 3].map((number) => configured[`UVNO_SSO${number}_ALLOWED`]);
    // A setting of '3' allows the link on both kinds of device, '2' on tablets and '1' on the
    // others.
    const thisDevice = Global.applicationType === Global.TABLET ? '2' : '1';
    this.links = [1, 2, 3]
      .filter((number) => ['3', thisDevice].includes(allowed[number - 1] ?? ''))
      .map((number) => ({ number, title: configured[`UVNO_SSO${number}_TITLE`] ?? '' }));
    // An unset value hides its link as well, but does not count as '0' for this message.
    if (allowed.every((value) => value === '0')) this.Message = 'SSO Link not Allowed.';
    // Holds the user's data as they are at this moment; a tap does not read them again.
    this.commonPart = addressOfPages();
  }

  openLink(number: number): void {
    const address = `${this.commonPart}&Product=KOVA&MenuId=${menuIds[number - 1]}`;
    const inFrame = Global.dConfigMaster.IFRAME_MODE_FOR_SSOLINKS === C_S_ON;
    const outside = Device.platform === 'ios' ? 'system' : 'over the app';
    openLink(address, inFrame ? 'frame' : outside, this.title);
  }
}

/** The pages read their parameters without decoding them, so the encrypted texts stand as they are. */
function addressOfPages(): string {
  const { UserId, GroupId, UserCode, QCToken, GroupCode, ManagerIP } = Global.User;
  const identity = {
    UserID: UserId,
    GroupId,
    UserCode,
    QCToken,
    DealerCode: UserCode,
    GroupCode,
    ManagerId: ManagerIP,
  };
  // Only the identity values are encrypted. The text ends in a complete parameter, so openLink can
  // go on with '&'.
  const parameters = [
    ...Object.entries(identity).map(([name, value]) => `${name}=${EncryptPwd(value)}`),
    'BrowserURL=BackOfficeforZentra.aspx',
    'Encrypt=1',
    'Link=',
  ];
  return `${Global.dConfigMaster.UVNO_ZENTRA_URL ?? ''}/ZentraAlliedProducts.aspx?${parameters.join('&')}`;
}
