/*
 * Starts a page of its own for one chart, without the rest of the app. It fills the shared
 * services, picks a view from the address and the window size, and joins both to a ChartFeed. The
 * Vue app is mounted before loading begins, so progress and failure can appear on the page.
 * Loading then runs in open(), which a retry may repeat.
 */
import { IonicVue } from '@ionic/vue';
import { createApp, h } from 'vue';
import { LoadApplicationConfiguration } from './core/masters';
import { createManagers, setAddresses } from './core/objInit';
import { Global } from './core/Global';
import { logFailure } from './core/logFailures';
import { ModalDialogService, PopupLayer } from './core/services/dialogs';
import { localStorageService } from './core/services/localStorageService';
import { marketItemservice } from './core/services/marketItemservice';
import { PopupService } from './core/services/PopupService';
import { loadSettings } from './core/settings';
import { TopicBus } from './core/TopicBus';
import { ViewGlobal } from './core/ViewGlobal';
import { ChartFeed } from './market/charts/ChartFeed';
import {
  AdvancedView,
  BasicView,
  ChartDataTypes,
  type DeviceKind,
  PointerGuideViewTypes,
} from './market/charts/layer';
import BasicChart from './templates/chartPage/BasicChart.vue';
import ChartPage from './templates/chartPage/ChartPage.vue';
import './templates/styles/base.css';

/**
 * The page that shows one scrip in the interactive chart, or small. Its address says which, names the scrip, and who
 * looks at it.
 */
const parameters = new URLSearchParams(location.search);

/** By the room that the page has: a device may give it a part of its screen only. */
const device: DeviceKind = Math.min(innerWidth, innerHeight) < 600 ? 'M' : innerWidth < 1200 ? 'T' : 'D';

Global.pubsub = new TopicBus((topic, error) => logFailure(error, topic, 'chart'));
Global.Popup = new PopupService();
Global.AppMsgBoxTitle = 'Chart';
ViewGlobal.Popup = new PopupLayer();
ViewGlobal.ModalDialog = new ModalDialogService();
ViewGlobal.LocalStorage = new localStorageService();
// The channel's module is imported only when this function is called, which keeps it out of the
// page's first load.
ViewGlobal.MarketDataService = new marketItemservice(
  async () => new (await import('./channel/fn_WCFComm')).fn_WCFComm(),
);
createManagers();
// Global.User is undefined until start-up supplies it, so this has to stay behind createManagers.
Global.User.UserId = parameters.get('uid') ?? '';

/**
 * Any mode other than "basic", or none, gives the interactive chart. A window of 800 by 500 counts
 * as "M", because its shorter side is under 600.
 */
const view = parameters.get('mode') === 'basic' ? new BasicView(device) : new AdvancedView(device);
if (view instanceof AdvancedView && device === 'M') {
  view.advChartGuideViewStyle = PointerGuideViewTypes.Collapsed;
}
const feed = new ChartFeed(view);

async function open(): Promise<void> {
  try {
    // The order matters: settings come before the addresses, and both before the configuration is
    // requested.
    await loadSettings();
    setAddresses();
    await LoadApplicationConfiguration();
    // Not awaited, so the chart does not wait for the channel to be ready.
    void ViewGlobal.MarketDataService.InitializeWCFComm();
    const isIntraday = parameters.get('interval') === 'MIN';
    const type = isIntraday ? ChartDataTypes.Intraday : ChartDataTypes.Historical;
    // A missing, zero or non-numeric period becomes 1. Intraday multiplies it by 60, so 5 gives
    // 300; a historical chart passes 1 whatever the period.
    const period = Number(parameters.get('period')) || 1;
    const [segment, token] = [parameters.get('mktsegid') ?? '', parameters.get('tkn') ?? ''];
    await feed.open(segment, token, type, isIntraday ? period * 60 : 1);
  } catch {
    feed.fail();
  }
}

/**
 * When the feed reports that it has nothing to retry, the whole start is run again, settings
 * included.
 */
const onRetry = () => feed.retry() || open();
const app = createApp({
  render: () =>
    view instanceof AdvancedView
      ? h(ChartPage, { view, feed, onRetry })
      : h(BasicChart, { view, feed, onRetry }),
});
app.use(IonicVue, { mode: 'ios', animated: !matchMedia('(prefers-reduced-motion: reduce)').matches });
app.mount('#app');
// Needs no catch of its own, since open() turns a failed step into feed.fail().
void open();
