import { reactive } from 'vue';
import { Global } from '@/core/Global';
import { logFailure, messageOf } from '@/core/logFailures';
import { request } from '@/core/request';
import { distrustCopies } from '@/core/deviceCopies';
import { loadOnceOnline } from '@/core/loadScript';
import { objInit } from '@/core/objInit';
import { loadSettings, settings } from '@/core/settings';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { menus } from '@/core/services/menuItemService';
import { applyConfiguration } from './applyConfiguration';
import { CreateStates } from './CreateStates';
import { GetGeoLocation } from './deviceFacts';
import { startIsOver } from './firstScreen';
import { fn_ParseTabMenus } from './fn_ParseTabMenus';

/** How far the start has come; the page shows it until a first screen stands. */
export const start = reactive({
  state: 'starting' as 'starting' | 'slow' | 'failed' | 'running',
  problem: '',
});

/** So long a start may take before the client hears why nothing happens, and may begin again. */
const patience = 8000;

const steps = [loadSettings, loadMasters, applyConfiguration, LoadMenuAfterGlobalDownload];

let lastRun = 0;

/** Loads all that the first screen needs and opens it. A start that failed or is slow can be run again. */
export async function LoadDataAfterNWAvailable(): Promise<void> {
  const run = ++lastRun;
  start.state = 'starting';
  const slow = setTimeout(() => tell('slow'), patience);
  try {
    for (const step of steps) {
      await step();
      // The client has begun again: this start must not change anything under the next one.
      if (run !== lastRun) return;
    }
    CreateStates(menus.getMenus());
    start.state = 'running';
  } catch (error) {
    if (run !== lastRun) return;
    logFailure(error, 'LoadDataAfterNWAvailable', 'app');
    distrustCopies();
    start.problem = messageOf(error);
    tell('failed');
  } finally {
    clearTimeout(slow);
  }
}

/** What is wrong can't be read under the phone's start picture. */
function tell(state: 'slow' | 'failed'): void {
  start.state = state;
  Device.splash.hide();
}

/** The exchanges are asked for with the built-in guest template, everything after with the configured one. */
async function loadMasters(): Promise<void> {
  void GetGeoLocation();
  await ViewGlobal.MarketDataService.Init(objInit.GetXmlConfig());
}

async function LoadMenuAfterGlobalDownload(): Promise<void> {
  if (Global.dConfigMaster.BACKOFFICE_VENDOR) void askBackOffice();
  menus.loadMemberContactDetails();
  void request('main', 'GetCMOTMenus', '', { forAnyone: true, read: fn_ParseTabMenus });
  Global.CMOTAllowed = settings().vendorPricesBeforeLogin ? '1' : '0';
  await menus.loadMenus();
}

const fetchBackOffice = () => import('@/backoffice/configuration/GetBackOfficeConfig');

/** Reports ask again for what they miss, so the first screen needn't wait for the script either. */
async function askBackOffice(): Promise<void> {
  await startIsOver;
  const script = await loadOnceOnline(fetchBackOffice).catch(() => undefined);
  await script?.GetBackOfficeConfig();
}
