/*
 * Fetches the layout file for the device and opens its menus container by container, in file
 * order, then brings the chosen ones to the front. The client's own mappings take precedence over
 * the menus that the file lists.
 */
import { Global } from '@/core/Global';
import { logFailure } from '@/core/logFailures';
import type { WorkspaceManager } from './UIManager';

const files = { D: 'Config/config.xml', M: 'Config/MobileConfig.xml', T: 'Config/TabletConfig.xml' };

/** Opens the menus that the layout file names, or those of the client's own layout. Without a file, nothing. */
export async function applyLayoutFile(manager: WorkspaceManager): Promise<void> {
  const answer = await fetch(files[Global.applicationType], { cache: 'no-store' }).catch(() => undefined);
  if (!answer?.ok) return;
  const layout = new DOMParser().parseFromString(await answer.text(), 'text/xml');
  const { MenuManager } = manager.page;
  const mappings = MenuManager.dcDefaultMenuMappings;
  let customized = false;
  for (const container of layout.querySelectorAll('container')) {
    const id = container.getAttribute('id') ?? '';
    const menus = [...container.querySelectorAll('menu')];
    const ids = menus.map((menu) => menu.getAttribute('id') ?? '');
    const mapped = mappings.getItem(id)?.split('$').filter(Boolean) ?? [];
    const isFrame = !mappings.ContainsKey(id) && /^[HF]C/.test(id);
    // Once one container is mapped, this stays true for those after it: an unmapped one then opens
    // nothing, unless its id begins with HC or FC, in which case the file's menus are used.
    customized ||= mappings.ContainsKey(id);
    for (const menuId of customized && !isFrame ? mapped : ids) {
      // A menu that throws is logged, and the remaining ones still open.
      try {
        MenuManager.InvokeMenu(menuId, undefined, undefined, id);
      } catch (error) {
        logFailure(error, 'loadXML', 'com_UIManager');
      }
    }
    const active = menus.filter((menu) => menu.getAttribute('isActive') === 'true');
    const front = customized ? mapped.slice(0, 1) : active.map((menu) => menu.getAttribute('id') ?? '');
    for (const menuId of front) manager.bringToFront(manager.fn_GetFirstUIEntityItem(menuId));
  }
}
