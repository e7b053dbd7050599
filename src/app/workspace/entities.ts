/*
 * Puts the element of a new menu into its container, in the way that suits the container's kind,
 * and takes it out again. CreateEntity picks a function from `additions` and calls it before the
 * new entity is registered, so entities found in the container at that time belong to earlier
 * menus. Closing a tab or dialog goes back through the manager's RemoveUIEntity. Slides have their
 * own path: the carousel removes the slide, then the list and the header follow.
 */
import { Global } from '@/core/Global';
import { containerOf, element, headersUnder, setTitle } from './elements';
import type { Menu } from './Menu';
import type { Carousel, ContainerKind, TabControl } from './page';
import { addTab, removeFirstTab } from './tabStrip';
import type { WorkspaceManager } from './UIManager';

/** Puts the element of a newly opened menu into a container. */
type Add = (manager: WorkspaceManager, container: HTMLElement, view: HTMLElement, menu: Menu) => void;

/**
 * Replaces all that the lists hold, items included, with the plain title.
 */
const setLists = (container: HTMLElement, text: string) => {
  for (const list of container.querySelectorAll('ul')) list.textContent = text;
};

/** The one that a container shows gives way to the next. */
function closeEntitiesOf(manager: WorkspaceManager, container: HTMLElement): void {
  // `filter` makes a copy, so the loop isn't disturbed when RemoveUIEntity replaces the list. The
  // menu now being opened isn't registered yet and so isn't closed with the others.
  for (const entity of manager.uiEntityList.filter(({ uiContainerId }) => uiContainerId === container.id)) {
    manager.RemoveUIEntity(entity.menuId, container);
  }
}

const tabsOf = (manager: WorkspaceManager, container: HTMLElement) =>
  manager.GetUIContainer(container.id)?.data as TabControl | null | undefined;

/** Adds a menu's element with its tab; both go when the tab is closed. */
function addWithTab(...[manager, container, view, menu, alwaysTabs]: [...Parameters<Add>, boolean?]): void {
  container.append(view);
  // The control is refreshed last, when the element and the entity are gone. It is looked up at
  // the time of closing, not when the tab is made.
  const onClose = () => {
    view.remove();
    manager.RemoveUIEntity(menu.menuId, container);
    tabsOf(manager, container)?.refresh();
  };
  addTab(container, menu, onClose, alwaysTabs);
  tabsOf(manager, container)?.refresh();
}

const AddTabEntity: Add = (manager, container, view, menu) => {
  addWithTab(manager, container, view, menu);
  setTitle(headersUnder(container.parentElement)[0], menu.menuHeader);
};

const AddDialogTabEntity: Add = (manager, container, view, menu) => {
  addWithTab(manager, container, view, menu, true);
  manager.page.openDialog(container.parentElement ?? container, {
    title: menu.menuHeader,
    modal: false,
    width: 800,
    height: 600,
    minHeight: 600,
    maxWidth: 960,
    resizable: false,
    closeOnEscape: true,
    onClose() {
      // Closing the dialog closes all its menus. The result of `querySelectorAll` is fixed, so
      // elements can be removed during the loop; an element's id is its menu's id, and one tab
      // goes with each.
      for (const entity of container.querySelectorAll('.menu')) {
        entity.remove();
        manager.RemoveUIEntity(entity.id, container);
        removeFirstTab(container);
      }
      tabsOf(manager, container)?.refresh();
    },
  });
};

const AddReplaceEntity: Add = (manager, container, view, menu) => {
  closeEntitiesOf(manager, container);
  // The first div is the element of the menu shown so far. It is kept after its removal, because
  // LoadView below wants its id as the view being left; in an empty container that is undefined.
  const old = container.querySelector('div');
  old?.remove();
  view.classList.add('ReplaceContainer');
  container.append(view);
  setLists(container, menu.menuHeader);
  manager.page.ViewManager.LoadView(container, menu.menuId, false, true, old?.id);
};

