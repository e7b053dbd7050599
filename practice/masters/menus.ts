import type { AppMenuRecord } from '@/core/services/menuItemService';

interface Entry {
  id: string;
  title: string;
  screen: string;
  template: string;
  controller: string;
  /** Menu id of the group that it stands in. */
  parent?: string;
  icon?: string;
  shown?: boolean;
  needsLogin?: boolean;
  cached?: boolean;
  group?: boolean;
}

const entries: Entry[] = [
  {
    id: '1002',
    title: 'Market',
    screen: 'Main.MarketMain',
    template: 'MarketMain',
    controller: 'MarketMainCtrl',
  },
  {
    id: '1',
    title: 'Quick tour',
    screen: 'Main.QuickTour',
    template: 'WalkThrough',
    controller: 'WalkThroughCtrl',
  },
  {
    id: '2',
    title: 'Log in',
    screen: 'Main.Login',
    template: 'Login',
    controller: 'LoginCtrl',
    shown: false,
  },
];

const flag = (on: boolean | undefined) => (on ? '1' : '0');

const root = [
  'Main',
  'Main',
  '0',
  'N',
  '',
  '/main',
  'templates/menu',
  'AppCtrl',
  '1',
  '1',
  '0',
  '1000',
  '0',
  '0',
];

/** The catalogue as the app downloads it: fields joined by "$", records by "|". */
export function menuCatalogue(): string {
  const records = entries.map((entry, index): AppMenuRecord => ({
    sMenuName: entry.screen,
    sDisplayName: entry.title,
    nParentId: entry.parent ?? '0',
    cDisplay: entry.shown === false ? 'N' : 'Y',
    sImgSource: entry.icon ?? '',
    sMenuURL: `/${entry.screen.split('.').pop()}`,
    sTemplateURL: entry.template.includes(':') ? entry.template : `templates/${entry.template}`,
    sController: entry.controller,
    nAbstract: '0',
    nCacheView: flag(entry.cached),
    bHasChild: flag(entry.group),
    nMenuId: entry.id,
    nAppMode: flag(entry.needsLogin),
    nSequence: String(index + 1),
  }));
  return [root, ...records.map((record) => Object.values(record))]
    .map((fields) => fields.join('$'))
    .join('|');
}
