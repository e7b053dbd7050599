import { ScreenModel } from '@/core/ScreenModel';
import { IndicatorPeriod } from './IndicatorPeriod';
import type { IndicatorStyle, ParamsRecord } from './indicatorRecords';

const mostLevels = 5;
const noError = 'No Error...';

/** The parameters of an indicator while they are edited. */
export class IndicatorParams extends ScreenModel {
  id = 0;
  title = '';
  dataSources: number[] = [];
  periods: IndicatorPeriod[] = [];
  matype: number | null = null;
  panel = 0;
  /** Levels at which lines are drawn, in ascending order. */
  hLines: number[] = [];
  styles: IndicatorStyle[] = [];
  inputErrorMsg = noError;
  hasInvalidInputs = false;

  constructor(record?: ParamsRecord) {
    super();
    this.loadParams(record);
  }

  loadParams(record: ParamsRecord | undefined): void {
    if (!record) return;
    const { id, title, matype, panel } = record;
    Object.assign(this, { id, title, matype, panel, inputErrorMsg: noError, hasInvalidInputs: false });
    this.dataSources = [...record.dataSources];
    this.periods = record.periods.map((period) => new IndicatorPeriod(period));
    this.hLines = record.hLines.map(Number);
    this.styles = record.styles.map((style) => ({ ...style }));
  }

  /** Finds out whether every number is in its range; the first that isn't is the one to tell of. */
  checkInvalidIputs(): void {
    for (const period of this.periods) period.check();
    const invalid = this.periods.find(({ hasInvalidValue }) => hasInvalidValue);
    this.hasInvalidInputs = invalid !== undefined;
    if (invalid) this.inputErrorMsg = invalid.validationMessage;
  }

  /** Says why, where there is no room for a further level. */
  addHLinePoint(level: number): string {
    if (this.hLines.length >= mostLevels) return `More than ${mostLevels} horizontal lines are not allowed.`;
    this.hLines = [...this.hLines, level].sort((one, other) => one - other);
    return '';
  }

  removeHLinePoint(level: number): void {
    this.hLines = this.hLines.filter((line) => line !== level);
  }

  /** The same in plain form. */
  getJSObj(): ParamsRecord {
    const { id, title, dataSources, periods, matype, panel, hLines, styles } = this;
    return {
      id,
      title,
      dataSources: [...dataSources],
      periods: periods.map((period) => ({
        hasInvalidValue: period.hasInvalidValue,
        validationMessage: period.validationMessage,
        precision: period.precision,
        minval: period.minval,
        maxval: period.maxval,
        name: period.name,
        value: period.value,
      })),
      matype,
      panel,
      hLines: [...hLines],
      styles: styles.map(({ name, style, color, enabled }) => ({ name, style, color, enabled })),
      inputErrorMsg: this.inputErrorMsg,
      hasInvalidInputs: this.hasInvalidInputs,
    };
  }
}
