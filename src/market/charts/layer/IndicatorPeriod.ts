import { ScreenModel } from '@/core/ScreenModel';
import type { PeriodRecord } from './indicatorRecords';

/** One number that an indicator takes. It reads with its own decimals; what is no number counts as 0. */
export class IndicatorPeriod extends ScreenModel {
  readonly name: string;
  readonly precision: number;
  readonly minval: number;
  readonly maxval: number;
  hasInvalidValue = false;
  validationMessage = '';
  private stored = 0;

  constructor({ name, value, precision, minval, maxval }: PeriodRecord) {
    super();
    this.name = name;
    this.precision = precision;
    this.minval = minval;
    this.maxval = maxval;
    this.value = precision === 0 ? Number.parseInt(String(value), 10) : Number.parseFloat(String(value));
  }

  get value(): string {
    return this.stored.toFixed(this.precision);
  }

  set value(written: string | number) {
    const scale = 10 ** this.precision;
    // The binary form of a decimal may lie just beside its half.
    const scaled = Number(((Number(written) || 0) * scale).toPrecision(14));
    this.stored = Math.round(scaled) / scale;
  }

  check(): void {
    this.hasInvalidValue = this.stored < this.minval || this.stored > this.maxval;
    const range = `: value range is [${this.minval}-${this.maxval}].`;
    this.validationMessage = this.name + (this.hasInvalidValue ? range : '');
  }
}
