import { type Day, type DayLimits, rangeErrors, today, writeDay } from '@/core/days';
import { InformationList } from './InformationList';

/** A list of what happened between two days. Days that are changed count once they are sent. */
export abstract class DatedList extends InformationList {
  from: Day = today();
  to: Day = today();
  /** Evaluated when it is asked for: a screen may stay open past midnight. */
  get limits(): DayLimits {
    return {};
  }

  private sent = { from: this.from, to: this.to };

  /** The two days as the vendor writes them. */
  protected get days(): [from: string, to: string] {
    return [writeDay(this.sent.from, 'dd-mmm-yyyy'), writeDay(this.sent.to, 'dd-mmm-yyyy')];
  }

  override enter(): Promise<void> {
    return this.GetDetails();
  }

  protected get hasWrongDays(): boolean {
    return rangeErrors(this.from, this.to, this.limits) !== undefined;
  }

  /** What is wrong with the days stands at their field. */
  async GetDetails(): Promise<void> {
    if (this.hasWrongDays) return;
    this.sent = { from: this.from, to: this.to };
    await this.restart();
  }
}
