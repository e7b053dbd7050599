/*
 * Holds the screen on which a client chooses a first MPIN, leaving the rules and the sending to
 * the model and adding the title and the broker's terms.
 */
import { C_S_MPIN_REGISTRATION, C_S_MPIN_REGISTRATION_DISPLAY_NAME } from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { showBrokerText } from '../brokerTexts';
import { fn_MPINModel } from './fn_MPINModel';

/** Has a client who logged in by password choose an MPIN for the next times. */
export class MPINRegistrationCtrl extends ScreenModel implements ScreenController {
  title = Global.objMenuDisplayNames[C_S_MPIN_REGISTRATION] || C_S_MPIN_REGISTRATION_DISPLAY_NAME;
  /**
   * With no further arguments the model asks for no old MPIN and works for the client of the
   * session.
   */
  readonly objMPIN = new fn_MPINModel('registration');

  leaving(): void {
    this.objMPIN.leave();
  }

  OpenTermsAndCondition(): void {
    void showBrokerText('terms');
  }
}

logFailures(MPINRegistrationCtrl, 'ctrl_MPINRegistration');
