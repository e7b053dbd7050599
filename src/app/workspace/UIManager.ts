/*
 * Keeps track of the containers on a workspace page and of the menus open in them. A request
 * enters at AddUIEntity, which brings an open menu to the front or passes a new one to
 * fn_AddUIContainer; that finds or makes the container and hands over to CreateEntity, which
 * builds the element and registers the entity. What differs between kinds of container lies in the
 * tables `preparations` and `additions`, whose functions get the manager and work on its lists.
 * `page` has to be set first, and PopulateContainerList called next.
 */
import { C_S_MENU_OE_SPOT } from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { openPane, preparations } from './containers';
import { element, headersUnder, setTitle } from './elements';
import { additions, fn_OnSlideAfter, RemoveSlideEntity, sizeSlides } from './entities';
import { fn_UIEntity } from './fn_UIEntity';
import { applyLayoutFile } from './layoutFile';
import type { Menu, MenuId } from './Menu';
import type {
  Carousel,
  Container,
  ContainerKind,
  OpenedCallback,
  Overlay,
  TabControl,
  WorkspacePage,
} from './page';
import { fillWindow, menuIdIn, openWindow } from './popupWindows';
import { tabOf } from './tabStrip';
import { addWidgetFor, scrollToWidget } from './widgets';

/**
 * Counted over the registered slide entities: a fifth slide finds four of them, and the first one
 * goes.
 */
const mostSlides = 4;
/** A dialog is centred once the menu that opened it has gone. */
const dialogDelay = 500;
/** By then the element stands in its container, and is drawn. */
const registrationDelay = 600;

/**
 * Runs a workspace page: containers into which menus are opened, each menu once. Phone screens have no such
 * page; for them only the overlays can be called, and nothing is covered.
 */
export class WorkspaceManager {
  /** What the page brings along; a page with a workspace sets it before anything else. */
  page!: WorkspacePage;
  popupList: Window[] = [];
  /**
   * In the order of registration, which is why the first slide found here counts as the oldest.
   */
  uiEntityList: fn_UIEntity[] = [];
  flyerOpen: HTMLElement | null = null;
  isFirstCall = true;
  /**
   * Shared by the busy and the console cover: while one of them is up, the other is refused.
   */
  isRunning = false;
  ajaxBusyController: Overlay | null = null;
  ConsoleBusyController: Overlay | null = null;
  /** The last request that opened a container; the page of a new window asks for its content with them. */
  objMenu?: Menu;
  params?: unknown;
  successCallBack?: OpenedCallback;
  private uiContainerList: Container[] = [];

  /**
   * Forgets all windows, entities and containers, then registers what the page holds now. It is
   * for fresh markup: preparing a container adds listeners and elements, and would add them again
   * to one that has been prepared before.
   */
  PopulateContainerList(): true {
    this.popupList = [];
    this.uiEntityList = [];
    this.uiContainerList = [];
    for (const found of document.body.querySelectorAll<HTMLElement>('.container')) this.register(found);
    return true;
  }

  GetUIContainer(id: string): Container | undefined {
    return this.uiContainerList.find((container) => container.id === id);
  }

  /**
   * Takes a finished record as it is. Unlike `register` it prepares nothing, so the caller brings
   * the control in `data` if the kind needs one.
   */
  addContainer(container: Container): void {
    this.uiContainerList.push(container);
  }

  fn_GetUIEntityItem(menuId: MenuId): fn_UIEntity | null {
    return this.uiEntityList.find((entity) => entity.GetUIEntity(menuId)) ?? null;
  }

  /**
   * Compares beginnings only, so "5" also finds an entity with the id 55; the one registered first
   * wins.
   */
  fn_GetFirstUIEntityItem(menuId: MenuId): fn_UIEntity | undefined {
    return this.uiEntityList.find((entity) => String(entity.menuId).startsWith(String(menuId)));
  }

  /** A menu opens once and is brought to the front when asked for again; one with a window opens another. */
  AddUIEntity(menu: Menu, parameters?: unknown, onOpened?: OpenedCallback): void {
    const entity = this.fn_GetUIEntityItem(menu.menuId);
    if (!entity || entity.isPopup) {
      // Has to be stored before the opening, because `openWindow` is given the menu alone, without
      // parameters or callback.
      Object.assign(this, { objMenu: menu, params: parameters, successCallBack: onOpened });
      return this.fn_AddUIContainer(menu, parameters, onOpened);
    }
    this.bringToFront(entity);
    onOpened?.(menu, parameters, entity);
  }

