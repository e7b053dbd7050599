/*
 * Readies a container for its menus, once, when the manager registers it; the container's kind
 * picks the function from the table at the end. Tab and slide containers store a control in their
 * record's `data`, through which the manager later activates, refreshes or removes things. The
 * other kinds need just markup, a class or a click listener. Openness of a toggle pane is kept in
 * its listener, so `openPane` asks for it with an event instead of changing the element.
 */
import { element, headersUnder, setTitle } from './elements';
import { toggleFlyer } from './flyers';
import type { Container, WorkspacePage } from './page';
import { menuIdOf } from './tabStrip';
import type { WorkspaceManager } from './UIManager';

type Prepare = (container: HTMLElement, record: Container, manager: WorkspaceManager) => void;

const TabifyContainer: Prepare = (container, record, manager) => {
  for (const button of container.querySelectorAll<HTMLElement>('.scroller-button')) button.hidden = true;
  makeTabs(container, record, manager.page, {
    sortable: true,
    beforeView: (text) => setTitle(headersUnder(container.parentElement)[0], text),
  });
};

const TabifyPopupContainer: Prepare = (container, record, manager) => {
  // The dialog's frame stays hidden until a menu is added, which opens the dialog.
  if (container.parentElement) container.parentElement.hidden = true;
  makeTabs(container, record, manager.page, {
    sortable: false,
    afterView: (text) => {
      const frame = container.parentElement?.parentElement?.parentElement;
      const title = frame?.querySelector('div span');
      if (title && !['NMDC', 'MDC'].includes(container.id)) title.textContent = text;
    },
  });
};

/**
 * The class turns the list into a header, so that `headersUnder` finds it.
 */
const ReplaceableContainer: Prepare = (container) =>
  container.querySelector('ul')?.classList.add('container-header');

/** Its dialog is opened together with a menu. */
const DialogContainer: Prepare = (container) => (container.hidden = true);

/**
 * The footer's height is taken off the slides by `sizeSlides`, and `fn_OnSlideAfter` fills the
 * element marked `slideHeader` after each change of slide.
 */
const SlidifyContainer: Prepare = (container, record, manager) => {
  container.append(element('div', { className: 'sliderFooter' }));
  for (const header of headersUnder(container.parentElement)) {
    header.classList.add('ui-widget-header', 'slideHeader');
  }
  const list = container.querySelector('ul');
  // Without a list `data` stays null, and later calls to the carousel are skipped.
  if (list) record.data = manager.page.carousel(list, (...slides) => manager.fn_OnSlideAfter(...slides));
};

const FlipifyContainer: Prepare = (container, _record, manager) => {
  const list = container.querySelector('ul');
  if (list) manager.page.flip(list);
};

const WidgetContainer: Prepare = (container, _record, manager) => {
  const look = {
    horizontal: container.getAttribute('flyer-hposition'),
    vertical: container.getAttribute('flyer-vposition'),
    fixed: container.getAttribute('flyer-behavior') === 'fixed',
  };
  const button = container.querySelector<HTMLElement>('.widgetBtn');
  const click = (event: Event) => toggleFlyer(manager, container, look, event);
  // The first click may fall anywhere on the widget, later ones on its button only.
  const first = (event: Event) => {
    // Until `toggleFlyer` returns something truthy, the whole widget goes on listening. The click
    // that ends this isn't handled twice: it has already passed the button when the button gets
    // its listener.
    if (!click(event)) return;
    container.removeEventListener('click', first);
    button?.addEventListener('click', click);
  };
  container.addEventListener('click', first);
};

interface TabRules {
  sortable: boolean;
  beforeView?: (text: string) => void;
  afterView?: (text: string) => void;
}

/**
 * `beforeView` runs for each tab shown, `afterView` only once a view has been loaded, so a tab
 * whose menu has no controller leaves the dialog's title as it was.
 */
function makeTabs(container: HTMLElement, record: Container, page: WorkspacePage, rules: TabRules): void {
  const { MenuManager, ViewManager } = page;
  record.data = page.tabs(container, {
    sortable: rules.sortable,
    shown(tab) {
      const menuId = menuIdOf(tab);
      const text = tab.querySelector('a')?.textContent ?? '';
      rules.beforeView?.(text);
      const controller = MenuManager.ControllerList.getItem(menuId);
      // The tab can be shown before its menu has a controller; there is no view to load then.
      if (!controller) return;
      controller.ApplyFixedHeader?.();
      ViewManager.LoadView(container, menuId, false, true);
      rules.afterView?.(text);
    },
    // Shows no new menu, hence the empty id; the last argument names the one being left.
    leaving: (tab) => ViewManager.LoadView(container, '', false, true, menuIdOf(tab)),
  });
}

const slideTime = 100;

const ToggleContainer: Prepare = (container) => {
  container.querySelector('ul')?.classList.add('ui-widget-header');
  const button = element('button', { type: 'button', id: 'toggle', className: 'toggle' });
  container.prepend(button);
  let open = false;
  button.addEventListener('click', (event) => {
    // A real click is no CustomEvent and asks for nothing, so it switches the pane. The event from
    // `openPane` asks for true, which keeps an open pane open.
    const asked =
      event instanceof CustomEvent ? (event.detail as { showorhide?: boolean }).showorhide : undefined;
    open = asked ?? !open;
    button.className = open ? 'toggleActive' : 'toggle';
    container.style.transition = `left ${slideTime}ms`;
    container.style.left = open ? '5%' : '100%';
    // The pane changes only when the slide of 100 ms is over. `open` is read at that moment, so
    // after two quick clicks the later state counts.
    setTimeout(() => {
      const pane = container.querySelector<HTMLElement>('.toggleContent');
      if (pane) pane.hidden = !open;
    }, slideTime);
  });
};

/** What each kind of container needs before a menu can open in it. */
export const preparations: Partial<Record<string, Prepare>> = {
  tab: TabifyContainer,
  'dialog-tab': TabifyPopupContainer,
  replace: ReplaceableContainer,
  dialog: DialogContainer,
  'dialog-replace': DialogContainer,
  slide: SlidifyContainer,
  flip: FlipifyContainer,
  toggle: ToggleContainer,
  widget: WidgetContainer,
};

/**
 * Goes through the button so that the listener's own `open` stays in step. Such an event doesn't
 * bubble, so listeners on the container don't see it. Without a prepared button nothing happens.
 */
export function openPane(container: HTMLElement): void {
  const button = container.querySelector('.toggle, .toggleActive');
  button?.dispatchEvent(new CustomEvent('click', { detail: { showorhide: true } }));
}
