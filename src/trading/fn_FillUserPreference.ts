import { C_V_TAG_SI_TEMPLATEID, C_V_TAG_USERCODE } from '@/core/constants';
import { AjaxCall, type WebServiceResponse } from '@/core/gateway';
import { fn_HashTable } from '@/core/fn_HashTable';
import type { UserPreferenceRow } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import { tagValues } from '@/core/records';
import { whileSessionLasts } from '@/core/session';

/** Asks for the client's own defaults. Without an answer the app goes on with those of the exchanges. */
export function fn_FillUserPreference(): void {
  const user = Global.User;
  const request = tagValues([
    [C_V_TAG_USERCODE, user.UserCode],
    [C_V_TAG_SI_TEMPLATEID, user.SITemplateId],
  ]);
  AjaxCall(
    Global.URL_ZENTRAWCF,
    'GetUserPreferencesForApp',
    `${request}/${user.QCToken}`,
    whileSessionLasts(fn_GetUserPreferencesForApp),
  );
}

/** Keeps the preferred order settings of each segment, and the watch list to begin with. */
export const fn_GetUserPreferencesForApp = logged(
  (reply: WebServiceResponse) => {
    if (!reply.ResponseStatus) return;
    const { Table: rows } = JSON.parse(reply.ResponseString ?? '') as { Table: UserPreferenceRow[] };
    const nDefaultProfileId = rows[0]?.sDefaultWatchList;
    if (nDefaultProfileId === undefined) throw new Error('The preferences are empty');
    const bySegment = new fn_HashTable<UserPreferenceRow>();
    for (const row of rows) bySegment.Add(row.sExchangeName, row);
    Global.User.OrderPrefDic = bySegment;
    Global.User.MarketWatchPerfDetails = [{ nDefaultProfileId }];
  },
  'fn_GetUserPreferencesForApp',
  'tr_ExchManager',
);
