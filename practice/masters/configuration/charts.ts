import type { Configuration } from '.';

export const configuration: Configuration = {
  /** "1" shows the outside page in place of the app's own chart. */
  CHART_IQ_DISPLAY_FLAG: '0',
  APP_CHART_URL: ({ site }) => `${site('charts')}?`,
  CHART_IQ_ADVANCE_PERIOD_INTERVAL: '5$MIN',
  APP_CHART_ADVANCE_STYLE: 'candle',
  CHART_IQ_DISPLAY_THEME: 'dark',
  APP_CHART_API_KEY: 'practice-key',
};
