/*
 * Turns the menu records into screens, picks the one to open and then lets the notifications
 * start. The order matters: the records become routes first, because the choice of the tour
 * depends on its route being there.
 */
import { C_S_STATE_NAME_QT } from '@/core/constants';
import { Global } from '@/core/Global';
import { resumeGuestSession } from '@/core/guestSession';
import { router } from '@/core/navigation';
import type { AppMenuRecord } from '@/core/services/menuItemService';
import { ViewGlobal } from '@/core/ViewGlobal';
import { mpinRecord } from '@/login/fn_FillMPINDetails';
import { Device } from '@/platform/Device';
import { loginScreenAtStart } from '../loginScreen';
import { AddStates, createIframeState } from '../routes';
import { appNotification } from '../notifications/appNotification';
import { checkNotificationPopupSettings } from '../notifications/checkNotificationPopupSettings';
import { loadProfilePicture } from '../shell/profilePicture';

/** Makes the screens that the catalogue names and opens the first one. */
export function CreateStates(menus: AppMenuRecord[]): void {
  try {
    menus.forEach(AddStates);
    createIframeState();
    loadProfilePicture();
    openFirstScreen();
    Device.splash.hide();
    checkNotificationPopupSettings();
  } finally {
    // Runs even when a step above throws; the error still reaches the caller, which marks the
    // start as failed.
    appNotification.initialize();
  }
}

function openFirstScreen(): void {
  const { LocalStorage, State } = ViewGlobal;
  const seen = LocalStorage.get('Walkthrough', Global.QuickTourInfo) !== '0';
  // Without a route for the tour the mark stays unwritten, so a later start can still show it.
  if (!seen && router.hasRoute(C_S_STATE_NAME_QT)) {
    Global.QuickTourInfo = '1';
    LocalStorage.set('Walkthrough', '1');
    State.go(C_S_STATE_NAME_QT);
  } else if (hasQuickLogin() || !resumeGuestSession()) {
    // A guest session is tried only without an mpin record; when it resumes, no screen is opened
    // from here.
    State.go(loginScreenAtStart());
  }
}

/** Who was a guest here and is a client by now comes back as a client. */
const hasQuickLogin = () => mpinRecord() !== undefined;
