import { Global } from '@/core/Global';
import { whetherLeft } from '@/core/navigation';
import { ViewGlobal } from '@/core/ViewGlobal';
import { whileBusy } from '@/core/whileBusy';

const texts = {
  terms: { title: 'Terms and Condition', load: 'loadTermsConditionDetails', kept: 'TermsAndConditions' },
  policy: { title: 'Policy', load: 'loadPolicyDetails', kept: 'PrivacyPolicy' },
} as const;

type BrokerText = keyof typeof texts;

/** Each text is asked for once a run; one that could not be had, again by whoever wants it next. */
export async function loadBrokerText(name: BrokerText): Promise<void> {
  const { load, kept } = texts[name];
  if (Global[kept]) return;
  await ViewGlobal.MarketDataService[load](({ ResponseString = '' }) => void (Global[kept] = ResponseString));
}

/** Without the text, the popup says so. */
export async function showBrokerText(name: BrokerText): Promise<void> {
  const hasMovedOn = whetherLeft();
  await whileBusy(loadBrokerText(name));
  if (hasMovedOn()) return;
  const { title, kept } = texts[name];
  void ViewGlobal.Popup.show({
    title,
    template: 'BrokerText',
    scope: { text: Global[kept] },
    buttons: [{ text: 'Close' }],
  });
}
