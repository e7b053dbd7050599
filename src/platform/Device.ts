import { dialogs } from './dialogs';
import { exitApp } from './exitApp';
import { network } from './network';
import { isPhone, platform } from './platform';
import { toast } from './toast';

/** The one door to the phone. Each member works, or says that it can't, in a plain browser too. */
export const Device = {
  platform,
  isPhone,
  dialogs,
  exitApp,
  network,
  toast,
};
