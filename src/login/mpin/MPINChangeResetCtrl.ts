import { C_S_MPIN_RESET, C_S_MPIN_RESET_DISPLAY_NAME } from '@/core/constants';
import { Global } from '@/core/Global';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { fn_MPINModel } from './fn_MPINModel';

/** Has a client choose a new MPIN in place of one that has expired or is forgotten. */
export class MPINChangeResetCtrl extends ScreenModel implements ScreenController {
  title = Global.objMenuDisplayNames[C_S_MPIN_RESET] || C_S_MPIN_RESET_DISPLAY_NAME;
  readonly objMPIN = new fn_MPINModel('reset', Global.boolIsChangeMPIN, Global.MPINClient);

  leaving(): void {
    this.objMPIN.leave();
  }
}
