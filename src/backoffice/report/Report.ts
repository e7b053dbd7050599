/*
 * Runs a report from its filters to its rows. The first load fetches the configuration, lets the
 * vendor's entry describe the report and fills in the starting filters; later loads reuse that
 * description. Choices gather in `chosen`, and submit() copies them to `submitted`, which requests
 * and the note go by. So a filter that is changed but not submitted leaves the note true to the
 * rows, and a refresh repeats the last question.
 */
import { C_S_BO_CLIENTCODE, C_S_BO_VENDORNAME } from '@/core/constants';
import { today, writeDay } from '@/core/days';
import { Global } from '@/core/Global';
import type { Page } from '@/core/lists/LoadedList';
import { logFailure } from '@/core/logFailures';
import { endOfFieldOnly, type Field, tagValues } from '@/core/records';
import { type Answer, request } from '@/core/request';
import { backOfficeConfiguration, backOfficeVendor } from '../configuration/GetBackOfficeConfig';
import type { Chosen, Control, Describe, ReportDescription } from './description';
import { ReportList } from './ReportList';

export const clientCode = (): Field => [C_S_BO_CLIENTCODE, Global.User.UserId];

/**
 * A function and not a constant, since choose() writes into the object and each report needs its
 * own, with today's date.
 */
const nothingChosen = (): Chosen => ({
  SelectedYear: '',
  FromDate: today(),
  ToDate: today(),
  HistoricMarketDate: today(),
  SelectedFirm: '',
  SelectedSegment: '',
  SelectedExchange: [],
  SelectedMargin: false,
  SelectedPickUpLTP: false,
});

/** A report that the broker's servers fetch from the vendor of its back office. */
export class Report<Row extends object> extends ReportList<Row> {
  /** What stands in the filters. */
  chosen: Chosen = nothingChosen();
  /** What the rows on show were asked for with. */
  submitted: Chosen = this.chosen;
  /**
   * Stays undefined until the configuration has been read. Until then there are no controls, and
   * each load tries again.
   */
  private description: ReportDescription<Row> | undefined;

  constructor(
    fileTag: string,
    private vendors: Record<string, Describe<Row> | undefined>,
  ) {
    super(fileTag);
  }

  override get controls(): readonly Control[] {
    return this.description?.controls ?? [];
  }

  get asksAtOnce(): boolean {
    return this.description?.asksAtOnce === true;
  }

  override get note(): string {
    return noteOf(this.controls, this.submitted, this.description?.dayMask);
  }

  choose<Name extends keyof Chosen>(field: Name, value: Chosen[Name]): void {
    this.chosen[field] = value;
    // Runs after the new value is in place, because what follows is worked out from it: a new
    // year, for example, brings its own first and last day. These are written directly, so they
    // set off no further follow-ups.
    Object.assign(this.chosen, this.description?.follows?.[field]?.(this.chosen));
    if (this.asksAtOnce) this.submit();
  }

  /** Asks for what is chosen. Where that can't be asked for it says so, and all stays as it is. */
  submit(): boolean {
    // Comes before anything is cleared; a refused choice must leave rows, totals and note
    // untouched.
    if (isRefused(this.controls, this.chosen)) return false;
    // A copy, because choose() changes `chosen` in place and would otherwise alter what the rows
    // are said to have been asked for with.
    this.submitted = { ...this.chosen };
    this.details.close();
    this.clear();
    this.totals = [];
    void this.doRefresh();
    return true;
  }

  protected override rearrange(): void {
    super.rearrange();
    const [first] = this.shown;
    // Leaves a row alone that is already open, so that arranging the rows again doesn't take the
    // place of the client's own choice.
    if (this.description?.opensFirst && first && !this.details.row) this.details.toggle(first);
  }

