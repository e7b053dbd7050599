import { numberOf } from '@/core/numbers';
import type { OERequestJSON, OrderField } from './PopulateSelectedOE';
import { type Entry, wholeNumber } from './entries';

/** The order that another screen handed over, each value in the way that a field of the form reads it. */
export class HandedOrder {
  constructor(readonly record: OERequestJSON) {}

  text(field: OrderField): string {
    const text = this.record[field];
    return text === undefined ? '' : String(JSON.parse(text));
  }

  whole(field: OrderField): number {
    return wholeNumber(this.text(field));
  }

  decimal(field: OrderField): number {
    return numberOf(this.text(field));
  }

  /** What is no number leaves the field empty. */
  quantity(field: OrderField): Entry {
    const quantity = this.whole(field);
    return Number.isNaN(quantity) ? '' : quantity;
  }
}
