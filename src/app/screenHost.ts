import {
  type Component,
  defineComponent,
  h,
  onActivated,
  onBeforeUnmount,
  onDeactivated,
  onMounted,
  shallowRef,
} from 'vue';
import { logFailure } from '@/core/logFailures';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import ScreenMissing from '@/templates/frame/ScreenMissing.vue';
import ScreenWaiting from '@/templates/frame/ScreenWaiting.vue';
import { controllers } from './controllers';
import { ScreenLife } from './screenLife';
import { loadTemplate } from './templates';

export interface Screen {
  name: string;
  title: string;
  template: string;
  controller: string;
}

interface Loaded {
  template: Component;
  life: ScreenLife;
}

/** Screens whose scripts have arrived in this run. */
const arrived = new Set<string>();

/** A phone has all scripts with it. A browser may have to fetch them first. */
const canFetch = () => Device.isPhone || ViewGlobal.isNetworkAvailable;

/** The screen that came on show last, without the frame around it. */
let onShow: ScreenLife | undefined;

/** Lets the screen on show take up what was handed over to it, as if it had been opened anew. */
export function reenterScreen(): void {
  onShow?.leave();
  onShow?.enter();
}

/**
 * Makes the component of a route. It loads the screen when it is first shown, makes its controller, tells it
 * when the screen comes and goes, and hands it to the template as `screen`.
 */
export function screenHost(screen: Screen): Component {
  return defineComponent({
    name: screen.name,
    setup() {
      const state = shallowRef<Loaded | 'loading' | 'failed' | 'missing'>('loading');
      let visible = false;
      let dropped = false;
      let fetchFailed = false;
      let life: ScreenLife | undefined;

      async function load(): Promise<void> {
        if (!arrived.has(screen.name) && !canFetch()) {
          state.value = 'failed';
          return;
        }
        state.value = 'loading';
        try {
          const [template, Controller] = await fetchScreen();
          if (dropped) return;
          if (!template || !Controller) {
            state.value = 'missing';
            return;
          }
          life = new ScreenLife(new Controller(), screen.name);
          state.value = { template, life };
          if (visible) show();
        } catch (error) {
          logFailure(error, 'screenHost', screen.name);
          state.value = 'failed';
        }
      }

      async function fetchScreen() {
        fetchFailed = true;
        const parts = await Promise.all([loadTemplate(screen.template), controllers[screen.controller]?.()]);
        fetchFailed = false;
        arrived.add(screen.name);
        return parts;
      }

      /**
       * A browser that failed to fetch a script never asks for it again on the same page, and after an update
       * of the app the old scripts are gone: both need the page anew.
       */
      function retry(): void {
        if (fetchFailed) location.reload();
        else void load();
      }

      function show(): void {
        visible = true;
        if (!life) return;
        if (screen.name.includes('.')) onShow = life;
        life.enter();
      }

      function hide(): void {
        visible = false;
        if (onShow === life) onShow = undefined;
        life?.leave();
      }

      onMounted(show);
      onActivated(show);
      onDeactivated(hide);
      onBeforeUnmount(() => {
        hide();
        dropped = true;
        life?.end();
      });
      void load();

      return () => {
        const now = state.value;
        if (typeof now === 'object') return h(now.template, { screen: now.life.controller });
        if (now === 'missing') return h(ScreenMissing, { title: screen.title });
        return h(ScreenWaiting, { title: screen.title, failed: now === 'failed', onRetry: retry });
      };
    },
  });
}
