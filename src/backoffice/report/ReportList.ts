import { LoadedList, type Page } from '@/core/lists/LoadedList';
import { logFailure } from '@/core/logFailures';
import type { Answer } from '@/core/request';
import type { Control, Total } from './description';

/** What tells the rows of a report apart: vendors give them no number. */
interface Placed {
  place?: number;
}

/** The rows of a report, whichever way its vendor is asked for them. */
export abstract class ReportList<Row extends object> extends LoadedList<Row> {
  /** Of the rows on show. */
  totals: readonly Total[] = [];

  constructor(protected fileTag: string) {
    super();
  }

  get controls(): readonly Control[] {
    return [];
  }

  /** Says what the rows were asked for with. */
  get note(): string {
    return '';
  }

  override identityOf(row: Row & Placed): string {
    return String(row.place);
  }

  /**
   * An answer that can't be read is no empty report. Rows never change, and thousands of them pay for no reactivity
   * when they are frozen.
   */
  protected readAnswer(method: string, read: () => Row[]): Answer<Page<Row>> {
    try {
      return { reply: { rows: read().map((row, place) => Object.freeze(Object.assign(row, { place }))) } };
    } catch (error) {
      logFailure(error, method, this.fileTag);
      return { failure: 'unreadable' };
    }
  }
}
