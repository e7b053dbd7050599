import { background } from './background';
import { backKey } from './backKey';
import { camera } from './camera';
import { dialogs } from './dialogs';
import { orientation, splash, statusBar, textZoom } from './display';
import { on } from './events';
import { exitApp } from './exitApp';
import { facts, geolocation } from './facts';
import { fingerprint } from './fingerprint';
import { keepAwake } from './keepAwake';
import { keyboard } from './keyboard';
import { launcher } from './launcher';
import { network } from './network';
import { openAddress, openBrowser } from './openBrowser';
import { openPageOverApp } from './pageOverApp';
import { isPhone, platform } from './platform';
import { push } from './push';
import { share } from './share';
import { smsReader } from './smsReader';
import { statusLine } from './statusLine';
import { toast } from './toast';

/** The one door to the phone. Each member works, or says that it can't, in a plain browser too. */
export const Device = {
  platform,
  isPhone,
  on,
  backKey,
  background,
  camera,
  dialogs,
  exitApp,
  facts,
  fingerprint,
  geolocation,
  keepAwake,
  keyboard,
  launcher,
  network,
  openAddress,
  openBrowser,
  openPageOverApp,
  orientation,
  push,
  share,
  smsReader,
  splash,
  statusBar,
  statusLine,
  textZoom,
  toast,
};
