import { reactive } from 'vue';
import { Global } from '@/core/Global';
import { logFailure, messageOf } from '@/core/logFailures';
import { AjaxCall } from '@/core/gateway';
import { objInit } from '@/core/objInit';
import { loadSettings, settings } from '@/core/settings';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { menus } from '../menus';
import { applyConfiguration } from './applyConfiguration';
import { CreateStates } from './CreateStates';
import { GetGeoLocation } from './deviceFacts';
import { fn_ParseTabMenus } from './fn_ParseTabMenus';

/** How far the start has come; the page shows it until a first screen stands. */
export const start = reactive({ state: 'starting' as 'starting' | 'failed' | 'running', problem: '' });

/** Loads all that the first screen needs and opens it. A start that failed can be run again. */
export async function LoadDataAfterNWAvailable(): Promise<void> {
  start.state = 'starting';
  try {
    await loadSettings();
    void GetGeoLocation();
    await objInit.GetXmlConfig();
    // The exchanges are asked for with the built-in guest template, everything after with the configured one.
    const exchanges = ViewGlobal.MarketDataService.Init();
    applyConfiguration();
    await exchanges;
    await LoadMenuAfterGlobalDownload();
    CreateStates(menus.getMenus());
    start.state = 'running';
  } catch (error) {
    logFailure(error, 'LoadDataAfterNWAvailable', 'app');
    start.problem = messageOf(error);
    start.state = 'failed';
  } finally {
    Device.splash.hide();
  }
}

async function LoadMenuAfterGlobalDownload(): Promise<void> {
  menus.loadMemberContactDetails();
  AjaxCall(Global.URL_ZENTRAWCF, 'GetCMOTMenus', '', fn_ParseTabMenus);
  Global.CMOTAllowed = settings().vendorPricesBeforeLogin ? '1' : '0';
  await menus.loadMenus();
}
