/** The constants that change while the app runs: read them from `Global.Constants` at the time of use. */
export class fn_Constants {
  C_S_GTD_ALLOWED = '0';
  C_S_GTD_MAX_DAYS = '0';
  C_S_GTD_DEFAULT_DAYS = '0';
  C_S_VALUE_EQUITY_GTD = 'GTD1';

  C_S_PRODUCTTYPE_MARGIN_TEXT = 'MARGIN';
  C_S_PRODUCTTYPE_INTRADAY_TEXT = 'INTRADAY';
  C_S_PRODUCTTYPE_DELIVERY_TEXT = 'DELIVERY';
  C_S_PRODUCTTYPE_CARRYFORWARD_TEXT = 'CARRYFORWARD';
  C_S_PRODUCTTYPE_MTF_TEXT = 'MTF';
  C_S_PRODUCTTYPE_MP_TEXT = 'MARGINPLUS';
  C_S_PRODUCTTYPE_PTST_TEXT = 'PTST';
  C_S_PRODUCTTYPE_BRACKET_ORDER_TXT = 'BRACKET ORDER';
  C_S_PRODUCTTYPE_OFS_TXT = 'OFS';
  C_S_PRODUCTTYPE_AMO_MARGIN_TEXT = 'AMO MARGIN';
  C_S_PRODUCTTYPE_AMO_INTRADAY_TEXT = 'AMO INTRADAY';
  C_S_PRODUCTTYPE_AMO_DELIVERY_TEXT = 'AMO DELIVERY';
  C_S_PRODUCTTYPE_AMO_CARRYFORWARD_TEXT = 'AMO CARRYFORWARD';

  /** The watch list that the preferences show as the default. */
  C_S_PREFERENCE_PROFILEID = '100';

  /** Refresh period of the market movers; the configuration gives it as a text. */
  C_I_TIMER_PERIOD_IN_MILLISEC: number | string = 60000;

  C_S_SORRYWINDOW_HEADER = 'Sorry';
  C_S_SORRYWINDOW_MSG = 'You need to login or register to use this facility';
  C_S_SORRYWINDOW_SKIP_BUTTON = 'Skip';
  C_S_SORRYWINDOW_LOGIN_BUTTON = 'Login';
  C_S_SORRYWINDOW_REGISTER_BUTTON = 'Register';

  C_S_CREATEACC_SUCCESS_MSG = 'Account Created Successfully';
}
