import { Device } from '@/platform/Device';

/** Opens an address that came from outside; only a web page's, and in the device's own browser. */
export function openWebPage(address: string): boolean {
  const isWebPage = /^https?:\/\//i.test(address);
  if (isWebPage) Device.openBrowser(address, 'system');
  return isWebPage;
}
