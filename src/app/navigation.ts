import { nextTick, shallowReactive } from 'vue';
import { createMemoryHistory, createRouter } from 'vue-router';
import type { AppMenuRecord } from '@/core/services/menuItemService';
import type { NavigationState, ViewHistory } from '@/core/ViewGlobal';
import { screenHost } from './screenHost';

/** Matches screens by name. The app's own history below decides what the back action does. */
export const router = createRouter({ history: createMemoryHistory(), routes: [] });

/** Names of the routes whose screens are kept alive when they are left. */
export const cachedScreens = shallowReactive(new Set<string>());

const visited: string[] = [];

function show(name: string, parameters?: Record<string, string>): void {
  void router.replace({ name, params: parameters });
}

export const State: NavigationState = {
  go(name, parameters) {
    if (visited.at(-1) !== name) visited.push(name);
    show(name, parameters);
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
    show(visited.at(-1)!);
  },
  clearHistory() {
    visited.splice(0, visited.length - 1);
  },
  clearCache() {
    const names = [...cachedScreens];
    cachedScreens.clear();
    void nextTick(() => names.forEach((name) => cachedScreens.add(name)));
  },
};

/** Makes a route from a record of the menu catalogue; a dotted name stands below the name before its dot. */
export function AddStates(menu: AppMenuRecord): void {
  const { sMenuName: name, sDisplayName: title, sTemplateURL: template, sController: controller } = menu;
  if (['LINKS.EXTERNAL', 'LINKS.INAPP'].includes(controller)) return;
  if (Number(menu.nCacheView) === 1) cachedScreens.add(name);
  const route = { name, path: menu.sMenuURL, component: screenHost({ name, title, template, controller }) };
  const parent = name.slice(0, name.lastIndexOf('.'));
  if (Number(menu.nAbstract) === 1 || !router.hasRoute(parent)) router.addRoute(route);
  else router.addRoute(parent, route);
}
