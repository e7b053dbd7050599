const steps: Record<string, number | undefined> = {
  ArrowRight: 1,
  ArrowDown: 1,
  ArrowLeft: -1,
  ArrowUp: -1,
};

/** In a row of buttons of which one is chosen, arrow keys choose the next, and the tab key reaches one only. */
export function chooseByArrowKeys(event: KeyboardEvent): void {
  const step = steps[event.key];
  if (!step) return;
  event.preventDefault();
  const row = event.currentTarget as HTMLElement;
  const buttons = [...row.querySelectorAll<HTMLButtonElement>('button:not(:disabled)')];
  const next = buttons.at((buttons.indexOf(event.target as HTMLButtonElement) + step) % buttons.length);
  next?.focus();
  next?.click();
}

/** The tab index of a button in such a row; while none is chosen the first can be reached. */
export function tabIndexIn<Id>(row: readonly { id: Id }[], chosen: Id): (id: Id) => 0 | -1 {
  const reached = row.some(({ id }) => id === chosen) ? chosen : row[0]?.id;
  return (id) => (id === reached ? 0 : -1);
}
