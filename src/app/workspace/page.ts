import type { fn_HashTable } from '@/core/fn_HashTable';
import type { fn_UIEntity } from './fn_UIEntity';
import type { Menu, MenuId } from './Menu';

export type ContainerKind =
  | 'tab'
  | 'dialog-tab'
  | 'replace'
  | 'dialog'
  | 'dialog-replace'
  | 'slide'
  | 'flip'
  | 'toggle'
  | 'widget'
  | 'popup';

/** A place of the page that menus open in. */
export interface Container {
  id: string;
  /** The document of a window that has one of its own. */
  context: Document | null;
  type: ContainerKind;
  /** The control that shows the container's entities, where it has one. */
  data: TabControl | Carousel | null;
}

export type OpenedCallback = (
  menu: Menu,
  parameters: unknown,
  entity: fn_UIEntity,
  handle?: Window | null,
) => void;

export interface TabControl {
  activate(tab: HTMLElement): void;
  /** Takes up tabs that were added or removed. As long as there are any, one is active. */
  refresh(): void;
}

export interface Carousel {
  current(): HTMLElement | undefined;
  goTo(slide: HTMLElement): void;
  /** False when the slide stays. */
  remove(slide: HTMLElement): boolean;
  /** Takes up slides that were added, and their pictures in the pager. */
  reload(pictureOf: (slide: HTMLElement) => string): void;
  redraw(): void;
}

export interface Overlay {
  remove(): void;
}

interface DialogLook {
  title: string;
  modal: boolean;
  width: number;
  /** Left out: as high as the content. */
  height?: number;
  minHeight?: number;
  maxWidth?: number;
  resizable: boolean;
  closeOnEscape: boolean;
  onClose(): void;
}

/** Position and size in cells of the grid, counted from 1. */
export interface GridPlace {
  col: number;
  row: number;
  size_x: number;
  size_y: number;
}

interface ViewController {
  ApplyFixedHeader?(): void;
  InitializeView(): void;
}

/** What a page with a workspace brings along. Phone screens have none. */
export interface WorkspacePage {
  MenuManager: {
    ControllerList: fn_HashTable<ViewController>;
    /** The client's own layout: menu ids joined by "$", by container id. */
    dcDefaultMenuMappings: fn_HashTable<string>;
    InvokeMenu(menuId: MenuId, parameters: unknown, callback: unknown, containerId: string): void;
    GetMenuItem(menuId: MenuId): Menu | undefined;
  };
  ViewManager: {
    /** Shows one menu's view and leaves another's. */
    LoadView(container: HTMLElement, shown: MenuId, a: false, b: true, left?: MenuId): void;
    UnloadView(container: HTMLElement | null, menuId: MenuId, a: '', b: ''): void;
  };
  grid: {
    places(): GridPlace[];
    add(widget: HTMLElement, place: GridPlace): void;
    bindAgain(): void;
  };
  LayoutController?: { WSManagerVM: { isSaveBtnVisible(visible: boolean): void } };
  isLayoutChanged: boolean;
  SelectedLayout?: GridPlace & { id: string };

  tabs(
    container: HTMLElement,
    options: {
      sortable: boolean;
      shown(tab: HTMLElement): void;
      leaving(tab: HTMLElement): void;
    },
  ): TabControl;
  carousel(list: HTMLElement, onChange: (shown: HTMLElement, left: HTMLElement) => void): Carousel;
  flip(list: HTMLElement): void;
  openDialog(element: HTMLElement, look: DialogLook): void;
  cover(element: HTMLElement, look: { loader?: 'blue-loader'; opacity: number }): Overlay;
  setPaneHeight?(pane: 'north' | 'south', height: number): void;
}
