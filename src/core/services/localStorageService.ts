type Store = Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>;

function storeForThisRun(): Store {
  const entries = new Map<string, string>();
  return {
    getItem: (key) => entries.get(key) ?? null,
    setItem: (key, text) => void entries.set(key, text),
    removeItem: (key) => void entries.delete(key),
  };
}

/** A browser may forbid all storage; reading the name alone then throws. */
function deviceStore(): Store {
  try {
    return localStorage;
  } catch {
    return storeForThisRun();
  }
}

/** Key-value storage on the device; it survives restarts of the app, as far as the device has room for it. */
export class localStorageService {
  private withoutRoom = storeForThisRun();

  constructor(private store = deviceStore()) {}

  get(key: string, whenAbsent = ''): string {
    return this.read(key) ?? whenAbsent;
  }

  set(key: string, text: string): void {
    try {
      this.store.setItem(key, text);
      this.withoutRoom.removeItem(key);
    } catch {
      // The next start must not take an old value for the current one.
      this.store.removeItem(key);
      this.withoutRoom.setItem(key, text);
    }
  }

  /** What was stored as an object; the default when there is nothing, or nothing readable. */
  getObject<Value>(key: string): Value | undefined;
  getObject<Value>(key: string, whenAbsent: Value): Value;
  getObject<Value>(key: string, whenAbsent?: Value): Value | undefined {
    const text = this.read(key);
    if (text === null) return whenAbsent;
    try {
      return (JSON.parse(text) as Value | null) ?? whenAbsent;
    } catch {
      return whenAbsent;
    }
  }

  setObject(key: string, value: unknown): void {
    this.set(key, JSON.stringify(value ?? null));
  }

  remove(key: string): void {
    this.store.removeItem(key);
    this.withoutRoom.removeItem(key);
  }

  private read(key: string): string | null {
    return this.store.getItem(key) ?? this.withoutRoom.getItem(key);
  }
}
