/*
 * Sets up the shared issue screen for IPO, with one vendor question for each stage that takes a
 * page and a row count.
 */
import { Issues, IssueWatch } from './IssueWatch';

export class CMOTIPOWatchCtrl extends IssueWatch {
  protected readonly menuId = '1204';
  protected readonly ownTitle = 'IPO Watch';
  readonly kind = 'IPO';
  readonly issues = new Issues({
    open: (vendor, page, count) => vendor.getOpenIPO(page, count),
    forthcoming: (vendor, page, count) => vendor.getForthComingIPO(page, count),
    closed: (vendor, page, count) => vendor.getClosedIPO(page, count),
  });
}
