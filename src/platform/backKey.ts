import { App } from '@capacitor/app';
import { isPhone } from './platform';

interface Action {
  priority: number;
  call(): void;
  /** The "Escape" of a keyboard does the same. */
  onEscape?: boolean;
}

/** An open sheet, picker or menu of the controls' library closes before the screens hear of the key. */
const openControl = 200;

const actions: Action[] = [];

/** The action of the highest priority; among equals the newest. */
function nextAction(): Action | undefined {
  const candidates = [...openControls(), ...actions];
  const highest = Math.max(...candidates.map((action) => action.priority));
  return candidates.findLast((action) => action.priority === highest);
}

const press = () => nextAction()?.call();

/** Dialogs and open controls hear of the key themselves, and close before a screen is left. */
function escape({ key, repeat, isComposing }: KeyboardEvent): void {
  if (key !== 'Escape' || repeat || isComposing) return;
  const action = nextAction();
  if (action?.onEscape) action.call();
}

function openControls(): Action[] {
  const offered: Action[] = [];
  const register = (_priority: number, call: () => void) => offered.push({ priority: openControl, call });
  document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
  return offered;
}

/** How many entries the app has put into the browser's history, so that its back button has somewhere to go. */
let steps = 0;

const stepOf = (state: unknown) => Number((state as { step?: number } | null)?.step ?? 0);

function addStep(): void {
  history.pushState({ step: ++steps }, '');
}

function listen(): void {
  // Before a dialog hears of it and is gone.
  addEventListener('keydown', escape, true);
  if (isPhone) return void App.addListener('backButton', press);
  steps = stepOf(history.state);
  addEventListener('popstate', (event) => {
    const step = stepOf(event.state);
    const wentBack = step < steps;
    steps = step;
    if (wentBack) press();
    if (steps === 0) addStep();
  });
}

/** The back key of a phone, and the back button of a browser. */
export const backKey = {
  listen,

  /** Returns the call that takes the action away again. */
  register(call: () => void, priority: number, { onEscape = false } = {}): () => void {
    const action = { call, priority, onEscape };
    actions.push(action);
    return () => {
      const index = actions.indexOf(action);
      if (index >= 0) actions.splice(index, 1);
    };
  },

  /** A browser goes back only over entries of its own history: add one for each screen that opens. */
  screenOpened(): void {
    if (!isPhone) addStep();
  },

  /** Leaves the page for the one before it; a browser without one stays. */
  leavePage(): void {
    history.go(-(steps + 1));
  },
};
