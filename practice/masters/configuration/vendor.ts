/*
 * Supplies the settings for the vendor's data and live news, sharing its key with the practice
 * vendor site so that both agree.
 */
import { vendorKey } from '../../sites/vendor/replies';
import type { Configuration } from '.';

export const configuration: Configuration = {
  KOVA_CMOTS_API_URL: ({ site }) => site('vendor'),
  KOVA_CMOTS_API_KEY: vendorKey,
  KOVA_CMOTS_BCAST_INTERVAL: '3000',
  KOVA_CMOTS_LOGWRITING: 'OFF',
  CMOT_REPORTS_PAGESIZE: '10',
  KOVA_LIVESQUAWKNEWS_STREAM_ONOFF: 'ON',
  KOVA_LIVESQUAWKNEWS_STREAM_INTERVAL: '20',
  KOVA_LIVESQUAWK_URL: ({ site }) => site('livenews'),
};
