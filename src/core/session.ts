import {
  C_S_REFRESH_MODE,
  C_V_TAG_FAV_MODIFIED,
  C_V_TAG_GROUPID,
  C_V_TAG_LOGINTHRUHARN,
  C_V_TAG_MENUIDS,
  C_V_TAG_SESSIONID,
  C_V_TAG_SI_TEMPLATEID,
  C_V_TAG_USERCODE,
  C_V_TAG_USERID,
} from './constants';
import { fn_TPSSOLogin } from './fn_TPSSOLogin';
import { fn_User } from './fn_User';
import { Global } from './Global';
import { tagValues } from './records';
import { askAddress } from './request';
import { closeModalsAndQuestions } from './services/dialogs';
import { endIsKnown, endIsOpen } from './sessionEnd';
import { ViewGlobal } from './ViewGlobal';

/** Who is using the app, as every template sees it. */
export function showUser(user: { loggedIn: boolean; guest: boolean; id: string }): void {
  Object.assign(ViewGlobal.RootScope, {
    IsLoggedIn: user.loggedIn,
    IsGuestLoggedIn: user.guest,
    UserId: user.id,
  });
}

export function newGuestUser(): fn_User {
  const user = new fn_User();
  user.LoginMode = C_S_REFRESH_MODE;
  user.SITemplateId = Global.DefaultSITemplate;
  return user;
}

/**
 * Tells the server that a session ends; true once it has answered, whatever it says. The caller ends it on the
 * device, unless another client has logged in meanwhile.
 */
export async function sendLogOff(user = Global.User): Promise<boolean> {
  const strRequest = tagValues([
    [C_V_TAG_USERID, user.UserId],
    [C_V_TAG_GROUPID, user.GroupId],
    [C_V_TAG_MENUIDS, 1],
    [C_V_TAG_USERCODE, user.UserCode],
    [C_V_TAG_SESSIONID, user.QCToken],
    [C_V_TAG_LOGINTHRUHARN, user.LoginThruHarn ? 1 : 0],
    [C_V_TAG_SI_TEMPLATEID, user.SITemplateId],
    [C_V_TAG_FAV_MODIFIED, 1],
  ]);
  endIsKnown(user);
  const answer = await askAddress(`${Global.URL_ZENTRAWCF}LogOff`, { body: { strRequest }, forAnyone: true });
  if (!answer?.reply) endIsOpen(user);
  return !!answer?.reply;
}

/** Ends the session on the server, if there is one, and calls `exit` then, or after two seconds. */
export function logOffBeforeExit(exit: () => void): void {
  if (!Global.User.QCToken) return exit();
  let left = false;
  const leave = () => {
    if (!left) exit();
    left = true;
  };
  setTimeout(leave, 2000);
  void sendLogOff().then(() => {
    endSession();
    leave();
  });
}

const forgetters = new Set<() => void>();

/** Whatever keeps something of the client elsewhere says here how to forget it. */
export function whenSessionEnds(forget: () => void): void {
  forgetters.add(forget);
}

/**
 * The one way back to guest state on the device. It closes the channel and leaves nothing of the client
 * behind; it neither navigates nor shows a message.
 */
export function endSession(): void {
  Global.pubsub.publish('SOCKETDISCONNECT');
  Global.pubsub.publish('StopAutoRefresh');
  clearInterval(Global.SessionCheckId);

  Global.User = newGuestUser();
  Global.IsGuestUser = true;
  Global.ExchManager = null;
  Global.IsWebSocketSupported = false;
  Global.LoginMsgDisplayFlag = false;
  Global.BannedScriptStatusFlag = false;
  Global.Constants.C_S_GTD_ALLOWED = '0';
  Global.AddendumNoticeFlag = false;
  Global.LastSelMWProfile = null;
  Global.MWScripList.clear();
  Global.TPSSOLogin = new fn_TPSSOLogin();
  Global.SessionCheckId = undefined;
  Global.guestemail = undefined;
  Global.guestmobile = undefined;
  Global.WatchlistValue = undefined;

  closeModalsAndQuestions();
  ViewGlobal.Progress.forget();
  ViewGlobal.AddendumPopup?.remove();
  ViewGlobal.AddendumPopup = null;
  ViewGlobal.GuestUserLoginStatus = false;
  ViewGlobal.GuestUserId = '';
  ViewGlobal.SharedObject = null;
  ViewGlobal.LastVisitedMenu = [];
  ViewGlobal.LastVisitedMenuData.clear();
  ViewGlobal.ProductWiseGTDAllowed.clear();
  ViewGlobal.viewHistory.clearHistory();
  ViewGlobal.viewHistory.clearCache();
  showUser({ loggedIn: false, guest: false, id: 'Guest' });
  forgetters.forEach((forget) => forget());

  // The bridge still has to carry the topics above to the channel; they are delivered a moment later. The next
  // client may have logged in by then.
  ViewGlobal.Timeout(() => {
    if (!Global.User.QCToken) Global.Worker?.DoRequestUnRegister();
  }, 100);
}
