/**
 * At most one row of a list shows its details. `flag` is the field of a row that says so, where rows have one.
 */
export class OpenRow<Row extends object> {
  row: Row | undefined;

  constructor(private flag?: keyof Row) {}

  /** Opens a row and closes any other; an open row is closed. */
  toggle(row: Row): void {
    const opens = row !== this.row;
    this.close();
    if (opens) this.open(row);
  }

  close(): void {
    if (this.row && this.flag) Object.assign(this.row, { [this.flag]: false });
    this.row = undefined;
  }

  /** After the rows have been read anew the same row opens again, so that nothing jumps under the thumb. */
  reopenIn(rows: readonly Row[], identityOf: (row: Row) => string): void {
    if (!this.row) return;
    const identity = identityOf(this.row);
    const again = rows.find((row) => identityOf(row) === identity);
    if (again) this.open(again);
  }

  private open(row: Row): void {
    if (this.flag) Object.assign(row, { [this.flag]: true });
    this.row = row;
  }
}
