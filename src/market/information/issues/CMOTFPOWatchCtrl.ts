/*
 * Sets up the shared issue screen for FPO, with one vendor question for each stage that takes a
 * page and a row count.
 */
import { Issues, IssueWatch } from './IssueWatch';

export class CMOTFPOWatchCtrl extends IssueWatch {
  protected readonly menuId = '1205';
  protected readonly ownTitle = 'FPO Watch';
  readonly kind = 'FPO';
  readonly issues = new Issues({
    open: (vendor, page, count) => vendor.getOpenFPO(page, count),
    forthcoming: (vendor, page, count) => vendor.getForthComingFPO(page, count),
    closed: (vendor, page, count) => vendor.getClosedFPO(page, count),
  });
}
