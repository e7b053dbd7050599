import type { Configuration } from '.';

export const configuration: Configuration = {
  DEFAULT_PROFILE_VALUE: 'DEFAULT',
  MAX_PROFILE_COUNT: '10',
  VEXTO_MANUALRECOMMENDATION: 'ON',
  CONST_NEWS_READ_INDICATOR_COLOUR: '#3a4458',
};
