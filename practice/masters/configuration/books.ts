/*
 * Supplies texts for the books; tablets get pages twice as long.
 */
import type { Configuration } from '.';

export const configuration: Configuration = {
  ORDTRDBOOK_MOBILE_DOWNLOAD_PAGESIZE: '20',
  ORDTRDBOOK_TABLET_DOWNLOAD_PAGESIZE: '40',
  BRACKET_ORDER_TEXT: 'BRACKET ORDER',
};
