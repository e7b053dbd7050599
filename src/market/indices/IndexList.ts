import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import type { IndexRow } from '@/core/IndexRow';
import { PriceList } from '../priceList/PriceList';
import { fn_IndexDetails, takeIndexValue } from './fn_IndexDetails';

/** A list of indices with their live values. */
export abstract class IndexList extends PriceList<fn_IndexDetails> {
  constructor() {
    super('LTLREQ');
  }

  abstract Activate(): void;

  protected override take(row: fn_IndexDetails, value: fn_MultiTouchLineResponse): void {
    takeIndexValue(row, value);
  }

  protected showIndices(entries: readonly IndexRow[]): void {
    this.state = 'ready';
    this.show(
      entries.map(
        ({ ScripDetail, Type }) => this.knownRow(ScripDetail) ?? new fn_IndexDetails(ScripDetail, Type),
      ),
    );
    this.keepOrder();
  }
}
