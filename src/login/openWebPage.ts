import { Device } from '@/platform/Device';
import { isWebPage } from '@/platform/openBrowser';

/** Opens an address that came from outside, if it is a web page's. */
export function openWebPage(address: string, how: 'system' | 'over the app' = 'system'): boolean {
  Device.openBrowser(address, how);
  return isWebPage(address);
}
