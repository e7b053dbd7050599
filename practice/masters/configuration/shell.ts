/*
 * Supplies menu ids, contact texts and sign-on switches as plain text, and two page addresses that
 * depend on the broker.
 */
import type { Configuration } from '.';

export const configuration: Configuration = {
  KOVA_SHORTCUT_MENUS: '1200,1011,1014,1015,1016',
  APP_FIRST_LOGIN_OF_DAY: 'OFF',
  EMBR_RELATIONSHIP_MANAGER_DISPLAY_TEXT: 'Relationship manager',
  EMBR_BRANCH_MANAGER_DISPLAY_TEXT: 'Branch manager',
  EMBR_CUSTOMER_CARE: '1800 000 0100',
  EMBR_CUSTOMER_CARE_DISPLAY_TEXT: 'Trading desk',
  EMBR_TECHNICAL_CARE: '1800 000 0200',
  EMBR_TECHNICAL_CARE_DISPLAY_TEXT: 'Technical support',
  EMBR_FEEDBACK_MAIL: 'feedback@practice.example',
  KOVA_SORRYWINDOW_HEADER: 'Log in first',
  UVNO_SSO1_ALLOWED: '3',
  UVNO_SSO1_TITLE: 'Statements',
  UVNO_SSO2_ALLOWED: '0',
  UVNO_SSO3_ALLOWED: '0',
  IFRAME_MODE_FOR_SSOLINKS: 'ON',
  // Drops the final "/" that `site` puts at the end of its address.
  UVNO_ZENTRA_URL: ({ site }) => site('pages').slice(0, -1),
  // Ends in "?", so a query string can follow directly.
  HARN_BOT_URL: ({ site }) => `${site('pages')}assistant?`,
};
