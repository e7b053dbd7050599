import type { Configuration } from '.';

export const configuration: Configuration = {
  EXCHANGE_CAPTION: 'Exchange',
};
