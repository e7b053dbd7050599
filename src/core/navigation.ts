import { nextTick, ref, shallowReactive } from 'vue';
import { createMemoryHistory, createRouter } from 'vue-router';
import { Device } from '@/platform/Device';
import * as screens from './constants/screens';
import type { NavigationState, ViewHistory } from './ViewGlobal';

/** Where the router begins, before there are screens. */
const nowhere = { path: '/', component: { render: () => null } };

/** Matches screens by name. The app's own history below decides what the back action does. */
export const router = createRouter({ history: createMemoryHistory(), routes: [nowhere] });

/**
 * Calls `call` after each change of screens, until the returned function is called. A change that another has
 * overtaken is none.
 */
export function onScreenChange(call: (entered: string, left: string) => void): () => void {
  return router.afterEach((entered, left, failure) => {
    if (!failure) call(String(entered.name), String(left.name ?? ''));
  });
}

/** Names of the routes whose screens are kept alive when they are left. */
export const cachedScreens = shallowReactive(new Set<string>());
const cacheable = new Set<string>();

export function keepAlive(name: string): void {
  cacheable.add(name);
  cachedScreens.add(name);
}

/** The screen on show, without the frame around it. */
export const onShow: { screen?: { enter(): void; leave(): void } } = {};

/** Which way the change of screens goes that is under way, or was the last. */
export const direction = ref<'forward' | 'back'>('forward');

const visited: string[] = [];

let visit = 0;

/** What it returns says whether the client has left the screen on show since, even if he has come back to it. */
export function whetherLeft(): () => boolean {
  const seen = visit;
  return () => visit !== seen;
}

function show(name: string, way: 'forward' | 'back'): void {
  visit++;
  direction.value = way;
  void router.replace({ name });
}

/** Screens that are done with: a step to one of them leads to the market. */
const closed: (readonly string[])[] = [];
const isClosed = (name: string) => closed.some((names) => names.includes(name));

/** Closes screens until the returned function is called. */
export function closeScreens(names: readonly string[]): () => void {
  const own = [...names];
  closed.push(own);
  return () => {
    const index = closed.indexOf(own);
    if (index >= 0) closed.splice(index, 1);
  };
}

function showMarket(): void {
  visited.splice(0, visited.length, screens.C_S_STATE_NAME_MARKET_MAIN);
  show(screens.C_S_STATE_NAME_MARKET_MAIN, 'back');
}

/** A broker's menu may do without quick login; nobody is to end at a login that leads nowhere. */
const standIns: Record<string, string | undefined> = {
  [screens.C_S_STATE_NAME_MPIN_LOGIN]: screens.C_S_STATE_NAME_LOGIN,
  [screens.C_S_STATE_NAME_MPIN_RESET]: screens.C_S_STATE_NAME_LOGIN,
  [screens.C_S_STATE_NAME_MPIN_REGISTARTION]: screens.C_S_STATE_NAME_MARKET_MAIN,
};

export const State: NavigationState = {
  /** Opening the screen that was left last is a step back, so that two screens never pile up in turns. */
  go(wanted) {
    const name = router.hasRoute(wanted) ? wanted : (standIns[wanted] ?? wanted);
    if (!router.hasRoute(name) || name === visited.at(-1)) return;
    if (isClosed(name)) return showMarket();
    if (name === visited.at(-2)) return viewHistory.back();
    // Nothing lies behind the market, not even while it loads: going back from it means leaving the app.
    if (name === screens.C_S_STATE_NAME_MARKET_MAIN) visited.length = 0;
    visited.push(name);
    Device.backKey.screenOpened();
    show(name, 'forward');
  },
  reenter() {
    onShow.screen?.leave();
    onShow.screen?.enter();
  },
  current: {
    get name() {
      return String(router.currentRoute.value.name ?? '');
    },
  },
};

export const viewHistory: ViewHistory = {
  previous: () => visited.at(-2),
  back(steps = 1) {
    if (visited.length <= steps) return;
    visited.length -= steps;
    const name = visited.at(-1)!;
    if (isClosed(name)) showMarket();
    else show(name, 'back');
  },
  clearHistory() {
    visited.splice(0, visited.length - 1);
  },
  clearCache() {
    cachedScreens.clear();
    cacheAgainAfterNextChange();
  },
};

/** The screen on show is dropped too, once it is left: only then may screens be kept again. */
function cacheAgainAfterNextChange(): void {
  const stop = onScreenChange(() => {
    stop();
    void nextTick(() => cacheable.forEach((name) => cachedScreens.add(name)));
  });
}
