import { C_S_QUARTERLTY } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { Dictionary } from '@/core/Global';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import { vendor } from '../vendor/vendor';
import { companyOf } from './companyCode';
import { fundamentalOf, type FundamentalTab } from './fundamentalTabs';
import { type PeriodColumn, periodColumns } from './periods';

/** One tab of company figures at a time, loaded whenever it comes on show. */
export class Fundamentals extends ScreenModel {
  state: 'loading' | 'ready' | 'empty' | 'failed' = 'loading';
  tab: FundamentalTab = 'overview';
  /** What has come, by the names of the tab's questions. */
  lists: Record<string, Dictionary[] | undefined> = {};
  /** The periods of a statement, and the one or two that stand side by side. */
  periods: PeriodColumn[] = [];
  chosenPeriods: string[] = [];
  consolidated = false;
  kind = C_S_QUARTERLTY;
  private questions = new Questions();

  constructor(private scrip: () => fn_Scrip | undefined) {
    super();
  }

  get rows(): Dictionary[] {
    return this.lists.rows ?? [];
  }

  get hasTypes(): boolean {
    return !!fundamentalOf(this.tab).hasTypes;
  }

  show(tab: FundamentalTab): void {
    this.tab = tab;
    void this.load();
  }

  /** Figures of the company alone, or with its subsidiaries. */
  OnOperationChange(consolidated: boolean): void {
    this.consolidated = consolidated;
    void this.load();
  }

  OnKindChange(kind: string): void {
    this.kind = kind;
    void this.load();
  }

  choosePeriod(position: number, period: string): void {
    this.chosenPeriods = this.chosenPeriods.with(position, period);
  }

  async load(): Promise<void> {
    const scrip = this.scrip();
    const signal = this.questions.newest();
    const { ask, withoutCompany, periodPrefix } = fundamentalOf(this.tab);
    this.state = 'loading';
    this.lists = {};
    if (!scrip) return;
    const company = withoutCompany ? '' : await companyOf(scrip, signal);
    if (signal.aborted) return;
    if (company === undefined) return void (this.state = 'failed');
    if (company === '' && !withoutCompany) return void (this.state = 'empty');

    const { consolidated, kind } = this;
    const client = vendor(signal);
    const terms = { company, scrip, consolidated, kind };
    const answers = await Promise.all(
      Object.entries(ask).map(async ([name, question]) => [name, await question(client, terms)] as const),
    );
    if (signal.aborted) return;
    this.lists = Object.fromEntries(answers.map(([name, answer]) => [name, answer?.reply]));
    const replies = Object.values(this.lists);
    if (periodPrefix) this.showPeriods(periodPrefix);
    if (replies.some((rows) => rows?.length)) this.state = 'ready';
    else this.state = replies.every(Boolean) ? 'empty' : 'failed';
  }

  /** The two newest; a young company may have one. */
  private showPeriods(prefix: string): void {
    this.periods = periodColumns(this.rows[0], prefix);
    this.chosenPeriods = this.periods.slice(0, 2).map(({ Value }) => Value);
  }

  leave(): void {
    this.questions.drop();
  }
}
