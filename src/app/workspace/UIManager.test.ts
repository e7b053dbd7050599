// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { fn_HashTable } from '@/core/fn_HashTable';
import { Global } from '@/core/Global';
import { startWithFakeServices } from '@/testing/fakeServices';
import { Menu } from './Menu';
import type { WorkspacePage } from './page';
import { WorkspaceManager } from './UIManager';

let manager: WorkspaceManager;
let invoked: unknown[];

/**
 * The container stands in a section beside its header, because titles are looked up from the
 * container's parent. Only the toggle kind gets the pane that its menu is put into.
 */
const container = (id: string, kind: string) =>
  `<section><h2 class="container-header"><span></span></h2>
   <div id="${id}" class="container" container-type="${kind}"><ul></ul><b class="scroller-button"></b>
   ${kind === 'toggle' ? '<p class="toggleContent"></p>' : ''}</div></section>`;

/**
 * Stands in for what a real page brings along. The carousel is one shared object, and its current
 * slide is simply the first in the document; removing a slide really takes it out and reports
 * success, as closing a slide depends on that answer.
 */
function fakePage(): WorkspacePage {
  const carousel = {
    current: () => document.querySelector<HTMLElement>('.slide') ?? undefined,
    goTo: vi.fn(),
    reload: vi.fn(),
    redraw: vi.fn(),
    remove: (slide: HTMLElement) => {
      slide.remove();
      return true;
    },
  };
  return {
    MenuManager: {
      ControllerList: new fn_HashTable(),
      dcDefaultMenuMappings: new fn_HashTable<string>(),
      // Records which menu was asked for in which container and opens nothing, so the layout test
      // can compare the calls in order.
      InvokeMenu: (menuId, _parameters, _callback, containerId) => invoked.push([menuId, containerId]),
      GetMenuItem: () => undefined,
    },
    ViewManager: { LoadView: vi.fn(), UnloadView: vi.fn() },
    grid: { places: () => [], add: (widget) => document.body.append(widget), bindAgain: vi.fn() },
    isLayoutChanged: false,
    tabs: () => ({ activate: vi.fn(), refresh: vi.fn() }),
    carousel: () => carousel,
    flip: vi.fn(),
    openDialog: vi.fn(),
    cover: () => ({ remove: vi.fn() }),
  };
}

const menu = (menuId: string, uiContainerId: string) =>
  new Menu({ menuId, uiContainerId, menuHeader: `Menu ${menuId}`, ProductId: '2' });

/**
 * Opens a menu and lets 600 ms of fake time pass, which is the manager's registration delay. On
 * return the entity is in the list and the callback has been called, unless the opening was
 * refused.
 */
function open(menuId: string, containerId: string) {
  const onOpened = vi.fn();
  manager.AddUIEntity(menu(menuId, containerId), 'parameters', onOpened);
  vi.advanceTimersByTime(600);
  return onOpened;
}

const ids = () => manager.uiEntityList.map((entity) => entity.menuId);
/**
 * Hidden tabs are left out, so an empty result means that no tab can be seen, not that none
 * exists.
 */
const tabs = () => [...document.querySelectorAll<HTMLElement>('li')].filter((tab) => !tab.hidden);

beforeEach(() => {
  startWithFakeServices();
  vi.useFakeTimers();
  invoked = [];
  Global.applicationType = 'D';
  // The menus made here have product 2, so this entry lets a missing container be made for them.
  Global.User.AllowedProductsList['2'] = 'Trading';
  document.body.innerHTML = container('T1', 'tab') + container('S1', 'slide');
  manager = new WorkspaceManager();
  // The page comes first: preparing the tab and slide containers already calls its `tabs` and
  // `carousel`.
  manager.page = fakePage();
  manager.PopulateContainerList();
  // Vitest runs a function returned from `beforeEach` after the test, so real timers come back
  // even when a test fails.
  return () => vi.useRealTimers();
});

it('opens a menu once, and shows a tab strip from the second on', () => {
  const first = open('55', 'T1');
  expect(first).toHaveBeenCalledWith(expect.anything(), 'parameters', manager.uiEntityList[0], null);
  expect(tabs().map((tab) => tab.id)).toEqual(['tab1']);
  open('56', 'T1');
  expect(tabs().map((tab) => tab.querySelector('a')?.textContent)).toEqual(['Menu 55', 'Menu 56']);
  // Menu 55 is open by now: its callback is called at once with the entity that exists, and the
  // list doesn't grow.
  expect(open('55', 'T1')).toHaveBeenCalledOnce();
  expect(ids()).toEqual(['55', '56']);

  tabs()[1]!.querySelector('button')!.click();
  expect([ids(), tabs()]).toEqual([['55'], []]);
  expect([...document.querySelectorAll('.menu')].map(({ id }) => id)).toEqual(['55']);
});