const AddToggleEntity: Add = (manager, container, view, menu) => {
  closeEntitiesOf(manager, container);
  setLists(container, menu.menuHeader);
  // Clears what earlier menus left behind before the new view goes into the pane and the pane is
  // opened.
  for (const window of container.querySelectorAll('.toggleWin')) window.remove();
  container.querySelector('.toggleContent')?.replaceChildren(view);
  manager.openPane(container);
};

const AddWidgetEntity: Add = (manager, container, view) => {
  closeEntitiesOf(manager, container);
  container.replaceChildren(view);
};

/**
 * The attribute has to say "false" to stop the escape key; when it is missing, the key closes the
 * dialog.
 */
const lookOfDialog = (manager: WorkspaceManager, container: HTMLElement, menu: Menu) => ({
  title: menu.menuHeader,
  width: menu.menuWidth,
  closeOnEscape: container.getAttribute('closeonescape') !== 'false',
  onClose: () => manager.RemoveUIEntity(menu.menuId, container),
});

/**
 * A container without the attribute counts as modal.
 */
const isModeless = (container: HTMLElement) => container.getAttribute('modal') === 'false';

const AddDialogEntity: Add = (manager, container, view, menu) => {
  const look = lookOfDialog(manager, container, menu);
  container.replaceChildren(view);
  if (isModeless(container)) {
    const height = { height: menu.menuHeight, minHeight: 700, maxWidth: 960 };
    return manager.page.openDialog(container, { ...look, ...height, modal: false, resizable: true });
  }
  manager.RemoveUIEntity(menu.menuId, container);
  // Put in again after the unloading, which was given this container, so the dialog surely holds
  // the view when it opens.
  container.replaceChildren(view);
  // For a menu of height 500, type D may grow from 500 upwards, T opens at 500 and goes no lower
  // than 210, and M takes 300 by 335 whatever the menu says.
  const size = {
    D: { minHeight: menu.menuHeight, maxWidth: menu.menuWidth, resizable: true },
    T: { height: menu.menuHeight, minHeight: 210, maxWidth: 810, resizable: false },
    M: { width: 300, height: 335, resizable: false },
  }[Global.applicationType];
  // `closeOnEscape` stands after the spread, so for a modal dialog it overrides the container's
  // attribute.
  manager.page.openDialog(container, { ...look, ...size, modal: true, closeOnEscape: true });
};

const AddDialogReplaceEntity: Add = (manager, container, _view, menu) => {
  if (!isModeless(container)) return;
  const size = { height: menu.menuHeight, minHeight: 700, maxWidth: 960 };
  const look = lookOfDialog(manager, container, menu);
  manager.page.openDialog(container, { ...look, ...size, modal: false, resizable: false });
};

const carouselOf = (manager: WorkspaceManager, container: HTMLElement) =>
  manager.GetUIContainer(container.id)?.data as Carousel | null | undefined;

/**
 * The slide has to be in the list before `sizeSlides` can find it, and it has its height before
 * the carousel reloads.
 */
const AddSlideEntity: Add = (manager, container, view) => {
  const slide = element('li', { className: 'slide' }, view);
  slide.style.marginTop = '22px';
  container.querySelector('ul')?.append(slide);
  sizeSlides(container);
  const pictureOf = ({ id }: HTMLElement) => manager.page.MenuManager.GetMenuItem(id)?.imagePath ?? '';
  carouselOf(manager, container)?.reload(pictureOf);
};

/**
 * Gives the slides what footer and header leave of the container: 400 high with a footer of 20 and
 * a header of 30 makes 350px. A part that isn't there counts as 0.
 */
export function sizeSlides(container: HTMLElement): void {
  const footer = container.querySelector<HTMLElement>('.sliderFooter')?.offsetHeight ?? 0;
  const header = container.querySelector<HTMLElement>('.slideHeader')?.offsetHeight ?? 0;
  for (const slide of container.querySelectorAll<HTMLElement>('.slide')) {
    slide.style.height = `${container.clientHeight - footer - header}px`;
  }
}

