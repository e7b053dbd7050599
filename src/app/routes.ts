import { C_S_IFRAME_STATE_NAME, C_S_LINK_EXTERNAL, C_S_LINK_INAPP } from '@/core/constants';
import { logged } from '@/core/logFailures';
import { keepAlive, router } from '@/core/navigation';
import type { AppMenuRecord } from '@/core/services/menuItemService';
import { screenHost } from './screenHost';

/**
 * Makes a route from a record of the menu catalogue; a dotted name stands below the name before its dot. A
 * record that no route can be made of costs its own screen only.
 */
export const AddStates = logged(addRoute, 'AddStates', 'app');

function addRoute(menu: AppMenuRecord): void {
  const { sMenuName: name, sDisplayName: title, sTemplateURL: template, sController: controller } = menu;
  if ([C_S_LINK_EXTERNAL, C_S_LINK_INAPP].includes(controller)) return;
  const route = { name, path: menu.sMenuURL, component: screenHost({ name, title, template, controller }) };
  const parent = name.slice(0, name.lastIndexOf('.'));
  if (Number(menu.nAbstract) === 1 || !router.hasRoute(parent)) router.addRoute(route);
  else router.addRoute(parent, route);
  if (Number(menu.nCacheView) === 1) keepAlive(name);
}

/** The screen that shows the page at `IframeUrl` of `Global`. */
export function createIframeState(): void {
  AddStates({
    sMenuName: C_S_IFRAME_STATE_NAME,
    sDisplayName: '',
    sMenuURL: '/Iframelinks',
    sTemplateURL: 'templates/iFrame',
    sController: 'iFrameCtrl',
    nAbstract: '0',
    nCacheView: '0',
  } as AppMenuRecord);
}
