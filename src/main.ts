import { IonicVue } from '@ionic/vue';
import { createApp } from 'vue';
import { AppRun } from './app/AppRun';
import { installDirectives } from './app/fields/directives';
import { router } from './core/navigation';
import { logFailure } from './core/logFailures';
import App from './templates/frame/App.vue';
import './templates/styles/base.css';

const app = createApp(App);
app.config.errorHandler = (error, _component, place) => {
  logFailure(error, place, 'app');
  reportError(error);
};

AppRun();
app.use(IonicVue, {
  mode: 'ios',
  swipeBackEnabled: false,
  // The app has one rule for the back key, which also closes what the controls have opened.
  hardwareBackButton: false,
  animated: !matchMedia('(prefers-reduced-motion: reduce)').matches,
});
app.use(router).use(installDirectives).mount('#app');
