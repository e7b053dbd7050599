import { reactive } from 'vue';
import { Global } from '@/core/Global';
import { logFailure, messageOf } from '@/core/logFailures';
import { objInit } from '@/core/objInit';
import { loadSettings } from '@/core/settings';
import { ViewGlobal } from '@/core/ViewGlobal';
import { menus } from './menus';
import { AddStates } from './navigation';

/** How far the start has come; the page shows it until a first screen stands. */
export const start = reactive({ state: 'starting' as 'starting' | 'failed' | 'running', problem: '' });

/** Loads all that the first screen needs and opens it. A start that failed can be run again. */
export async function startApp(): Promise<void> {
  start.state = 'starting';
  try {
    await loadSettings();
    await objInit.GetXmlConfig();
    await ViewGlobal.MarketDataService.Init();
    await menus.loadMenus();
    CreateStates();
    start.state = 'running';
  } catch (error) {
    logFailure(error, 'startApp', 'app');
    start.problem = messageOf(error);
    start.state = 'failed';
  }
}

function CreateStates(): void {
  menus.getMenus().forEach(AddStates);
  const first = ViewGlobal.LocalStorage.get('Walkthrough', Global.QuickTourInfo) === '0';
  ViewGlobal.State.go(first ? 'Main.QuickTour' : 'Main.Login');
}
