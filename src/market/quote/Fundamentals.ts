import { C_S_QUARTERLTY } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { Dictionary } from '@/core/Global';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import { vendor } from '../vendor/vendor';
import { companyOf } from './companyCode';
import { fundamentalOf, type FundamentalTab } from './fundamentalTabs';
import { type PeriodColumn, periodColumns } from './periods';
import type { InformationState } from './ScripInformation';

/** One tab of company figures at a time, loaded whenever it comes on show. */
export class Fundamentals extends ScreenModel {
  state: InformationState | 'empty' = 'loading';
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
    this.state = 'loading';
    this.lists = {};
    this.chosenPeriods = [];
    await this.readAgain();
  }

  /** What is there stays until all of the new is, and so do the chosen periods. */
  async readAgain(): Promise<void> {
    const scrip = this.scrip();
    const signal = this.questions.newest();
    const { ask, withoutCompany, periodPrefix } = fundamentalOf(this.tab);
    if (!scrip) return;
    const company = withoutCompany ? '' : await companyOf(scrip, signal);
    if (signal.aborted) return;
    if (company === undefined) return this.fail();
    if (company === '' && !withoutCompany) return void (this.state = 'empty');

    const { consolidated, kind } = this;
    const client = vendor(signal);
    const terms = { company, scrip, consolidated, kind };
    const answers = await Promise.all(
      Object.entries(ask).map(async ([name, question]) => [name, await question(client, terms)] as const),
    );
    if (signal.aborted) return;
    const replies = answers.map(([, answer]) => answer?.reply);
    const hasRows = replies.some((rows) => rows?.length);
    // A part is better than nothing, and worse than all that was known.
    if (!replies.every(Boolean) && (this.isKnown || !hasRows)) return this.fail();
    this.lists = Object.fromEntries(answers.map(([name, answer]) => [name, answer?.reply]));
    if (periodPrefix) this.showPeriods(periodPrefix);
    this.state = hasRows ? 'ready' : 'empty';
  }

  private get isKnown(): boolean {
    return this.state !== 'loading' && this.state !== 'failed';
  }

  private fail(): void {
    if (!this.isKnown) this.state = 'failed';
    else if (this.state === 'ready') this.state = 'old';
  }

  /** The two newest, unless others are chosen; a young company may have one. */
  private showPeriods(prefix: string): void {
    this.periods = periodColumns(this.rows[0], prefix);
    const periods = this.periods.map(({ Value }) => Value);
    const { chosenPeriods: chosen } = this;
    const areThere = chosen.length > 0 && chosen.every((period) => periods.includes(period));
    if (!areThere) this.chosenPeriods = periods.slice(0, 2);
  }

  leave(): void {
    this.questions.drop();
  }
}
