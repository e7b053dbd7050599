import { C_S_BACKOFFICE_VENDOR_NORVEX } from '@/core/constants';
import type { Configuration } from '.';

/** The broker works with one vendor; it can be started with any other of them. */
export const configuration: Configuration = {
  BACKOFFICE_VENDOR: C_S_BACKOFFICE_VENDOR_NORVEX,
  KOVA_BO_LOGWRITING: 'ON',
};