  protected async load(_page: number, signal: AbortSignal): Promise<Answer<Page<Row>> | undefined> {
    const description = this.description ?? (await this.describe(signal));
    // Checks `submitted`, not `chosen`, since a refresh or the first load gets here without
    // passing through submit().
    if (!description || isRefused(this.controls, this.submitted)) return { failure: 'not sent' };
    const { method } = description;
    // Held from before the request: submit() may replace this.submitted during the wait, and the
    // reply must be read by the terms it was asked with.
    const { submitted } = this;
    const fields: Field[] = [[C_S_BO_VENDORNAME, backOfficeVendor()], ...description.fields(submitted)];
    const answer = await request('trading', method, tagValues(fields, endOfFieldOnly), {
      signal,
      tokenAlone: true,
    });
    if (!answer?.reply) return answer;
    const { ResponseStatus, ResponseString } = answer.reply;
    // What comes with a refusal is no report.
    if (!ResponseStatus && this.rows.length > 0) return { reply: this.refused(ResponseString) };
    // A refusal, or a reply without text, becomes ''. The description's read() is then not called,
    // and the report is empty rather than failed.
    const text = (ResponseStatus && ResponseString) || '';
    return this.readAnswer(method, () => {
      const rows = text ? description.read(text, submitted) : [];
      // Set only after the rows have been read. If reading or summing throws, the earlier totals
      // stay in place beside the earlier rows.
      this.totals = description.totals?.(rows, text) ?? [];
      return rows;
    });
  }

  /** The filters stand as soon as it is known what the vendor offers. */
  private async describe(signal: AbortSignal): Promise<ReportDescription<Row> | undefined> {
    const configuration = await backOfficeConfiguration();
    // A report that was let go during the wait must not have its filters changed any more.
    if (signal.aborted) return undefined;
    try {
      // A vendor without an entry throws here just as a description that lacks its configuration
      // does; both are logged and end as 'not sent'.
      const description = this.vendors[backOfficeVendor()]!(configuration);
      this.description = description;
      // The vendor's start wins over the defaults, and fields that it doesn't name keep theirs.
      this.chosen = { ...this.chosen, ...description.start };
      this.submitted = { ...this.chosen };
      return description;
    } catch (error) {
      logFailure(error, 'Init', this.fileTag);
      return undefined;
    }
  }
}

/**
 * Shows the reason as it checks, so each call for a bad choice raises an alert.
 */
function isRefused(controls: readonly Control[], chosen: Chosen): boolean {
  const refusal = refusalOf(controls, chosen);
  if (refusal) Global.Popup.showAlert('Report', refusal);
  return refusal !== undefined;
}

function refusalOf(controls: readonly Control[], chosen: Chosen): string | undefined {
  // Only filters that the report has are checked. `chosen` holds every field, and its empty
  // exchange list would otherwise stop reports that have no such filter.
  const has = (field: keyof Chosen) => controls.some((control) => control.field === field);
  // Days are texts with the year first, so comparing them as text compares the dates: '2026-05-02'
  // > '2026-05-01'. Equal days pass.
  if (has('FromDate') && has('ToDate') && chosen.FromDate > chosen.ToDate) {
    return 'From Date should be less than To Date';
  }
  return has('SelectedExchange') && chosen.SelectedExchange.length === 0
    ? 'Select Atleast One Exchange'
    : undefined;
}

/** "01/04/2026 – 31/03/2027 · NSE, BSE" */
function noteOf(controls: readonly Control[], chosen: Chosen, dayMask = 'dd/mm/yyyy'): string {
  const written = (control: Control) => writeDay(chosen[control.field] as string, dayMask);
  const days = controls.filter(({ field }) => field === 'FromDate' || field === 'ToDate');
  const [first, last] = days;
  // Two days are joined as a period. A single one keeps its label without the word 'Date', so 'To
  // Date' gives 'To 31/03/2027', and a plain 'Date' gives the day alone.
  const period = last
    ? days.map(written).join(' – ')
    : first && `${first.label.replace(/ ?Date$/, '')} ${written(first)}`.trim();
  // Takes single and multiple choices but no ticks. The year is left out where days are written,
  // as they already tell it.
  const choices = controls
    .filter(({ kind, field }) => kind.startsWith('choice') && !(period && field === 'SelectedYear'))
    .map(({ field }) => [chosen[field]].flat().join(', '));
  // Drops a missing period and empty choices, so no separator is left dangling.
  return [period, ...choices].filter(Boolean).join(' · ');
}
