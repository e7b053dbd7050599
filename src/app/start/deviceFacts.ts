import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';

/** What the phone tells about itself and the installed app; a fact that it keeps to itself stays `null`. */
export async function LoadAppDetailsBeforeNWAvailable(): Promise<void> {
  await Promise.allSettled([GetApplicationInfo(), GetDeviceInfo()]);
}

async function GetApplicationInfo(): Promise<void> {
  const { name, version, id } = await Device.facts.app();
  ViewGlobal.ApplicationName = name;
  ViewGlobal.ApplicationVersion = version;
  ViewGlobal.ApplicationPackageName = id;
}

async function GetDeviceInfo(): Promise<void> {
  const { operatingSystem, osVersion, manufacturer, model, identifier } = await Device.facts.device();
  ViewGlobal.DevicePlatform = operatingSystem === 'ios' ? 'iOS' : 'Android';
  ViewGlobal.DevicePlatformVersion = osVersion;
  ViewGlobal.DeviceManufacturer = manufacturer;
  ViewGlobal.DeviceModel = model;
  ViewGlobal.DeviceUDID = identifier;
}

/** Asks for the position; one that can't be had is kept apart, as an empty text, from one never asked for. */
export async function GetGeoLocation(): Promise<void> {
  const position = await Device.geolocation.position().catch(() => undefined);
  ViewGlobal.UserGeoLocLatitude = String(position?.latitude ?? '');
  ViewGlobal.UserGeoLocLongitude = String(position?.longitude ?? '');
}
