/*
 * Turns the screen groups into one catalogue string. Each entry becomes a record through
 * `recordOf`, hidden if its template file doesn't exist; a titled group adds a heading before its
 * items. Numbering and joining come last, over the flattened list.
 */
import { existsSync } from 'node:fs';
import type { AppMenuRecord } from '@/core/services/menuItemService';
import type { Entry } from './entry';
import { groups } from './screens';

const templates = new URL('../../src/templates/', import.meta.url);

/** Menus show the screens that the app has; what has no template is no screen, but an address that it opens. */
const isBuilt = ({ template }: Entry): boolean =>
  template === '' || existsSync(new URL(`${template}.vue`, templates));

const flag = (on: boolean | undefined) => (on ? '1' : '0');

/**
 * The order of these keys is the order of fields in the download. Records spread this object
 * first, so overriding a value keeps its position.
 */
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

function recordOf(entry: Entry, parent: string, shown: boolean): AppMenuRecord {
  return {
    ...shell,
    sMenuName: entry.screen,
    sDisplayName: entry.title,
    nParentId: parent,
    cDisplay: shown ? 'Y' : 'N',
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
export function menuCatalogue(pages: string, vendor: string | undefined): string {
  const records = groups.flatMap(({ id = '0', title, icon, unlisted, entries, links = [] }) => {
    // An entry without `backOffice` defaults to the current vendor and so passes for any; with no
    // vendor, only such entries remain.
    const items = [
      ...entries
        .filter(({ backOffice = vendor }) => backOffice === vendor)
        .map((entry) => recordOf(entry, id, !unlisted && isBuilt(entry))),
      ...links.map((link) => ({
        ...recordOf({ ...link, screen: `Main.Link${link.id}`, template: '' }, id, true),
        sTemplateURL: pages + link.page,
      })),
    ];
    // A group without a title gets no heading record, and its items stand alone.
    if (!title) return items;
    const group = { id, title, icon, screen: `Main.Group${id}`, template: '', controller: '' };
    const isShown = items.some((item) => item.cDisplay === 'Y');
    return [{ ...recordOf(group, '0', isShown), bHasChild: '1' }, ...items];
  });
  // The shell comes first and gets sequence 0. Values must not contain "$" or "|", as nothing
  // escapes them.
  return [shell, ...records]
    .map((record, index) => Object.values({ ...record, nSequence: String(index) }).join('$'))
    .join('|');
}
