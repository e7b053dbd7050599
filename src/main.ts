import { IonicVue } from '@ionic/vue';
import { createApp } from 'vue';
import { AppRun } from './app/AppRun';
import { installDirectives } from './app/controls/directives';
import { router } from './app/navigation';
import { startApp } from './app/startUp';
import App from './templates/frame/App.vue';
import './templates/styles/base.css';

AppRun();
createApp(App)
  .use(IonicVue, { mode: 'ios', swipeBackEnabled: false })
  .use(router)
  .use(installDirectives)
  .mount('#app');
void startApp();
