import type { AppMenuRecord } from '@/core/services/menuItemService';
import { type Entry, groups, unlisted } from './screens';

const flag = (on: boolean | undefined) => (on ? '1' : '0');

const shell: AppMenuRecord = {
  sMenuName: 'Main',
  sDisplayName: 'Main',
  nParentId: '0',
  cDisplay: 'N',
  sImgSource: '',
  sMenuURL: '/main',
  sTemplateURL: 'templates/menu',
  sController: 'AppCtrl',
  nAbstract: '1',
  nCacheView: '1',
  bHasChild: '0',
  nMenuId: '1000',
  nAppMode: '0',
  nSequence: '0',
};

function recordOf(entry: Entry, parent: string, listed: boolean): AppMenuRecord {
  return {
    ...shell,
    sMenuName: entry.screen,
    sDisplayName: entry.title,
    nParentId: parent,
    cDisplay: listed && entry.built ? 'Y' : 'N',
    sImgSource: entry.icon ?? '',
    sMenuURL: `/${entry.screen.split('.').pop()}`,
    sTemplateURL: `templates/${entry.template}`,
    sController: entry.controller,
    nAbstract: '0',
    nCacheView: flag(entry.cached),
    nMenuId: entry.id,
    nAppMode: flag(entry.forClients),
  };
}

/** The catalogue as the app downloads it: fields joined by "$", records by "|". */
export function menuCatalogue(pages: string): string {
  const records = groups.flatMap(({ id, title, icon, entries, links = [] }) => {
    const linkRecords = links.map((link) => ({
      ...recordOf({ ...link, screen: `Main.Link${link.id}`, template: '', built: true }, id, true),
      sTemplateURL: pages + link.page,
    }));
    if (!title) return entries.map((entry) => recordOf(entry, '0', true));
    const items = [...entries.map((entry) => recordOf(entry, id, true)), ...linkRecords];
    const built = items.some((item) => item.cDisplay === 'Y');
    const group = { id, title, icon, screen: `Main.Group${id}`, template: '', controller: '', built };
    return [{ ...recordOf(group, '0', true), bHasChild: '1' }, ...items];
  });
  const others = unlisted.map((entry) => recordOf(entry, '0', false));
  return [shell, ...records, ...others]
    .map((record, index) => Object.values({ ...record, nSequence: String(index) }).join('$'))
    .join('|');
}
