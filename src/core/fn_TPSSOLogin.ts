/** What the broker's single-sign-on service said at login; sent back with later calls. */
export class fn_TPSSOLogin {
  TPSSOUserId = '';
  ClientIP = '';
  TPSSOTradingClientId = '';
  TPSSOSessionId = '';
  TPSSOLastLogin: Date | string = new Date();
  TPSSOTodaysLoginAttempt: number | string = 0;
  TPSSONoOfDaysPwdExp: number | string = 0;
  TPSSOResponseMsg = '';
}
