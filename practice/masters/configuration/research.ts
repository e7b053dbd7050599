/*
 * Supplies one setting, computed from the addresses of the broker.
 */
import type { Configuration } from '.';

export const configuration: Configuration = {
  KOVA_SCANNERS_BASEURL: ({ service }) => service('scanners'),
};
