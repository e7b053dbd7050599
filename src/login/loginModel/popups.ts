import { ViewGlobal } from '@/core/ViewGlobal';
import type { fn_LoginModel } from '../fn_LoginModel';
import { fn_SecondLevelAuthViewModel } from '../fn_SecondLevelAuthViewModel';

/** Asks for the second factor; what waits for it goes on once it has been accepted. */
export function askForSecondFactor(model: fn_LoginModel): void {
  const factor = new fn_SecondLevelAuthViewModel();
  factor.GenerateValidCipher();
  factor.ParentCallback = model.NewPassword
    ? () => model.fn_ChangePwd2FAResponse()
    : () => model.fn_LoadCommunicator();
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
  void popup.then(() => model.myPopup === popup && model.fn_Close2FAPopup());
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
