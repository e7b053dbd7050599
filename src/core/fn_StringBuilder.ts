/** Collects the pieces of a text and joins them once at the end. */
export class fn_StringBuilder {
  private parts: string[] = [];

  Append(value: unknown): this {
    const text = asText(value);
    if (text !== '') this.parts.push(text);
    return this;
  }

  appendLine(value: unknown): this {
    return this.isEmpty() ? this.Append(value) : this.Append('\r\n' + asText(value));
  }

  clear(): void {
    this.parts = [];
  }

  isEmpty(): boolean {
    return this.parts.length === 0;
  }

  toString(): string {
    return this.parts.join('');
  }
}

function asText(value: unknown): string {
  return value === undefined || value === null ? '' : String(value);
}
