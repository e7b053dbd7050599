import {
  type Component,
  defineComponent,
  h,
  nextTick,
  onActivated,
  onBeforeUnmount,
  onDeactivated,
  onMounted,
  shallowRef,
} from 'vue';
import { logFailure } from '@/core/logFailures';
import ScreenMissing from '@/templates/frame/ScreenMissing.vue';
import ScreenWaiting from '@/templates/frame/ScreenWaiting.vue';
import { controllers, type ScreenController } from './controllers';
import { loadTemplate } from './templates';

export interface Screen {
  name: string;
  title: string;
  template: string;
  controller: string;
}

interface Loaded {
  template: Component;
  controller: ScreenController;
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
      let onShow = false;
      let entered: ScreenController | undefined;

      async function load(): Promise<void> {
        state.value = 'loading';
        try {
          const [template, controller] = await Promise.all([
            loadTemplate(screen.template),
            controllers[screen.controller]?.(),
          ]);
          state.value = template && controller ? { template, controller: new controller() } : 'missing';
        } catch (error) {
          logFailure(error, 'screenHost', screen.name);
          state.value = 'failed';
        }
        const loaded = state.value;
        if (typeof loaded === 'object') loaded.controller.loaded?.();
        enter();
      }

      function enter(): void {
        const loaded = state.value;
        if (!onShow || entered || typeof loaded !== 'object') return;
        const controller = (entered = loaded.controller);
        controller.entering?.();
        void nextTick(() => {
          if (entered === controller) controller.entered?.();
        });
      }

      function show(): void {
        onShow = true;
        enter();
      }

      function leave(): void {
        onShow = false;
        const controller = entered;
        entered = undefined;
        controller?.leaving?.();
        controller?.left?.();
      }

      onMounted(show);
      onActivated(show);
      onDeactivated(leave);
      onBeforeUnmount(() => {
        leave();
        const loaded = state.value;
        if (typeof loaded === 'object') loaded.controller.destroyed?.();
      });
      void load();

      return () => {
        const now = state.value;
        if (typeof now === 'object') return h(now.template, { screen: now.controller });
        if (now === 'missing') return h(ScreenMissing, { title: screen.title });
        return h(ScreenWaiting, { title: screen.title, failed: now === 'failed', onRetry: load });
      };
    },
  });
}
