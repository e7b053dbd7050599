import {
  C_S_GUEST_DEVICEMANUFACTURE,
  C_S_GUEST_APPVERSIONNO,
  C_S_GUEST_GEOLATITUDE,
  C_S_GUEST_GEOLONGITUDE,
  C_S_GUEST_MODELNO,
  C_S_GUEST_PLATFORM,
  C_S_GUEST_PLATFORMVERSION,
  C_S_GUEST_UDID,
  C_V_TAG_EXPIRYDATE,
  C_V_TAG_GROUPCODE,
  C_V_TAG_SERIES,
  C_V_TAG_SYMBOL,
  C_V_TAG_USERCODE,
  C_V_TAG_USERPRODUCT,
} from '@/core/constants';
import type { fn_User } from '@/core/fn_User';
import { Global } from '@/core/Global';
import type { Field } from '@/core/records';
import { request, type WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';

/** Nobody known, a guest, or a client. */
type UserKind = 'A' | 'G' | 'R';

declare module '@/core/TopicBus' {
  interface Topics {
    /** Another user has the device: the server is to know whom its notifications reach. */
    REGKEYSAVE: UserKind;
  }
}

const deviceKinds = { android: 1, ios: 2, web: 0 };

/** A fact about the device as requests carry it; a "/" in it would end the request. */
function factText(fact: string | null): string {
  return String(fact).replaceAll('/', '-');
}

/** Tells the server whom notifications to this device reach and, for a client, where the login came from. */
export function SaveUserUDIDKey(kind: UserKind): void {
  const registrationId = ViewGlobal.UserPushNotificationRegId;
  const client = kind === 'R' ? Global.User : undefined;
  if (registrationId && registrationId !== 'null') {
    void send('SetMobileRegKeyForApp', kind, [
      [C_V_TAG_USERCODE, client?.UserId ?? (kind === 'G' ? ViewGlobal.GuestUserId : '')],
      [C_V_TAG_GROUPCODE, client?.GroupId],
      [C_V_TAG_USERPRODUCT, kind],
      [C_V_TAG_SYMBOL, factText(ViewGlobal.DeviceUDID)],
      [C_V_TAG_SERIES, registrationId],
      [C_V_TAG_EXPIRYDATE, deviceKinds[Device.platform]],
    ]);
  }
  if (client) void send('SetRegisteredUserLoginInfo', kind, loginInformation(client));
}

function loginInformation({ UserId, GroupId }: fn_User): Field[] {
  return [
    [C_V_TAG_USERCODE, UserId],
    [C_V_TAG_GROUPCODE, GroupId],
    [C_S_GUEST_GEOLONGITUDE, factText(ViewGlobal.UserGeoLocLongitude)],
    [C_S_GUEST_GEOLATITUDE, factText(ViewGlobal.UserGeoLocLatitude)],
    [C_S_GUEST_UDID, factText(ViewGlobal.DeviceUDID)],
    [C_S_GUEST_PLATFORM, factText(ViewGlobal.DevicePlatform)],
    [C_S_GUEST_PLATFORMVERSION, factText(ViewGlobal.DevicePlatformVersion)],
    [C_S_GUEST_DEVICEMANUFACTURE, factText(ViewGlobal.DeviceManufacturer)],
    [C_S_GUEST_MODELNO, factText(ViewGlobal.DeviceModel)],
    [C_S_GUEST_APPVERSIONNO, factText(ViewGlobal.ApplicationVersion)],
  ];
}

async function send(method: string, kind: UserKind, fields: Field[]): Promise<void> {
  const answer = await request('main', method, fields, { withoutToken: kind !== 'R' });
  if (answer?.reply) fn_Completed(answer.reply);
}

/** The server answers with the e-mail address and the mobile number that it knows the user by. */
function fn_Completed({ ResponseStatus, ResponseString = '' }: WebServiceResponse): void {
  const [email, mobile] = ResponseString.split('|');
  if (!ResponseStatus || mobile === undefined) return;
  Global.guestemail = email;
  Global.guestmobile = mobile;
}
