/** The amount that a text begins with, its digits grouped or not; no number where there is none. */
export const amountOf = (text: string | number | undefined): number =>
  Number.parseFloat(String(text ?? '').replaceAll(',', ''));
