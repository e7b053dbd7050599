/*
 * Readies the device, hooks its events up to the app and then hands over to the loading of data.
 * The device work is started without waiting for its answers, while the network check and the
 * loading are awaited in turn, so nothing is loaded before the device counts as online.
 */
import { colourOf } from '@/core/colourOf';
import { Global } from '@/core/Global';
import { logFailure } from '@/core/logFailures';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { checkNetworkConnection } from './checkNetworkConnection';
import { LoadAppDetailsBeforeNWAvailable } from './deviceFacts';
import { OnBackButton } from './OnBackButton';
import { calculateDimensions } from './rootValues';
import { LoadDataAfterNWAvailable } from './LoadDataAfterNWAvailable';

const appBackPriority = 101;

export async function OnPlatformReady(): Promise<void> {
  Device.textZoom.ignorePhoneSetting();
  // Not awaited, so the start goes on before the answer is in; the function catches its own
  // failure.
  void fn_CheckFingerprintAvailable();
  Device.backKey.listen();
  Device.backKey.register(OnBackButton, appBackPriority);
  await fn_LoadApp();
}

/** Prepares the device and, once it is online, loads what the first screen needs. */
async function fn_LoadApp(): Promise<void> {
  prepareDevice();
  announceDeviceEvents();
  window.addEventListener('resize', calculateDimensions);
  // The resize event comes only with a change, so the first sizes have to be worked out here.
  calculateDimensions();
  Global.pubsub.publish('REGKEYSAVE', 'A');
  await checkNetworkConnection();
  await LoadDataAfterNWAvailable();
}

function prepareDevice(): void {
  if (!Device.isPhone) return;
  const android = Device.platform === 'android';
  if (android) Device.background.enable();
  Device.splash.show();
  Device.orientation.lockPortrait();
  Device.keepAwake.on();
  Device.statusBar.overlay(android);
  Device.statusBar.colour(colourOf('--ground'));
  Device.keyboard.accessoryBar(!android);
  // Name, version and package name arrive later, so code that runs soon after must cope without
  // them.
  void LoadAppDetailsBeforeNWAvailable();
}

function announceDeviceEvents(): void {
  Device.on('pause', () => Global.pubsub.publish('APPSUSPEND'));
  Device.on('resume', () => {
    Global.pubsub.publish('APPRESUME');
    Global.pubsub.publish('APPRESUME_SOCKETCHECK');
  });
  Device.on('keyboardShown', () => (ViewGlobal.RootScope.IsKeyboardVisible = true));
  Device.on('keyboardHidden', () => (ViewGlobal.RootScope.IsKeyboardVisible = false));
}

async function fn_CheckFingerprintAvailable(): Promise<void> {
  try {
    await Device.fingerprint.check();
    Global.IsFingerprintAvalable = true;
  } catch (error) {
    Global.IsFingerprintAvalable = false;
    // In a browser a failed check only sets the flag and isn't logged.
    if (Device.isPhone) logFailure(error, 'fn_CheckFingerprintAvailable', 'app');
  }
}
