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
import { DeviceOffline, loadScript, onceOnline } from '@/core/loadScript';
import { logFailure } from '@/core/logFailures';
import { onShow } from '@/core/navigation';
import { ViewGlobal } from '@/core/ViewGlobal';
import ScreenMissing from '@/templates/frame/ScreenMissing.vue';
import ScreenWaiting from '@/templates/frame/ScreenWaiting.vue';
import StartScreen from '@/templates/frame/StartScreen.vue';
import { controllers } from './controllers';
import { ScreenLife } from './screenLife';
import { hasTemplate, loadTemplate } from './templates';

interface Screen {
  name: string;
  title: string;
  template: string;
  controller: string;
}

interface Loaded {
  template: Component;
  life: ScreenLife;
}

/**
 * Makes the component of a route. It loads the screen when it is first shown, makes its controller, tells it
 * when the screen comes and goes, and hands it to the template as `screen`.
 */
export function screenHost(screen: Screen): Component {
  if (!controllers[screen.controller] || !hasTemplate(screen.template)) {
    ViewGlobal.missingScreens.add(screen.name);
  }
  return defineComponent({
    name: screen.name,
    setup() {
      const state = shallowRef<Loaded | 'loading' | 'failed' | 'missing'>('loading');
      let visible = false;
      let left = false;
      let dropped = false;
      let fetchFailed = false;
      let life: ScreenLife | undefined;

      async function load(): Promise<void> {
        if (life) return;
        state.value = 'loading';
        try {
          const [template, Controller] = await fetchScreen();
          // On its way out a page must stay what it is, or its new content would never be taken away.
          if (dropped || left || life) return;
          if (!template || !Controller) {
            state.value = 'missing';
            return;
          }
          life = new ScreenLife(new Controller(), screen.name);
          state.value = { template, life };
          if (visible) show();
        } catch (error) {
          state.value = 'failed';
          if (error instanceof DeviceOffline) onceOnline(() => void load());
          else logFailure(error, 'screenHost', screen.name);
        }
      }

      async function fetchScreen() {
        const controller = controllers[screen.controller];
        fetchFailed = false;
        try {
          return await Promise.all([loadTemplate(screen.template), controller && loadScript(controller)]);
        } catch (error) {
          fetchFailed = !(error instanceof DeviceOffline);
          throw error;
        }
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
        const comesBack = left;
        left = false;
        if (!life) return void (comesBack && load());
        if (screen.name.includes('.')) onShow.screen = life;
        life.enter();
      }

      function hide(): void {
        visible = false;
        left = true;
        if (onShow.screen === life) onShow.screen = undefined;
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
        // The shell has no title and no menu to show yet: the start goes on.
        if (now !== 'failed' && !screen.name.includes('.')) return h(StartScreen, { state: 'starting' });
        return h(ScreenWaiting, { title: screen.title, failed: now === 'failed', onRetry: retry });
      };
    },
  });
}
