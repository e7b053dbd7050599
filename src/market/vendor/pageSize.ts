import { Global } from '@/core/Global';

/** How many records a page of the vendor's lists has. */
export const pageSize = (): number =>
  Math.max(0, Number.parseInt(Global.dConfigMaster.CMOT_REPORTS_PAGESIZE ?? '', 10)) || 10;
