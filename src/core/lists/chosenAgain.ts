/** Ids come as numbers and as texts. */
type IdOf<Row> = (row: Row) => string | number | undefined;

interface Choice<Row> {
  row: Row | undefined;
  /** What the client had chosen isn't in the list: all that hangs on it is emptied, the amount too. */
  isGone: boolean;
}

/**
 * What is chosen in a list that has just come, late or once more: what the client had chosen on this visit, found by
 * its id, and the usual row where that is nothing or gone.
 */
export function chosenAgain<Row>(
  rows: readonly Row[],
  chosen: Row | null | undefined,
  idOf: IdOf<Row>,
  usual: Row | undefined = rows[0],
): Choice<Row> {
  if (!chosen) return { row: usual, isGone: false };
  const id = String(idOf(chosen));
  const again = rows.find((row) => String(idOf(row)) === id);
  return { row: again ?? usual, isGone: !again };
}
