import type { OpenRow } from './OpenRow';

export type ListState = 'loading' | 'failed' | 'empty' | 'filled';

/** What the frame of a list shows and asks for. */
export interface ListOnScreen<Row extends object> {
  readonly state: ListState;
  readonly rowsOnShow: Row[];
  /** The filters keep some of the rows back. */
  readonly isFiltered: boolean;
  /** Something is on its way; what is there stays in sight. */
  readonly isWCFReqInProgress: boolean;
  /** The list could not be read again: it is as it was last known. */
  readonly isOld?: boolean;
  /** Why they could not be read, in the broker's words. */
  readonly refusal?: string;
  /** Who isn't logged in may see it, too. */
  readonly isOpenToAll?: boolean;
  readonly details: OpenRow<Row>;
  identityOf(row: Row): string;
  doRefresh(): Promise<void>;
  /** Asks once more for what could not be loaded. */
  retry(): Promise<void>;
  /** Coming near the end asks for no further rows: there are none, or the last request for them failed. */
  readonly noMoreItemsAvailable: boolean;
  /** Asks for more rows, if there are any. */
  LoadMore(): Promise<void>;
}
