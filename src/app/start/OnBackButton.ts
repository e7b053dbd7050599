/*
 * Decides what the back key does from the current screen and the one before it: ask to leave, go
 * back, or fall back to the market screen.
 */
import {
  C_S_STATE_NAME_MARKET_MAIN,
  C_S_STATE_NAME_MPIN_LOGIN,
  C_S_STATE_NAME_MPIN_REGISTARTION,
  C_S_STATE_NAME_MPIN_RESET,
} from '@/core/constants';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';

/** Nothing lies behind these screens: whatever came before, going back from them means leaving the app. */
const mpinScreens: string[] = [
  C_S_STATE_NAME_MPIN_LOGIN,
  C_S_STATE_NAME_MPIN_REGISTARTION,
  C_S_STATE_NAME_MPIN_RESET,
];

export function OnBackButton(): void {
  const { State, viewHistory } = ViewGlobal;
  const current = State.current.name;
  const previous = viewHistory.previous();
  // The market screen is an end only without a previous one; reached from the login, it goes back
  // there.
  const atEnd = mpinScreens.includes(current) || (!previous && current === C_S_STATE_NAME_MARKET_MAIN);
  if (atEnd) Global.Popup.showConfirmExit(Global.AppMsgBoxTitle);
  else if (previous) viewHistory.back();
  else State.go(C_S_STATE_NAME_MARKET_MAIN);
}
