import { C_V_TAG_SI_TEMPLATEID, C_V_TAG_USERCODE } from '@/core/constants';
import { fn_HashTable } from '@/core/fn_HashTable';
import type { UserPreferenceRow } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import type { Field } from '@/core/records';
import { request, type WebServiceResponse } from '@/core/request';

/** Asks for the client's own defaults. Without an answer the app goes on with those of the exchanges. */
export async function fn_FillUserPreference(): Promise<void> {
  const { UserCode, SITemplateId } = Global.User;
  const fields: Field[] = [
    [C_V_TAG_USERCODE, UserCode],
    [C_V_TAG_SI_TEMPLATEID, SITemplateId],
  ];
  const answer = await request('main', 'GetUserPreferencesForApp', fields);
  if (answer?.reply) fn_GetUserPreferencesForApp(answer.reply);
}

/** Keeps the preferred order settings of each segment, and the watch list to begin with. */
export const fn_GetUserPreferencesForApp = logged(
  (reply: WebServiceResponse) => {
    if (!reply.ResponseStatus) return;
    const { Table: rows } = JSON.parse(reply.ResponseString ?? '') as { Table: UserPreferenceRow[] };
    if (rows.length === 0) throw new Error('The preferences are empty');
    const bySegment = new fn_HashTable<UserPreferenceRow>();
    for (const row of rows) bySegment.Add(row.sExchangeName, row);
    Global.User.OrderPrefDic = bySegment;
    const nDefaultProfileId = rows[0]?.sDefaultWatchList;
    Global.User.MarketWatchPerfDetails = nDefaultProfileId ? [{ nDefaultProfileId }] : undefined;
  },
  'fn_GetUserPreferencesForApp',
  'tr_ExchManager',
);
