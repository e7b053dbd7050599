/** Why it is not known what became of an instruction. */
export const noAnswer = 'The broker did not answer';
export const noClearAnswer = 'The answer of the broker could not be read';
export const loggedOff = 'You were logged off before the broker answered';

/** `place` is where the client sees what became of it: "in the order book". Without one only the broker can tell. */
export const doubt = (cause: string, name: string, place: string | undefined): string =>
  `${cause}, so your ${name} may have arrived. ${place ? `Look ${place}` : 'Ask your broker'} before you repeat it.`;
