import { computed, type ComputedRef, reactive } from 'vue';

/**
 * What is computed of each row of a list, and again only once the row has changed. In a long list with live prices
 * most rows have not since the last look.
 */
export function keptOfRow<Row extends object, Value>(compute: (row: Row) => Value): (row: Row) => Value {
  const values = new WeakMap<Row, ComputedRef<Value>>();
  return (row) => {
    // Of a raw row no change would ever be heard.
    const heard = reactive(row) as Row;
    let value = values.get(heard);
    if (!value) values.set(heard, (value = computed(() => compute(heard))));
    return value.value;
  };
}
