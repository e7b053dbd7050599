/*
 * Splits the reply into records at "|" and into fields at "$", and replaces the whole tab list
 * with them.
 */
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';

/** Reads the tabs of the market-information screens. */
export const fn_ParseTabMenus = logged(
  ({ ResponseStatus, ResponseString = '' }: WebServiceResponse) => {
    // Comes before the status check, so a refusal without a text shows no alert and the list
    // stays.
    if (ResponseString === '') return;
    if (!ResponseStatus) return Global.Popup.showAlert(Global.AppMsgBoxTitle, ResponseString);
    Global.TabMenuList = ResponseString.split('|').map((record) => {
      const [nReportName = '', sGuestUser, sFreeUser, nMenuId, nParentMenuId] = record.split('$');
      return { nReportName, sGuestUser, sFreeUser, nMenuId, nParentMenuId };
    });
  },
  'fn_ParseTabMenus',
  'app',
);
