/*
 * Flattens the side menu's groups into shortcut entries and picks from them by id.
 */
import type { AppMenuRecord } from '@/core/services/menuItemService';
import type { ShortcutEntry } from '@/core/ViewGlobal';
import type { MenuGroup } from './sideMenu';

const toBrokerAccount = '1101';

/** The shortcuts, in the order in which the broker lists their menu ids. */
export function buildFooter(groups: MenuGroup[], ids: string[]): ShortcutEntry[] {
  // A group that has items is no candidate itself; its items stand in for it.
  const single = groups.filter((group) => group.items.length === 0).map((group) => entryOf(group.menu));
  const grouped = groups.flatMap((group) =>
    group.items.map((item) => ({ ...entryOf(item), parent: item.nParentId })),
  );
  const entries = [...single, ...grouped];
  // The ids set the order: an unknown id adds nothing, and one listed twice gives its entry twice.
  return ids.flatMap((id) => entries.filter((entry) => entry.nMenuId === id));
}

function entryOf(menu: AppMenuRecord): ShortcutEntry {
  return {
    nMenuId: menu.nMenuId,
    sDisplayName: menu.nMenuId === toBrokerAccount ? 'Transfer Funds' : menu.sDisplayName,
    sMenuName: menu.sMenuName,
    nAppMode: menu.nAppMode,
    icon: menu.sImgSource,
    sequence: menu.nSequence,
  };
}
