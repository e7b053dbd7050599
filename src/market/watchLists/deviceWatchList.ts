import { DeviceWatchList, type DeviceScrip } from '../deviceLists/DeviceList';

/** False when the guest's watch list holds the scrip already. */
export const addToDeviceWatchList = (scrip: DeviceScrip): boolean => DeviceWatchList.add(scrip);
