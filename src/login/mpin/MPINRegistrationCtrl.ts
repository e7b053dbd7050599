import { C_S_MPIN_REGISTRATION, C_S_MPIN_REGISTRATION_DISPLAY_NAME } from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_MPINModel } from './fn_MPINModel';

/** Has a client who logged in by password choose an MPIN for the next times. */
export class MPINRegistrationCtrl extends ScreenModel implements ScreenController {
  title = Global.objMenuDisplayNames[C_S_MPIN_REGISTRATION] || C_S_MPIN_REGISTRATION_DISPLAY_NAME;
  readonly objMPIN = new fn_MPINModel('registration');

  leaving(): void {
    this.objMPIN.leave();
  }

  /** The terms are asked for once a run. */
  OpenTermsAndCondition(): void {
    if (Global.TermsAndConditions) return showTerms();
    void ViewGlobal.MarketDataService.loadTermsConditionDetails((reply) => {
      Global.TermsAndConditions = reply.ResponseString ?? '';
      showTerms();
    });
  }
}

logFailures(MPINRegistrationCtrl, 'ctrl_MPINRegistration');

function showTerms(): void {
  void ViewGlobal.Popup.show({
    title: 'Terms and Condition',
    template: 'BrokerText',
    scope: { text: Global.TermsAndConditions },
    buttons: [{ text: 'Close' }],
  });
}
