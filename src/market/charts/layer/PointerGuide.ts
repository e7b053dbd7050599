import { ScreenModel } from '@/core/ScreenModel';

interface GuidePoint {
  name: string;
  data: number | null;
}

/** The bar under the cursor, as a panel tells it. */
export interface GuideValues {
  description: string;
  decimals: number;
  /** Its time, as the time scale writes it. */
  time: string;
  /** The price at the height of the cursor. */
  price?: number;
  bar: { open: number; high: number; low: number; close: number };
  /** The values of further lines. */
  others: readonly GuidePoint[];
}

/** What the cursor of a view points at. */
export class PointerGuide extends ScreenModel {
  scripDescription = '';
  xPointer = '';
  yPointer = '';
  Open = '';
  High = '';
  Low = '';
  Close = '';
  OtherChartPoints: { name: string; data: string }[] = [];

  updateValues({ description, decimals, time, price, bar, others }: GuideValues): void {
    const written = (value: number | null | undefined) => value?.toFixed(decimals) ?? '';
    this.scripDescription = description;
    this.xPointer = time;
    this.yPointer = written(price);
    this.Open = written(bar.open);
    this.High = written(bar.high);
    this.Low = written(bar.low);
    this.Close = written(bar.close);
    this.OtherChartPoints = others.map(({ name, data }) => ({ name, data: written(data) }));
  }

  clearData(withDescription: boolean): void {
    if (withDescription) this.scripDescription = '';
    this.xPointer = this.yPointer = this.Open = this.High = this.Low = this.Close = '';
    this.OtherChartPoints = [];
  }
}