  fn_AddUIContainer(menu: Menu, parameters?: unknown, onOpened?: OpenedCallback): void {
    const { page } = this;
    const id = menu.uiContainerId;
    const isGridded = !['MDC', 'NMDC', 'PC'].includes(id);
    // Opening a menu in a grid container changes the layout, so type D offers to save it. The
    // three ids above lie outside the grid and don't count.
    if (Global.applicationType === 'D' && !page.isLayoutChanged && isGridded) {
      page.LayoutController?.WSManagerVM.isSaveBtnVisible(true);
    }
    if (id === 'PC') return openWindow(this, menu);
    if (!document.getElementById(id)) {
      // A record may outlive its element. It is dropped here, or the new element would be paired
      // with the control of the old one.
      this.uiContainerList = this.uiContainerList.filter((container) => container.id !== id);
      if (Global.User.IsProductAllowed(String(menu.ProductId))) addWidgetFor(this, menu);
    }
    // Looked up again, because a widget may just have been added. If there is still none, as for a
    // product the user isn't allowed, the opening ends here and `onOpened` isn't called.
    const found = document.getElementById(id);
    page.grid.bindAgain();
    if (!found) return;
    scrollToWidget(found);
    // A container that nobody has registered so far is registered and prepared now, so its control
    // exists before the menu is added.
    this.CreateEntity(this.GetUIContainer(id) ?? this.register(found), menu, parameters, onOpened);
  }

  LoadPopUpResources(menu: Menu, parameters?: unknown, onOpened?: OpenedCallback): Promise<void> {
    return fillWindow(this, menu, parameters, onOpened);
  }

  /**
   * Works in two steps: the container's kind decides how the new element is placed, then the
   * entity is registered. A dialog tab is placed after 500 ms and registered after 600 ms, so the
   * order holds there too. The container's element must exist when this is called.
   */
  CreateEntity(
    container: Container,
    menu: Menu,
    parameters?: unknown,
    onOpened?: OpenedCallback,
    handle: Window | null = null,
  ): void {
    const menuId = menuIdIn(container, menu);
    // A container in a window of its own has that window's document as its context; without a
    // context the page itself is searched.
    const place = (container.context ?? document).getElementById(container.id)!;
    if (container.type === 'slide') this.makeRoomForSlide(place);
    const view = element('div', { id: String(menuId), className: 'menu', title: menu.menuHeader });
    const add = () => additions[container.type]?.(this, place, view, menu);
    if (container.type === 'dialog-tab') setTimeout(add, dialogDelay);
    else add();

    // The entity is listed before it is brought to the front, and the callback comes last, so it
    // can already find the entity through the manager.
    const register = () => {
      const entity = new fn_UIEntity({
        menuId,
        ParentContainerType: container.type,
        uiContainerId: container.id,
        uiContainerHandle: place,
        uiDOMHandle: handle,
        isPopup: container.type === 'popup',
        BrowserURL: menu.BrowserURL,
        ProductId: menu.ProductId,
      });
      this.uiEntityList.push(entity);
      this.bringToFront(entity);
      onOpened?.(menu, parameters, entity, handle);
    };
    // This one menu is registered at once, so its entity is there when the call returns. For the
    // others, lookups find nothing until the delay is over.
    if (String(menu.menuId) === C_S_MENU_OE_SPOT) register();
    else setTimeout(register, registrationDelay);
  }

  /**
   * What "front" means depends on the container: a tab is activated, a carousel goes to the slide,
   * a toggle pane is opened, and on type M a replace container hides its neighbour. An entity
   * without a container element is passed over.
   */
  bringToFront(entity: fn_UIEntity | undefined): void {
    const container = entity?.uiContainerHandle;
    if (!entity || !container) return;
    const control = this.GetUIContainer(entity.uiContainerId)?.data;
    const view = document.getElementById(String(entity.menuId));
    const slide = view?.closest<HTMLElement>('.slide');
    const tab = tabOfEntity(container, entity);
    if (tab) (control as TabControl | null)?.activate(tab);
    else if (entity.ParentContainerType === 'slide' && slide) (control as Carousel | null)?.goTo(slide);
    else if (entity.ParentContainerType === 'toggle') openPane(container);
    else if (entity.ParentContainerType === 'replace' && Global.applicationType === 'M') showAlone(container);
  }

  /**
   * Held on the manager so that adding a menu to a toggle container can open its pane from there.
   */
  openPane = openPane;

  /** Removes every entity whose id begins with the given one. */
  RemoveUIEntity(menuId: MenuId, container: HTMLElement | null): void {
    this.uiEntityList = this.uiEntityList.filter(
      (entity) => !String(entity.menuId).startsWith(String(menuId)),
    );
    // The entities have left the list by now, so whatever runs during the unloading no longer
    // finds them.
    this.page.ViewManager.UnloadView(container, menuId, '', '');
  }

