const neverCalculated = '0.0000';

/**
 * The pivot point of a scrip, with four levels of resistance above it and four of support below it, from the
 * prices of the previous day.
 */
export class fn_PPData {
  PrevDayOpen = neverCalculated;
  PrevDayHigh = neverCalculated;
  PrevDayLow = neverCalculated;
  PrevDayClose = neverCalculated;
  Resistance4 = neverCalculated;
  Resistance3 = neverCalculated;
  Resistance2 = neverCalculated;
  Resistance1 = neverCalculated;
  PivotPoint = neverCalculated;
  Support1 = neverCalculated;
  Support2 = neverCalculated;
  Support3 = neverCalculated;
  Support4 = neverCalculated;
  readonly CalculationMethod = 'Classic';
  readonly PPFormula = '(H+L+C)/3';
  /** The levels lie between these two, with a margin below. */
  Minimum: number | string = neverCalculated;
  Maximum = neverCalculated;
  Range: number | string = neverCalculated;
  /** Decimals of the levels. */
  PriceFormat = 2;

  CalculatePP(): void {
    const sum = [this.PrevDayHigh, this.PrevDayLow, this.PrevDayClose].reduce(
      (total, price) => total + Number.parseFloat(price),
      0,
    );
    this.PivotPoint = this.level(sum / 3);
    this.CalculateSupportResistance();
  }

  /** Every level starts from the pivot point as it is shown. */
  CalculateSupportResistance(): void {
    const pivot = Number(this.PivotPoint);
    const high = Number.parseFloat(this.PrevDayHigh);
    const low = Number.parseFloat(this.PrevDayLow);
    const range = high - low;
    this.Range = range;
    this.Resistance4 = this.level(pivot + 3 * range);
    this.Resistance3 = this.level(pivot + 2 * range);
    this.Resistance2 = this.level(pivot + range);
    this.Resistance1 = this.level(2 * pivot - low);
    this.Support1 = this.level(2 * pivot - high);
    this.Support2 = this.level(pivot - range);
    this.Support3 = this.level(pivot - 2 * range);
    this.Support4 = this.level(pivot - 3 * range);
    this.Maximum = this.Resistance4;
    const span = Number(this.Maximum) - Number(this.Support4);
    this.Minimum = Number(this.Support4) - (span > 40 ? 10 : Number((span / 9).toFixed(4)));
  }

  private level(price: number): string {
    return price.toFixed(this.PriceFormat);
  }
}
