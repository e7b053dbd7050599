import * as constants from '@/core/constants';
import type { Field } from '@/core/records';
import { ViewGlobal } from '@/core/ViewGlobal';

/** What a guest types; each form asks for some of it. */
export interface GuestDetails {
  UserId: string;
  name: string;
  email: string;
  mobile: string;
  password: string;
  ConfirmPassword: string;
  pin: string;
  terms: boolean;
}

export const emptyGuestDetails = (): GuestDetails => ({
  UserId: '',
  name: '',
  email: '',
  mobile: '',
  password: '',
  ConfirmPassword: '',
  pin: '',
  terms: false,
});

/** A guest's id is the e-mail address up to its "@". */
export const guestIdOf = (email: string) => email.split('@')[0]!;

/** Where the request comes from; a fact that the device does not give travels empty. */
export function deviceFields(): Field[] {
  return [
    [constants.C_S_GUEST_GEOLONGITUDE, ViewGlobal.UserGeoLocLongitude],
    [constants.C_S_GUEST_GEOLATITUDE, ViewGlobal.UserGeoLocLatitude],
    [constants.C_S_GUEST_UDID, ViewGlobal.DeviceUDID],
    [constants.C_S_GUEST_PLATFORM, ViewGlobal.DevicePlatform],
    [constants.C_S_GUEST_PLATFORMVERSION, ViewGlobal.DevicePlatformVersion],
    [constants.C_S_GUEST_DEVICEMANUFACTURE, ViewGlobal.DeviceManufacturer],
    [constants.C_S_GUEST_MODELNO, ViewGlobal.DeviceModel],
  ];
}
