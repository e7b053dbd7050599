/** Key-value storage on the device; it survives restarts of the app. */
export class localStorageService {
  constructor(private store: Storage = localStorage) {}

  get(key: string, whenAbsent = ''): string {
    return this.store.getItem(key) ?? whenAbsent;
  }

  set(key: string, text: string): void {
    this.store.setItem(key, text);
  }

  /** What was stored as an object; the default when there is nothing, or nothing readable. */
  getObject<Value>(key: string): Value | undefined;
  getObject<Value>(key: string, whenAbsent: Value): Value;
  getObject<Value>(key: string, whenAbsent?: Value): Value | undefined {
    const text = this.store.getItem(key);
    if (text === null) return whenAbsent;
    try {
      return JSON.parse(text) as Value;
    } catch {
      return whenAbsent;
    }
  }

  setObject(key: string, value: unknown): void {
    this.store.setItem(key, JSON.stringify(value ?? null));
  }

  remove(key: string): void {
    this.store.removeItem(key);
  }
}
