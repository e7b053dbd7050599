type Key = string | number;

/**
 * A keyed store with a count. Whole-number keys are listed first, in ascending order, then the others in
 * the order in which they were added: the order in which a record without prototype lists its keys.
 */
export class fn_HashTable<Value = unknown> {
  items: Record<string, Value> = Object.create(null);
  length = 0;

  constructor(source?: Record<string, Value>) {
    for (const [key, value] of Object.entries(source ?? {})) this.setItem(key, value);
  }

  Count(): number {
    return this.length;
  }

  /** Inserts or replaces; returns the value that the key held before. */
  setItem(key: Key, value: Value): Value | undefined {
    const previous = this.items[key];
    if (!this.hasItem(key)) this.length++;
    this.items[key] = value;
    return previous;
  }

  Add(key: Key, value: Value): Value | undefined {
    return this.setItem(key, value);
  }

  getItem(key: Key): Value | undefined {
    return this.items[key];
  }

  hasItem(key: Key): boolean {
    return key in this.items;
  }

  ContainsKey(key: Key): boolean {
    return this.hasItem(key);
  }

  removeItem(key: Key): Value | undefined {
    if (!this.hasItem(key)) return undefined;
    const removed = this.items[key];
    delete this.items[key];
    this.length--;
    return removed;
  }

  keys(): string[] {
    return Object.keys(this.items);
  }

  values(): Value[] {
    return Object.values(this.items);
  }

  each(call: (key: string, value: Value) => void): void {
    for (const [key, value] of Object.entries(this.items)) call(key, value);
  }

  clear(): void {
    this.items = Object.create(null);
    this.length = 0;
  }
}
