import { readDay } from '@/core/days';
import type { Dictionary } from '@/core/Global';
import { sortedBy } from '@/core/lists/sortedBy';
import type { Answer } from '@/core/request';
import { pageSize } from '../../vendor/pageSize';
import { vendor } from '../../vendor/vendor';
import { InformationList } from '../InformationList';

export type Period = 'today' | 'week' | 'month';

const kinds = ['Dividend', 'Bonus', 'Split', 'Rights'] as const;
type Kind = (typeof kinds)[number];

/** Dividends, bonus issues, splits and rights issues in the order of their record dates. */
export class fn_CACalenderViewModel extends InformationList {
  period: Period = 'today';
  /** The kinds whose last page could not be loaded. It is asked for again with the next of the others. */
  missing: readonly Kind[] = [];
  /** The next page of each kind that has one. */
  private next: readonly { kind: Kind; page: number }[] = [];

  override enter(): Promise<void> {
    this.period = 'today';
    return super.enter();
  }

  choose(period: Period): void {
    this.period = period;
    void this.restart();
  }

  /** A page of each kind at a time: only together they are in order. */
  protected override async ask(page: number, signal: AbortSignal): Promise<Answer<Dictionary[]> | undefined> {
    const asked = page === 1 ? kinds.map((kind) => ({ kind, page })) : this.next;
    const answers = await Promise.all(
      asked.map((one) => vendor(signal).getCACalendar(this.period, one.kind, one.page, pageSize())),
    );
    if (signal.aborted) return undefined;
    const lists = answers.map((answer) => answer?.reply);
    this.missing = asked.filter((_one, index) => !lists[index]).map(({ kind }) => kind);
    this.next = asked.flatMap((one, index) => {
      const rows = lists[index];
      if (!rows) return [one];
      return rows.length > 0 ? [{ ...one, page: one.page + 1 }] : [];
    });
    const rows = asked.flatMap(({ kind }, index) => (lists[index] ?? []).map((row) => actionOf(kind, row)));
    const failed = answers.find((answer) => !answer?.reply);
    return rows.length === 0 && failed ? failed : { reply: rows };
  }

  protected override arrange(rows: Dictionary[]): Dictionary[] {
    return sortedBy(rows, ({ RecordDate }) => readDay(RecordDate) || NaN, 1);
  }
}

/** The vendor writes some names differently for each kind. */
function actionOf(Type: Kind, row: Dictionary): Dictionary {
  const amount = Type === 'Dividend' ? `, Dividend Amount: ${row.DivAmount ?? ''}` : '';
  return {
    ...row,
    Type,
    Purpose: `${row.remark ?? ''}${amount}`,
    RecordDate: row.RecordDate ?? row.recorddate ?? '',
    OwnDate: row.DivDate ?? row.BonusDate ?? row.SplitDate ?? row.RightDate ?? '',
    Ratio: row.BonusRatio ?? row.SplitRatio ?? row.RightsRatio ?? '',
  };
}
