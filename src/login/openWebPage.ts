import { Device } from '@/platform/Device';

/** Opens an address that came from outside, if it is a web page's. */
export function openWebPage(address: string, how: 'system' | 'over the app' = 'system'): boolean {
  const isWebPage = /^https?:\/\//i.test(address);
  if (isWebPage) Device.openBrowser(address, how);
  return isWebPage;
}