  fn_RemoveUIContainer(menuId: MenuId, containerId: string): void {
    this.uiEntityList = this.uiEntityList.filter((entity) => !entity.GetUIEntity(menuId));
    const index = this.uiContainerList.findIndex((container) => container.id === containerId);
    // Without the check an unknown container would give -1, and `splice` would take out the last
    // record instead.
    if (index >= 0) this.uiContainerList.splice(index, 1);
  }

  ChangeTitle(menuId: MenuId, name: string): void {
    // The tab names its menu in `aria-controls`. The id is escaped, since a quote in it would
    // break the selector.
    const link = document.querySelector<HTMLElement>(`li[aria-controls="${CSS.escape(String(menuId))}"] a`);
    if (link) Object.assign(link, { textContent: name, title: name });
    const view = document.getElementById(String(menuId));
    // Two steps up from the view: its parent is the container, and the parent of that holds the
    // header. A missing view or header changes nothing.
    setTitle(headersUnder(view?.parentElement?.parentElement)[0], name);
  }

  RemoveSlideEntity(container: HTMLElement, menuId: MenuId): void {
    RemoveSlideEntity(this, container, menuId);
  }

  /**
   * Handles the first slide container below the given element. The slides get their new heights
   * before the carousel is redrawn.
   */
  UpdateSlide(within: HTMLElement): void {
    const container = within.querySelector<HTMLElement>('[container-type=slide]');
    if (!container) return;
    sizeSlides(container);
    (this.GetUIContainer(container.id)?.data as Carousel | null | undefined)?.redraw();
  }

  fn_OnSlideAfter(shown: HTMLElement, left: HTMLElement): void {
    fn_OnSlideAfter(this, shown, left);
  }

  loadXML(): Promise<void> {
    return applyLayoutFile(this);
  }

  ShowBusyIndicator(elementId: string): void {
    // When the cover is refused, the overlay from before is kept; otherwise it could no longer be
    // removed.
    this.ajaxBusyController = this.cover(elementId, 'blue-loader') ?? this.ajaxBusyController;
  }

  RemoveBusyIndicator(): void {
    this.uncover(this.ajaxBusyController);
  }

  ShowConsoleIndicator(elementId: string): void {
    this.ConsoleBusyController = this.cover(elementId) ?? this.ConsoleBusyController;
  }

  RemoveConsoleIndicator(): void {
    this.uncover(this.ConsoleBusyController);
  }

  /** One cover at a time. */
  private cover(elementId: string, loader?: 'blue-loader'): Overlay | undefined {
    const covered = document.getElementById(elementId);
    if (!covered || this.isRunning) return undefined;
    // With a loader the overlay gets opacity 1, without one 0.5. The flag is set afterwards, so it
    // stays false if covering throws.
    const overlay = this.page.cover(covered, { loader, opacity: loader ? 1 : 0.5 });
    this.isRunning = true;
    return overlay;
  }

  private uncover(overlay: Overlay | null): void {
    // Null means that this kind of cover was never put up, so a cover of the other kind must keep
    // the flag.
    if (!overlay) return;
    this.isRunning = false;
    overlay.remove();
  }

  /**
   * The record is listed first and then prepared. Preparation writes the control into the same
   * object, so later lookups see it. A kind without an entry in the table is merely recorded.
   */
  private register(found: HTMLElement): Container {
    const type = (found.getAttribute('container-type') ?? '') as ContainerKind;
    const container: Container = { id: found.id, context: null, type, data: null };
    this.uiContainerList.push(container);
    preparations[type]?.(found, container, this);
    return container;
  }

  private makeRoomForSlide(container: HTMLElement): void {
    const slides = this.uiEntityList.filter((entity) => entity.ParentContainerType === 'slide');
    if (slides.length >= mostSlides) this.RemoveSlideEntity(container, slides[0]!.menuId);
  }
}

/**
 * Gives undefined for the other kinds, which lets `bringToFront` go on to its next case.
 */
function tabOfEntity(container: HTMLElement, { ParentContainerType, menuId }: fn_UIEntity) {
  return ['tab', 'dialog-tab'].includes(ParentContainerType) ? tabOf(container, menuId) : undefined;
}

/** A phone has room for one of the two containers "C1" and "C2". */
function showAlone(container: HTMLElement): void {
  const other = document.getElementById(container.id === 'C2' ? 'C1' : 'C2');
  container.hidden = false;
  if (other) other.hidden = true;
}

logFailures(WorkspaceManager, 'com_UIManager');

/**
 * The one instance that the application shares. It has no `page` until a workspace sets it, so
 * opening and removing menus must wait for that.
 */
export const UIManager = new WorkspaceManager();
