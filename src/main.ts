import { IonicVue } from '@ionic/vue';
import { createApp } from 'vue';
import { AppRun } from './app/AppRun';
import { router } from './app/navigation';
import { startApp } from './app/startUp';
import App from './templates/frame/App.vue';
import './templates/styles/base.css';

AppRun();
createApp(App).use(IonicVue, { mode: 'ios', swipeBackEnabled: false }).use(router).mount('#app');
void startApp();
