/*
 * Supplies market settings as text, limits and colours included.
 */
import type { Configuration } from '.';

export const configuration: Configuration = {
  DEFAULT_PROFILE_VALUE: 'DEFAULT',
  MAX_PROFILE_COUNT: '10',
  EMBR_MULTILEG_ONOFF: 'ON',
  EMBR_B5_ALLOWED: 'ON',
  EMBR_SCRIP_INFO_ALLOWED: 'ON',
  // `site` ends its address with "/", so "news" follows directly.
  NEWS_MIS_URL: ({ site }) => `${site('pages')}news`,
  VEXTO_MANUALRECOMMENDATION: 'ON',
  CONST_NEWS_READ_INDICATOR_COLOUR: '#3a4458',
};
