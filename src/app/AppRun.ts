/*
 * Wires up the app at its start: the shared services go into Global and ViewGlobal, the topic
 * listeners are attached to the bus, and the device's ready event then leads on to
 * OnPlatformReady. Two things wait longer, for startIsOver: the watch on the day and the channel
 * that polls prices.
 */
import { watchNews } from '@/channel/accountNews';
import type { fn_WCFComm } from '@/channel/fn_WCFComm';
import { Global } from '@/core/Global';
import { loadOnceOnline } from '@/core/loadScript';
import { logFailure } from '@/core/logFailures';
import { watchDay } from '@/core/newDay';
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
import { watchOrders } from '@/orders/orderNews';
import { Device } from '@/platform/Device';
import { onScreenChange, State, viewHistory } from '@/core/navigation';
import { SaveUserUDIDKey } from './notifications/SaveUserUDIDKey';
import { onTopicSubscription } from './notifications/topics';
import { startIsOver } from './start/firstScreen';
import { onNews, onOnlineMessage } from './start/messageToasts';
import { OnPlatformReady } from './start/OnPlatformReady';
import { classifyDevice, OnStateChangeSuccess } from './start/rootValues';
import { startSessionCheck } from './start/startSessionCheck';
import { bringVendorPrices } from './start/vendorPrices';

/**
 * The import runs only when this is called, so the channel's code stays out of the start; the type
 * import above is erased and loads nothing.
 */
const fetchPollingChannel = () => import('@/channel/fn_WCFComm');

/** The channel that polls prices before login. */
async function createPollingChannel(): Promise<fn_WCFComm> {
  // Even a caller that asks early gets its channel only after the start; until then its code is
  // not requested.
  await startIsOver;
  const { fn_WCFComm } = await loadOnceOnline(fetchPollingChannel);
  return new fn_WCFComm();
}

/** Puts the shared services in place and waits for the device. Runs once, before anything else of the app. */
export function AppRun(): void {
  // Must be set before subscribeTopics(), which subscribes on it directly.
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
  // Takes the function and not a channel, because making one is asynchronous and has to wait for
  // the start.
  ViewGlobal.MarketDataService = new marketItemservice(createPollingChannel);

  classifyDevice();
  subscribeTopics();
  onScreenChange(OnStateChangeSuccess);
  bringVendorPrices();
  // Registered last, so the services and subscriptions above are in place when the handler runs.
  // AppRun itself returns without waiting for it.
  Device.on('ready', () => void OnPlatformReady());
}

function subscribeTopics(): void {
  watchOrders();
  watchNews();
  // Only then is it known whose day it is.
  void startIsOver.then(watchDay);
  Global.pubsub.subscribe('OLRES', onOnlineMessage);
  Global.pubsub.subscribe('NEWSRES', onNews);
  Global.pubsub.subscribe('StartSessionCheck', startSessionCheck);
  // SaveUserUDIDKey takes the kind as its first argument, so the topic is dropped here; the
  // handlers passed by name receive the bus's arguments as they come.
  Global.pubsub.subscribe('REGKEYSAVE', (_topic, kind) => SaveUserUDIDKey(kind));
  Global.pubsub.subscribe('TopicSubscription', onTopicSubscription);
}