it('scrolls a strip whose tabs do not fit', () => {
  const strip = document.getElementById('T1')!;
  const button = strip.querySelector<HTMLElement>('.scroller-button')!;
  // happy-dom computes no layout, so the width of the strip is set by hand. At 712 four tabs fit,
  // and the fifth brings out the button.
  Object.defineProperty(strip, 'clientWidth', { value: 712 });
  for (const menuId of ['1', '2', '3', '4']) open(menuId, 'T1');
  expect(button.hidden).toBe(true);
  open('5', 'T1');
  expect(button.hidden).toBe(false);
});

it('keeps four slides: the oldest gives way', () => {
  // When 25 is opened, four slide entities are registered, so 21 loses both its slide and its
  // entity before the new slide is added.
  for (const menuId of ['21', '22', '23', '24', '25']) open(menuId, 'S1');
  expect(ids()).toEqual(['22', '23', '24', '25']);
  expect([...document.querySelectorAll('.slide .menu')].map(({ id }) => id)).toEqual(ids());
});

it.each(['replace', 'toggle', 'widget'])('replaces what a container of kind "%s" holds', (kind) => {
  document.body.innerHTML = container('R1', kind);
  manager.PopulateContainerList();
  open('31', 'R1');
  open('32', 'R1');
  expect([ids(), document.getElementById('31')]).toEqual([['32'], null]);
});

it('makes a grid widget for a container that the page lacks, when the client may have the product', () => {
  open('41', 'C7');
  expect(document.querySelector('#li7 #C7')).not.toBeNull();
  // Without the product no widget is made for C8, so the opening stops before an entity is created
  // and the callback is never called.
  Global.User.AllowedProductsList = {};
  expect(open('42', 'C8')).not.toHaveBeenCalled();
});

it('a menu with a window of its own keeps its id, and its entity has another', async () => {
  const popup = { document: document.implementation.createHTMLDocument() } as unknown as Window;
  popup.document.body.innerHTML = '<div></div>';
  // The window is put into the list by hand, because the test fills a window without having opened
  // one.
  manager.popupList.push(popup);
  vi.stubGlobal('fetch', async () => new Response('Chart'));
  const chart = menu('61', 'PC');
  await manager.LoadPopUpResources(chart);
  vi.advanceTimersByTime(600);
  // Menu 61 becomes PC61 in the entity and in the window's document, while the menu object itself
  // stays as it was.
  expect([chart.menuId, ids(), manager.uiEntityList[0]!.isPopup]).toEqual(['61', ['PC61'], true]);
  expect(popup.document.getElementById('PC61')!.textContent).toBe('Chart');
});

it('applies the layout file, and from the first container that the client changed on his own layout', async () => {
  const layout = `<layout><container id="C1"><menu id="1"/></container><container id="C2"><menu id="2"/></container>
    <container id="C3"><menu id="3"/></container><container id="HC1"><menu id="4"/></container></layout>`;
  vi.stubGlobal('fetch', async () => new Response(layout));
  // C2 is the first container with a mapping, so its menu 2 gives way to 7 and 8. C3 comes after
  // it and has no mapping, so menu 3 isn't opened; HC1 still gets menu 4 from the file.
  manager.page.MenuManager.dcDefaultMenuMappings.Add('C2', '7$8');
  await manager.loadXML();
  expect(invoked).toEqual([
    ['1', 'C1'],
    ['7', 'C2'],
    ['8', 'C2'],
    ['4', 'HC1'],
  ]);
});

it('covers one thing at a time, and uncovers nothing that was never covered', () => {
  manager.RemoveBusyIndicator();
  manager.ShowBusyIndicator('nowhere');
  expect(manager.isRunning).toBe(false);
  manager.ShowBusyIndicator('T1');
  // T1 is covered already, so this cover is refused and no console overlay is kept. Removing it
  // must then leave the cover on T1 alone.
  manager.ShowConsoleIndicator('S1');
  manager.RemoveConsoleIndicator();
  expect([manager.isRunning, manager.ConsoleBusyController]).toEqual([true, null]);
  manager.RemoveBusyIndicator();
  expect(manager.isRunning).toBe(false);
});
