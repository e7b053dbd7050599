import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { request } from '@/core/request';
import { endSession } from '@/core/session';
import { isFirstWordOfEnd } from '@/core/sessionEnd';
import { ViewGlobal } from '@/core/ViewGlobal';
import { loginScreenAfterLogout } from '../loginScreen';

const beforeReset = 100;

/** What the client reads when the server ends the session, by its reason. An idle session ends without a text. */
const reasons: Record<number, string | undefined> = {
  [constants.C_V_LOGOUT_ERRORCODE_FORCE_LOGOUT]: constants.C_S_LOGOUT_ERRORCODE_FORCE_LOGOUT_MSG,
  [constants.C_V_LOGOUT_ERRORCODE_UI_SHUTDOWN]: constants.C_S_LOGOUT_ERRORCODE_GENERAL_MSG,
  [constants.C_V_LOGOUT_ERRORCODE_24HR_TIMER]: constants.C_S_LOGOUT_ERRORCODE_GENERAL_MSG,
  [constants.C_V_LOGOUT_ERRORCODE_MESSAGESIZE]: constants.C_S_LOGOUT_ERRORCODE_GENERAL_MSG,
  [constants.C_V_LOGOUT_ERRORCODE_EMPTY_SESSION]: constants.C_S_LOGOUT_ERRORCODE_GENERAL_MSG,
  [constants.C_V_LOGOUT_ERRORCODE_FORCE_DISCONNECT_ADMIN]:
    constants.C_S_LOGOUT_ERRORCODE_FORCE_DISCONNECT_MSG,
  [constants.C_V_LOGOUT_ERRORCODE_FORCE_DISCONNECT_UI]: constants.C_S_LOGOUT_ERRORCODE_FORCE_DISCONNECT_MSG,
  [constants.C_V_LOGOUT_ERRORCODE_MULTIPLE_SOCKET]: constants.C_S_LOGOUT_ERRORCODE_GENERAL_MSG,
  [constants.C_V_LOGOUT_ERRORCODE_USER_NOT_LOGGEDIN]: constants.C_S_LOGOUT_ERRORCODE_GENERAL_MSG,
};

/** Returns the app to guest state and opens the login. The channel first hears that it has to close. */
export function clearData(): void {
  const user = Global.User;
  ViewGlobal.Timeout(() => {
    if (user !== Global.User) return;
    endSession();
    ViewGlobal.State.go(loginScreenAfterLogout());
    ViewGlobal.viewHistory.clearHistory();
  }, beforeReset);
}

function onOnlineMessage(_topic: string, { MsgCode, MsgData }: fn_OnlineResponse): void {
  const code = String(MsgCode);
  // A trade changes the list of the client's own stocks, so it is fetched again when next shown.
  if (code === constants.C_V_MSGCODES_TRADE_RESPONSE) {
    Global.MWScripList.removeItem(constants.C_S_MYSTOCK_PROFILEID);
  }
  if (code === constants.C_S_MSGCODE_LOGOFF_RESPONSE) loggedOff(Number.parseInt(MsgData, 10));
}

function loggedOff(reason: number): void {
  const text = reasons[reason];
  if (reason === constants.C_V_LOGOUT_ERRORCODE_IDLE) {
    Global.User.QCToken = '';
    ViewGlobal.SharedObject = null;
    Global.pubsub.publish('SESEXPRES', 'true');
  } else if (text && isFirstWordOfEnd(Global.User)) {
    Global.pubsub.publish('SOCKETDISCONNECT');
    Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
    clearData();
  }
}

function onSessionExpired(): void {
  Global.pubsub.publish('SOCKETDISCONNECT');
  clearData();
}

/** Asks whether the session is still good; the interactive socket waits for the answer before it reconnects. */
async function checkSession(_topic: string, occasion?: 'ReconnectWIP' | 'ReconnectComplete'): Promise<void> {
  const { UserId, GroupId, UserCode, GroupCode, SITemplateId } = Global.User;
  const answer = await request('main', 'CheckSession', [
    [constants.C_V_TAG_USERID, UserId],
    [constants.C_V_TAG_GROUPID, GroupId],
    [constants.C_V_TAG_USERCODE, UserCode],
    [constants.C_V_TAG_GROUPCODE, GroupCode],
    [constants.C_V_TAG_SI_TEMPLATEID, SITemplateId],
  ]);
  if (answer?.reply && occasion !== 'ReconnectComplete') Global.pubsub.publish('CheckSessionComplete');
}

/** The app listens for the end of a session for as long as it runs. */
export function watchSession(): void {
  Global.pubsub.subscribe('OLRES', onOnlineMessage);
  Global.pubsub.subscribe('SESEXPRES', onSessionExpired);
  Global.pubsub.subscribe('CheckSessionValidity', checkSession);
}
