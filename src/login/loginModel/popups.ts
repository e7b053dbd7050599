import { ViewGlobal } from '@/core/ViewGlobal';
import type { fn_LoginModel } from '../fn_LoginModel';
import { fn_SecondLevelAuthViewModel } from '../fn_SecondLevelAuthViewModel';
import type { Attempt } from './Attempt';

/** Asks for the second factor; the attempt goes on once it has been accepted. */
export function askForSecondFactor(model: fn_LoginModel, attempt: Attempt): void {
  const factor = new fn_SecondLevelAuthViewModel();
  void factor.GenerateValidCipher();
  factor.ParentCallback = attempt.login.newPassword
    ? () => model.fn_ChangePwd2FAResponse(attempt)
    : () => void model.fn_LoadCommunicator(attempt);
  factor.ClosePopup = () => model.fn_Close2FAPopup();
  model.Obj2FA = factor;
  const popup = ViewGlobal.Popup.show({
    title: 'Second Level Authentication',
    template: 'SecondLevel',
    scope: factor,
    ofSession: true,
  });
  model.myPopup = popup;
  // The back key closes a popup too.
  void popup.then(() => {
    factor.leave();
    if (model.myPopup === popup) model.fn_Close2FAPopup();
  });
}

/** Asks for the one-time password of the broker's single-sign-on service. */
export function askForSignOnCode(model: fn_LoginModel): void {
  const popup = ViewGlobal.Popup.show({
    title: 'Velan SSO Authentication',
    template: 'VelanSSOSecondLevelAuth',
    scope: model,
  });
  model.ssoPopup = popup;
  void popup.then(() => model.ssoPopup === popup && model.CloseTPSSOPopup());
}
