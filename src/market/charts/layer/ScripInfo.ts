/** Whose prices a panel shows. */
export class ScripInfo {
  constructor(
    public Token: string | number = '',
    public MarketSegment: string | number = '',
    public ScripCode: string | number = '',
    public Description = '',
    public decimalPoint = 2,
  ) {}

  /** Whether a live tick is about this scrip. */
  isFor(segment: string | number, token: string | number): boolean {
    return String(this.MarketSegment) === String(segment) && String(this.Token) === String(token);
  }
}
