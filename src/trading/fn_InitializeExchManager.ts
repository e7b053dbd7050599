import { C_S_TAG_EXCHANGEALLOWED, C_S_TAG_LOGINALLOWED, C_V_TAG_MARGINPLUSALLOWED } from '@/core/constants';
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import { fn_FillUserPreference } from './fn_FillUserPreference';
import { fn_ExchManager } from './fn_ExchManager';

const fileTag = 'tr_ExchManager';

/** Each login starts with an exchange manager of its own, filled from the login's reply. */
export const fn_InitializeExchManager = logged(
  () => {
    const manager = new fn_ExchManager();
    Global.ExchManager = manager;
    fn_FillMasters(manager);
    fn_FillUserPreference();
  },
  'InitializeExchManager',
  fileTag,
);

/** Without a list of segments to order in there are no masters, and no exchange has rules. */
const fn_FillMasters = logged(
  (manager: fn_ExchManager) => {
    const { LoginAllowedVal, ExchangeAllowedVal, MarginPlusAllowedVal } = Global.User;
    const lists: [segmentIds: string, list: string][] = [
      [LoginAllowedVal, C_S_TAG_LOGINALLOWED],
      [ExchangeAllowedVal, C_S_TAG_EXCHANGEALLOWED],
      [MarginPlusAllowedVal, String(C_V_TAG_MARGINPLUSALLOWED)],
    ];
    for (const [segmentIds, list] of lists) {
      if (segmentIds) manager.FillLoginExchangeAllowedDictionary(segmentIds.split('$'), list);
    }
    if (manager.LoginAllowed.Count() === 0) return;
    manager.FillExchangeMaster();
    manager.FillOEDictionaries();
    manager.Init();
  },
  'FillMasters',
  fileTag,
);
