import { Alerts } from '@/alerts/Alerts';
import { fn_InitializeTrading } from '@/channel/fn_InitializeTrading';
import * as constants from '@/core/constants';
import { fn_HashTable } from '@/core/fn_HashTable';
import type { ClientFacilityRecord } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { logFailure } from '@/core/logFailures';
import { request, type WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_FillMPINDetails, mpinRecord } from './fn_FillMPINDetails';

/** Starts to trade: the client's rights, streaming prices, the exchanges and push messages. */
export function fn_InitializeTradingJS(): void {
  void fn_SetClientFacilityTemplate();
  Global.User.LoginMode = constants.C_S_STREAMING_MODE;
  fn_InitializeTrading();
  void Alerts.InitializeAlertData();
  Global.pubsub.publish('REGKEYSAVE', 'R');
}

export async function fn_SetClientFacilityTemplate(): Promise<void> {
  const { UserCode, SITemplateId, QCToken } = Global.User;
  const answer = await request('main', 'GetClientFacilityTemplateDetailsForApp', [
    [constants.C_V_TAG_USERCODE, UserCode],
    [constants.C_V_TAG_SI_TEMPLATEID, SITemplateId],
    [constants.C_V_TAG_SESSIONID, QCToken],
  ]);
  if (answer?.reply) fn_GetClientFacilityTemplateDetailsCompleted(answer.reply);
  else if (answer) openFirstScreen();
}

/** A client whose rights can't be read goes on: the server checks each order itself. */
export function fn_GetClientFacilityTemplateDetailsCompleted(reply: WebServiceResponse): void {
  try {
    const { Table: rows } = JSON.parse(reply.ResponseString ?? '') as { Table: ClientFacilityRecord[] };
    if (rows.length > 0) {
      const facilities = new fn_HashTable<ClientFacilityRecord>();
      for (const row of rows) facilities.Add(row.Type, row);
      Global.User.ClientfacilityDic = facilities;
    }
  } catch (error) {
    logFailure(error, 'fn_GetClientFacilityTemplateDetailsCompleted', 'com_Login');
  }
  openFirstScreen();
}

function openFirstScreen(): void {
  Global.pubsub.publish('CLIFACILITY');
  fn_FillMPINDetails();
  const user = Global.User;
  ViewGlobal.Timeout(() => {
    if (user !== Global.User) return;
    ViewGlobal.Progress.hideLoader();
    ViewGlobal.State.go(firstScreen());
  }, 100);
}

/**
 * An order that a notification brought comes first, then the setting up of quick login. An order is a text; a
 * scrip that a guest has looked at may still lie there too.
 */
function firstScreen(): string {
  const handOver = ViewGlobal.SharedObject;
  if (handOver && typeof handOver === 'string') return constants.C_S_STATE_NAME_OE;
  return mpinRecord() ? constants.C_S_STATE_NAME_MARKET_MAIN : constants.C_S_STATE_NAME_MPIN_REGISTARTION;
}