/**
 * The first div in a slide is the menu's view, whose id is the menu id and whose title is the
 * menu's header.
 */
const viewIn = (slide: HTMLElement | undefined) => slide?.querySelector<HTMLElement>('div');

/** The first slide goes, with the menu that was opened first. */
export function RemoveSlideEntity(
  manager: WorkspaceManager,
  container: HTMLElement,
  menuId: Menu['menuId'],
): void {
  const carousel = carouselOf(manager, container);
  const first = container.querySelector<HTMLElement>('.slide');
  if (first) carousel?.remove(first);
  manager.RemoveUIEntity(menuId, container);
  // Read after the removal, so the header names the slide that is current now. If none is left,
  // the title and the menu id become empty.
  titleOfSlide(container, viewIn(carousel?.current()));
}

function titleOfSlide(container: HTMLElement, view: HTMLElement | null | undefined): void {
  const title = container.parentElement?.querySelector('#txtHeaderSl');
  if (title) title.textContent = view?.title ?? '';
  container.parentElement?.querySelector('#txtSlMenuId')?.setAttribute('menu', view?.id ?? '');
}

/** After a change of slide: its menu's view is shown and named in the header, the other one is left. */
export function fn_OnSlideAfter(manager: WorkspaceManager, shown: HTMLElement, left: HTMLElement): void {
  const container = containerOf(shown);
  const menuId = viewIn(shown)?.id;
  // A slide stands in the list before its entity is registered; until then a change to it is
  // passed over.
  if (!container || !menuId || !manager.fn_GetUIEntityItem(menuId)) return;
  const { ViewManager, MenuManager } = manager.page;
  ViewManager.LoadView(container, menuId, false, true, viewIn(left)?.id);
  const title = element('span', {
    id: 'txtHeaderSl',
    textContent: MenuManager.GetMenuItem(menuId)?.menuHeader ?? '',
  });
  const maximize = element('button', { type: 'button', title: 'Maximize' });
  maximize.dataset.id = 'li3';
  const close = element('button', {
    type: 'button',
    id: 'txtSlMenuId',
    title: 'Close',
    className: 'closeScreen',
  });
  close.setAttribute('menu', menuId);
  // The id is read at the click, not when the button is made, because `titleOfSlide` writes
  // another one into the attribute after a removal.
  close.addEventListener('click', () => closeSlide(manager, container, close.getAttribute('menu') ?? ''));
  container.parentElement?.querySelector('.slideHeader')?.replaceChildren(title, maximize, close);
}

function closeSlide(manager: WorkspaceManager, container: HTMLElement, menuId: string): void {
  const carousel = carouselOf(manager, container);
  const slide = carousel?.current();
  // The carousel may refuse to remove the slide; the entity and its controller then stay as well.
  if (!slide || !carousel?.remove(slide)) return;
  // Compares whole ids and only among slides, so a menu whose id merely begins alike stays open.
  const index = manager.uiEntityList.findIndex(
    (entity) => entity.ParentContainerType === 'slide' && String(entity.menuId) === menuId,
  );
  if (index >= 0) manager.uiEntityList.splice(index, 1);
  // This path doesn't unload through RemoveUIEntity, so the controller is taken out of the list
  // here.
  manager.page.MenuManager.ControllerList.removeItem(menuId);
  titleOfSlide(container, viewIn(carousel.current()));
}

/**
 * Kinds without an entry, such as popup, are allowed: CreateEntity then places nothing itself and
 * still registers the entity.
 */
export const additions: Partial<Record<ContainerKind, Add>> = {
  tab: AddTabEntity,
  replace: AddReplaceEntity,
  dialog: AddDialogEntity,
  'dialog-replace': AddDialogReplaceEntity,
  'dialog-tab': AddDialogTabEntity,
  slide: AddSlideEntity,
  widget: AddWidgetEntity,
  toggle: AddToggleEntity,
};
