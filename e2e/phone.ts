/*
 * Plays the native side of Capacitor inside the page. A script that runs before the app's own puts
 * the bridge objects on window; plugin calls then arrive there, are recorded and get an answer
 * from a table, while listeners are kept by event name. The test reaches the same state through
 * the functions that playPhone returns. A reload runs the script again, so records, listeners and
 * later answers start afresh.
 */
import type { Page } from '@playwright/test';

type Answers = Record<string, unknown>;

/** What the phone answers where a test says nothing else; any other call gets an empty answer. */
const usualAnswers: Answers = {
  'App.getInfo': { name: 'Quillon', id: 'app.quillon', version: '1.0.5', build: '5' },
  'Device.getInfo': { operatingSystem: 'android', osVersion: '14', manufacturer: 'Acme', model: 'One/2' },
  'Device.getId': { identifier: 'device-1' },
  'Dialog.confirm': { value: true },
  'Geolocation.getCurrentPosition': { coords: { latitude: 19.07, longitude: 72.87 } },
  'Network.getStatus': { connected: true },
  'PushNotifications.requestPermissions': { receive: 'granted' },
};

/**
 * The names are split at spaces, so the space at the end of the first line keeps Network and
 * PushNotifications apart.
 */
const plugins =
  'App AppLauncher BackgroundMode Browser Camera Device Dialog FCM Fingerprint Geolocation Keyboard Network ' +
  'PushNotifications ScreenOrientation Share SplashScreen StatusBar TextZoom Toast';

/**
 * One list serves all plugins. A method that the app newly calls has to be added here, or the
 * plugin's header does not declare it.
 */
const methods =
  'alert canOpenUrl canShare confirm enable exitApp getCurrentPosition getId getInfo getStatus hide ' +
  'isAvailable lock open openUrl register requestPermissions set setAccessoryBarVisible setBackgroundColor ' +
  'setOverlaysWebView share show subscribeTo unsubscribeFrom';

interface Shell {
  answers: Answers;
  calls: { method: string; options?: Record<string, unknown> }[];
  listeners: Record<string, ((event: unknown) => void)[]>;
}

declare global {
  interface Window {
    phoneShell: Shell;
  }
}

/** Lets the app find itself inside an Android phone, whose shell the test plays. Call it before the page opens. */
export async function playPhone(page: Page, answers: Answers = {}) {
  // A test's answer replaces the usual one for that method as a whole; the fields are not merged.
  const given = { answers: { ...usualAnswers, ...answers }, plugins, methods };
  // The function runs in the page and cannot see this module's constants, so they are handed over
  // as data.
  await page.addInitScript(({ answers, plugins, methods }) => {
    const shell: Shell = (window.phoneShell = { answers, calls: [], listeners: {} });
    const promising = methods.split(' ').map((name) => ({ name, rtype: 'promise' }));
    const listening = ['addListener', 'removeListener'].map((name) => ({ name, rtype: 'callback' }));
    // Capacitor takes the platform for Android when it finds androidBridge.
    Object.assign(window, {
      androidBridge: {},
      Capacitor: {
        PluginHeaders: plugins.split(' ').map((name) => ({ name, methods: [...promising, ...listening] })),
        async nativePromise(plugin: string, name: string, options?: Record<string, unknown>) {
          const method = `${plugin}.${name}`;
          shell.calls.push({ method, options });
          // The call is recorded before this wait and its answer is read after it, so an answer
          // changed in between still counts.
          await new Promise((answer) => setTimeout(answer, 5));
          return shell.answers[method] ?? {};
        },
        async nativeCallback(
          plugin: string,
          _name: string,
          { eventName }: { eventName: string },
          call: () => void,
        ) {
          (shell.listeners[`${plugin}.${eventName}`] ??= []).push(call);
          return '1';
        },
      },
    });
  }, given);

  return {
    answer: (method: string, answer: unknown) =>
      page.evaluate(
        ([name, value]) => void (window.phoneShell.answers[name as string] = value),
        [method, answer],
      ),
    /** Something happens on the phone, such as "App.backButton". */
    emit: (event: string, data: unknown = {}) =>
      page.evaluate(
        ([name, value]) => window.phoneShell.listeners[name as string]?.forEach((call) => call(value)),
        [event, data],
      ),
    /** The options of each call of a plugin's method. */
    calls: (method: string) =>
      page.evaluate(
        (name) => window.phoneShell.calls.filter((call) => call.method === name).map((call) => call.options),
        method,
      ),
  };
}
