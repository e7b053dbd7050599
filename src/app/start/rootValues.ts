import * as screens from '@/core/constants/screens';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';

/** Screens that need the whole height, or stand before a session: no shortcut footer below them. */
const withoutFooter: string[] = [
  screens.C_S_STATE_NAME_OE,
  screens.C_S_STATE_NAME_QT,
  screens.C_S_STATE_NAME_SOE,
  screens.C_S_STATE_NAME_SV,
  screens.C_S_STATE_NAME_DP,
  screens.C_S_STATE_NAME_MOE,
  screens.C_S_STATE_NAME_LOGIN,
  screens.C_S_STATE_NAME_FP,
  screens.C_S_STATE_NAME_CA,
  screens.C_S_STATE_NAME_GL,
  screens.C_S_STATE_NAME_MPIN_LOGIN,
  screens.C_S_STATE_NAME_MPIN_REGISTARTION,
  screens.C_S_STATE_NAME_MPIN_RESET,
];

export function OnStateChangeSuccess(entered: string, left: string): void {
  Object.assign(ViewGlobal.RootScope, {
    prevState: left,
    currState: entered,
    isShortcutFooterVisible: !withoutFooter.includes(entered),
  });
}

/** Phone or tablet, by the window at the start; turning the device does not change it. */
export function classifyDevice(width = window.innerWidth, height = window.innerHeight): void {
  const phone = Math.min(width, height) <= 720 && Math.max(width, height) <= 1300;
  Global.applicationType = phone ? Global.MOBILE : Global.TABLET;
  Global.DeviceType = phone ? 'MOBILE' : 'TABLET';
}

/** The share of the window's height, in percent, that a screen's own content gets: up to each height. */
const contentShares: [below: number, elsewhere: number, ios: number][] = [
  [500, 60, 85],
  [501, 60, 80],
  [600, 68, 80],
  [700, 68, 78],
  [800, 70, 75],
  [1000, 70, 70],
  [Infinity, 90, 90],
];

export function calculateDimensions(): void {
  const { innerWidth, innerHeight } = window;
  const [, elsewhere, ios] = contentShares.find(([below]) => innerHeight < below)!;
  const share = Device.platform === 'ios' ? ios : elsewhere;
  Object.assign(ViewGlobal.RootScope, {
    dev_width: `${innerWidth}px`,
    dev_height_actual: `${innerHeight}px`,
    dev_height: `${Math.floor((innerHeight * share) / 100)}px`,
  });
}
