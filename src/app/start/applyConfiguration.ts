/*
 * Copies the downloaded configuration into the global values that the rest of the app reads, and
 * settles which ticker this device shows. It needs the configuration to be loaded already, and it
 * can run again: the values then in force serve as the fallbacks.
 */
import { configuredMilliseconds } from '@/core/configuredTimes';
import { C_S_ON } from '@/core/constants';
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';

const preferencesKey = 'Preferences';

/** Takes over what the broker has configured. A text that is missing keeps the built-in one. */
export const applyConfiguration = logged(
  () => {
    const configured = Global.dConfigMaster;
    Global.DefaultSITemplate = configured.EMBR_GUEST_DEF_TEMPLATE || Global.DefaultSITemplate;
    Global.AppMsgBoxTitle = configured.KOVA_PRODUCT_NAME || Global.AppMsgBoxTitle;
    // Has to follow the line that settles the default template, or the user would keep the earlier
    // one.
    Global.User.SITemplateId = Global.DefaultSITemplate;
    const { Constants } = Global;
    // The present period is passed as the fallback: after 30000 was taken over, an unreadable text
    // leaves 30000 in force.
    Constants.C_I_TIMER_PERIOD_IN_MILLISEC = configuredMilliseconds(
      'EMBR_MARKETMOVER_REFTIME',
      Constants.C_I_TIMER_PERIOD_IN_MILLISEC,
    );
    loadPreferences(configured.EMBR_DEFAULT_TICKER ?? '');
    // A switch has no fallback: anything but the exact constant, a missing value included, turns
    // it off.
    Global.TickerDisplay = configured.EMBR_TICKER_DISPLAY === C_S_ON;
    Global.CMOTApiBaseURL = configured.KOVA_CMOTS_API_URL;
    Global.CMOTApiURLSuffix = `?responsetype=json&apikey=${configured.KOVA_CMOTS_API_KEY ?? ''}`;
    Global.CMOTBcastInterval = configuredMilliseconds('KOVA_CMOTS_BCAST_INTERVAL');
    Global.CMOTLogWritting = configured.KOVA_CMOTS_LOGWRITING === C_S_ON;
    Global.MultiLegOnOFF = configured.EMBR_MULTILEG_ONOFF === C_S_ON;
    Global.GoogleAPIKey = configured.GOOGLE_API_KEY;
    if (configured.KOVA_STATUSBAR_COLOR) Device.statusBar.colour(configured.KOVA_STATUSBAR_COLOR);
  },
  'GetXMLConfig',
  'App',
);

/** The first preference is the index of the ticker band; a new device starts with the broker's. */
function loadPreferences(ticker: string): void {
  const stored = ViewGlobal.LocalStorage.getObject<typeof Global.PreferencesDetails>(preferencesKey);
  if (Array.isArray(stored) && stored.length > 0) {
    Global.PreferencesDetails = stored;
  } else {
    Global.PreferencesDetails = [{ Name: 'Preferences', Value: ticker }];
    // Once stored, the ticker stays with the device, even if the broker later configures another.
    ViewGlobal.LocalStorage.setObject(preferencesKey, Global.PreferencesDetails);
  }
  Global.DefaultTickerId = Global.PreferencesDetails[0]!.Value;
}
