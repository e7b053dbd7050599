import { fn_WCFComm } from '@/channel/fn_WCFComm';
import { Global } from '@/core/Global';
import { logFailure } from '@/core/logFailures';
import { AdvertiseService } from '@/core/services/AdvertiseService';
import { ConnectivityMonitor } from '@/core/services/ConnectivityMonitor';
import { ModalDialogService, PopupLayer } from '@/core/services/dialogs';
import { localStorageService } from '@/core/services/localStorageService';
import { marketItemservice } from '@/core/services/marketItemservice';
import { PopupService } from '@/core/services/PopupService';
import { ProgressService } from '@/core/services/ProgressService';
import { ToastMessageService } from '@/core/services/ToastMessageService';
import { TopicBus } from '@/core/TopicBus';
import { ViewGlobal } from '@/core/ViewGlobal';
import { State, viewHistory } from './navigation';

/** Puts the shared services in place. Runs once, before anything else of the app. */
export function AppRun(): void {
  Global.pubsub = new TopicBus((topic, error) => logFailure(error, topic, 'pubsub'));
  Global.Popup = new PopupService();
  Global.ToastMessage = new ToastMessageService();
  Global.AdvertiseService = new AdvertiseService();

  ViewGlobal.State = State;
  ViewGlobal.viewHistory = viewHistory;
  ViewGlobal.Progress = new ProgressService();
  ViewGlobal.Popup = new PopupLayer();
  ViewGlobal.ModalDialog = new ModalDialogService();
  ViewGlobal.LocalStorage = new localStorageService();
  ViewGlobal.NetWorkCheck = new ConnectivityMonitor();
  ViewGlobal.MarketDataService = new marketItemservice(() => new fn_WCFComm());

  classifyDevice(window.innerWidth, window.innerHeight);
}

function classifyDevice(width: number, height: number): void {
  const [shorter, longer] = width < height ? [width, height] : [height, width];
  const phone = shorter <= 720 && longer <= 1300;
  Global.applicationType = phone ? Global.MOBILE : Global.TABLET;
  Global.DeviceType = phone ? 'MOBILE' : 'TABLET';
}
