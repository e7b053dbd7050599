/** Settings that the app downloads. */
export const coreConfiguration: Record<string, string> = {
  KOVA_PRODUCT_NAME: 'Quillon',
  KOVA_TDES_MODE: 'OFF',
  KOVA_API_KEY: 'practice-key',
  CHART_COMPRESS_LEVEL: '5',
  AUTOREFRESH_TIMER_VALUE: '3000',
  SCRIPS_BATCH_COUNT: '25',
  EMBR_GUEST_DEF_TEMPLATE: 'HTML5',
  EMBR_TICKER_DISPLAY: 'ON',
  EMBR_DEFAULT_TICKER: 'Nifty 50',
  KOVA_ADVERTISE_TIMES: '0',
  KOVA_ADVERTISE_DELAY: '0',
};
