/** Why it is not known what became of an instruction. */
export const noAnswer = 'The broker did not answer';
export const noClearAnswer = 'The answer of the broker could not be read';
export const loggedOff = 'You were logged off before the broker answered';

/** `place` is where the client sees what became of it: "in the order book". Without one only the broker can tell. */
export const doubt = (cause: string, name: string, place: string | undefined): string =>
  `${cause}, so your ${name} may have arrived. ${place ? `Look ${place}` : 'Ask your broker'} before you repeat it.`;

/** The same for what he has answered with a no that leaves it open. */
export const denied = (words: string, name: string, place: string): string =>
  `${words ? `The broker said “${words}”` : 'The broker said no'}. Your ${name} may have arrived all the same: look ${place} before you repeat it.`;
