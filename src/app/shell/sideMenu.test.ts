/*
 * Checks how the flat catalogue becomes a menu of two levels, what each kind of viewer gets to see
 * of it, and which shortcuts the footer takes from it. `menuGroups` builds `groups` once and
 * several tests read it, so `menuFor` has to copy what it changes.
 */
import { describe, expect, it } from 'vitest';
import type { TabMenuRecord } from '@/core/menuFilters';
import type { AppMenuRecord } from '@/core/services/menuItemService';
import { buildFooter } from './footer';
import { menuFor, menuGroups, type Viewer } from './sideMenu';

/**
 * Shown and open without login by default; `fields` is spread last and so overrides.
 */
const menu = (nMenuId: string, nParentId: string, fields: Partial<AppMenuRecord> = {}) =>
  ({
    nMenuId,
    nParentId,
    sMenuName: `Main.${nMenuId}`,
    sDisplayName: nMenuId,
    cDisplay: 'Y',
    nAppMode: '0',
    ...fields,
  }) as AppMenuRecord;

/**
 * The first record is dropped as the shell, whatever it holds. 9001 is shown itself, but its
 * parent 9000 is hidden, so it becomes neither a group nor an item, and 9002 falls away with it.
 */
const catalogue = [
  menu('1000', '0', { cDisplay: 'N' }),
  menu('1002', '0', { nAppMode: '1' }),
  menu('1200', '1002'),
  menu('1201', '1002'),
  menu('1203', '1002'),
  menu('1050', '0'),
  menu('1052', '1050'),
  menu('7000', '0'),
  menu('9000', '0', { cDisplay: 'N' }),
  menu('9001', '9000'),
  menu('9002', '9001'),
];

/**
 * Comparing objects ignores the order of the groups, while the arrays keep that of the items.
 */
const shape = (groups: ReturnType<typeof menuGroups>) =>
  Object.fromEntries(groups.map((group) => [group.menuId, group.items.map((item) => item.nMenuId)]));

const client: Viewer = { kind: 'client', depositoryMapped: true, plansAllowed: true, vendorMode: true };
const groups = menuGroups(catalogue);
/**
 * The first two are tabs of the market group 1002. The third stands under 1201 and decides whether
 * that entry is offered: to guests yes, to free users no.
 */
const tabs: TabMenuRecord[] = [
  { nReportName: '', nMenuId: '1203', nParentMenuId: '1002', sGuestUser: '1', sFreeUser: '0' },
  { nReportName: '', nMenuId: '1200', nParentMenuId: '1002', sGuestUser: '1', sFreeUser: '1' },
  { nReportName: '', nMenuId: '1', nParentMenuId: '1201', sGuestUser: '1', sFreeUser: '0' },
];

describe('the side menu', () => {
  it('has two levels; what stands below a hidden entry is hidden', () => {
    expect(shape(groups)).toEqual({
      1002: ['1200', '1201', '1203'],
      1050: ['1052'],
      7000: [],
    });
  });

  it('keeps the order of the catalogue, unless that numbers its entries', () => {
    // The ids are the indexes, so the sequence numbers 3, 1, 2, 1 belong to 0, 1, 2, 3. Entries 1
    // and 3 tie and keep their order, then come 2 and 0.
    const numbered = ['3', '1', '2', '1'].map((nSequence, index) => menu(`${index}`, '0', { nSequence }));
    const order = menuGroups([menu('root', '0'), ...numbered]).map((group) => group.menuId);
    expect(order).toEqual(['1', '3', '2', '0']);
  });

  // Without a depository, 1050 loses its one item 1052 and goes too, while 7000, empty from the
  // start, stays. Without the vendor, 1200 takes the place of its group.
  it.each<[string, Partial<Viewer>, Record<string, string[]>]>([
    ['a client', {}, { 1002: ['1200', '1201', '1203'], 1050: ['1052'], 7000: [] }],
    [
      'a client without depository',
      { depositoryMapped: false },
      { 1002: ['1200', '1201', '1203'], 7000: [] },
    ],
    ['a client without plans', { plansAllowed: false }, { 1002: ['1200', '1201', '1203'], 1050: ['1052'] }],
    ['a guest', { kind: 'guest' }, { 1002: ['1200', '1201', '1203'], 1050: ['1052'], 7000: [] }],
    ['anyone else', { kind: 'free' }, { 1002: ['1200'], 1050: ['1052'], 7000: [] }],
    ['the app without vendor', { vendorMode: false }, { 1200: [], 1050: ['1052'], 7000: [] }],
  ])('shows %s the entries that are for them', (_who, viewer, expected) => {
    expect(shape(menuFor({ ...client, ...viewer }, groups, tabs))).toEqual(expected);
  });

  it('asks for a login for the free entries of a market group that needs one, for this user only', () => {
    const modes = (viewer: Viewer) => menuFor(viewer, groups, tabs)[0]!.items.map((item) => item.nAppMode);
    // 1200 and 1203 are tabs of a group with mode '1' and take that mode; 1201 is no tab of it and
    // keeps '0'.
    expect(modes({ ...client, kind: 'guest' })).toEqual(['1', '0', '1']);
    // Read after the guest's menu, this shows that the shared entries were not changed.
    expect(modes(client)).toEqual(['0', '0', '0']);
  });
});

it('the shortcuts stand in the order of their ids', () => {
  const titles = (ids: string) => buildFooter(groups, ids.split(',')).map((entry) => entry.sDisplayName);
  // The split leaves the space in ' 1203', which then matches no entry, and 9001 is in no group.
  expect(titles('7000,1200, 1203,9001')).toEqual(['7000', '1200']);
  // The record's display name is '1101', so the title comes from the footer itself.
  expect(buildFooter(menuGroups([catalogue[0]!, menu('1101', '0')]), ['1101'])).toMatchObject([
    { sDisplayName: 'Transfer Funds', nMenuId: '1101' },
  ]);
});
