import { C_V_TAG_SI_TEMPLATEID } from '@/core/constants';
import { Global } from '@/core/Global';
import { request } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';

const storageKey = 'Preferences';
const singleScrip = '2';

/** The index whose scrips run across the top of the market. */
export function tickerInForce(): string {
  const [stored] = ViewGlobal.LocalStorage.getObject<typeof Global.PreferencesDetails>(storageKey, []);
  return stored?.Value || Global.DefaultTickerId;
}

/** The indices to choose from: those over the lists, or all that the broker proposes. */
export async function loadTickerNames(signal: AbortSignal): Promise<string[] | undefined> {
  const shown = ViewGlobal.RootScope.DefaultIndices;
  if (shown.length > 0) return shown.map(({ ScripDetail }) => ScripDetail.Symbol);
  const fields = [[C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId]] as const;
  const answer = await request('main', 'LoadDefaultIndices', fields, { signal });
  if (!answer) return undefined;
  const records = (answer.reply?.ResponseString ?? '').split('|').map((record) => record.split('$'));
  return records.filter(([type, name]) => type !== singleScrip && name).map(([, name]) => name!);
}

/** Keeps the choice on the device; the ticker is read anew if it changed. Returns the name that is kept. */
export function saveTicker(chosen: string): string {
  const Value = chosen === 'NIFTY' ? 'Nifty 50' : chosen;
  if (Value !== tickerInForce()) ViewGlobal.RootScope.TickerScrip.splice(0);
  Global.PreferencesDetails = [{ Name: storageKey, Value }];
  Global.DefaultTickerId = Value;
  ViewGlobal.LocalStorage.setObject(storageKey, Global.PreferencesDetails);
  return Value;
}
