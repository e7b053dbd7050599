import type { Dictionary } from '@/core/Global';
import { LoadedList, type Page } from '@/core/lists/LoadedList';
import type { Answer } from '@/core/request';
import { pageSize } from '../vendor/pageSize';

/** How a list of the vendor ends: it comes whole, a page isn't full, or a page is empty. */
type Ending = 'whole' | 'short page' | 'empty page';

/** A list of the market-data vendor's records, as they came. */
export abstract class InformationList extends LoadedList<Dictionary> {
  override readonly isOpenToAll = true;
  protected readonly ending: Ending = 'empty page';

  protected abstract ask(page: number, signal: AbortSignal): Promise<Answer<Dictionary[]> | undefined>;

  protected override async load(
    page: number,
    signal: AbortSignal,
  ): Promise<Answer<Page<Dictionary>> | undefined> {
    const answer = await this.ask(page, signal);
    if (!answer?.reply) return answer;
    const rows = answer.reply;
    const isLast = this.ending === 'whole' || (this.ending === 'short page' && rows.length < pageSize());
    return { reply: { rows: tellApart(rows, this.rowsBefore), pages: isLast ? page : page + 1 } };
  }

  protected override isShort(rows: readonly Dictionary[]): boolean {
    return rows.length < pageSize();
  }

  identityOf(row: Dictionary): string {
    return row[identity]!;
  }

  /** Its tab has come on show: it begins anew. */
  enter(): Promise<void> {
    return this.restart();
  }

  /** Something else is wanted: what is on show has nothing to do with it. */
  restart(): Promise<void> {
    this.details.close();
    this.clear();
    return this.doRefresh();
  }
}

const identity = 'identity';

/** The vendor's records have no name of their own, and two can be alike in everything. */
function tellApart(rows: Dictionary[], earlier: readonly Dictionary[]): Dictionary[] {
  const known = new Set(earlier.map((row) => row[identity]));
  return rows.map((row) => {
    const content = Object.values(row).join('|');
    let name = content;
    for (let count = 2; known.has(name); count++) name = `${content}|${count}`;
    known.add(name);
    return { ...row, [identity]: name };
  });
}
