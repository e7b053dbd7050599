/** Why it is not known what became of an instruction. */
export const noAnswer = 'The broker did not answer';
export const loggedOff = 'You were logged off before the broker answered';

/** `place` is where the client sees what became of it: "in the order book". */
export const doubt = (cause: string, name: string, place: string): string =>
  `${cause}, so your ${name} may have arrived. Look ${place} before you repeat it.`;
