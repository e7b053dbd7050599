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
  /** The kinds that have a further page. */
  private open: readonly Kind[] = kinds;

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
    const asked = page === 1 ? kinds : this.open;
    const answers = await Promise.all(
      asked.map((kind) => vendor(signal).getCACalendar(this.period, kind, page, pageSize())),
    );
    if (signal.aborted) return undefined;
    const failed = answers.find((answer) => !answer?.reply);
    if (failed) return failed;
    const lists = answers.map((answer) => answer!.reply!);
    this.open = asked.filter((_kind, index) => lists[index]!.length > 0);
    return { reply: lists.flatMap((rows, index) => rows.map((row) => actionOf(asked[index]!, row))) };
  }

  protected override arrange(rows: Dictionary[]): Dictionary[] {
    return sortedBy(rows, ({ RecordDate }) => Date.parse((RecordDate ?? '').replaceAll('-', ' ')), 1);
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
