import { App } from '@capacitor/app';
import { Keyboard } from '@capacitor/keyboard';
import { isPhone } from './platform';

type DeviceEvent = 'ready' | 'pause' | 'resume' | 'keyboardShown' | 'keyboardHidden';

const sources: Record<DeviceEvent, (call: () => void) => void> = {
  // The shell of a phone has its bridge in place before any script of the page runs.
  ready: (call) => void Promise.resolve().then(call),
  pause: (call) => void App.addListener('pause', call),
  resume: (call) => void App.addListener('resume', call),
  keyboardShown: (call) =>
    isPhone ? void Keyboard.addListener('keyboardDidShow', call) : whenCovered(true, call),
  keyboardHidden: (call) =>
    isPhone ? void Keyboard.addListener('keyboardDidHide', call) : whenCovered(false, call),
};

/** Calls `call` at every such event, for the rest of the run. */
export function on(event: DeviceEvent, call: () => void): void {
  sources[event](call);
}

/** A soft keyboard in a browser shows only in that it covers a good part of the page. */
function whenCovered(becomes: boolean, call: () => void): void {
  let covered = false;
  visualViewport?.addEventListener('resize', () => {
    const before = covered;
    // Who zooms in sees less of the page as well, and no keyboard.
    const { height, scale } = visualViewport!;
    covered = document.documentElement.clientHeight - height * scale > 150;
    if (covered !== before && covered === becomes) call();
  });
}
