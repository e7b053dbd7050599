import { dialogs } from './dialogs';
import { exitApp } from './exitApp';
import { network } from './network';
import { openAddress, openBrowser } from './openBrowser';
import { isPhone, platform } from './platform';
import { smsReader } from './smsReader';
import { toast } from './toast';

/** The one door to the phone. Each member works, or says that it can't, in a plain browser too. */
export const Device = {
  platform,
  isPhone,
  dialogs,
  exitApp,
  network,
  openAddress,
  openBrowser,
  smsReader,
  toast,
};
