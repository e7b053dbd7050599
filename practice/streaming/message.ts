/*
 * Formats dates in the local time zone and frames a list of fields as one message, whose header
 * states the length of the whole text.
 */
import { type Fields, tagged } from '../records';

const months = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];
const two = (number: number) => String(number).padStart(2, '0');

export const clock = (at: Date, separator = ':'): string =>
  [at.getHours(), at.getMinutes(), at.getSeconds()].map(two).join(separator);

/** "2027-01-31 093000" */
export const quoteTime = (at: Date): string =>
  `${at.getFullYear()}-${two(at.getMonth() + 1)}-${two(at.getDate())} ${clock(at, '')}`;

/** "31012027 093000" */
export const indexTime = (at: Date): string =>
  `${two(at.getDate())}${two(at.getMonth() + 1)}${at.getFullYear()} ${clock(at, '')}`;

/** "31-Jan-2027 093000" */
export const orderTime = (at: Date): string =>
  `${two(at.getDate())}-${months[at.getMonth()]}-${at.getFullYear()} ${clock(at, '')}`;

/** A whole message: its header with its own length, then the fields. */
export function message(code: number, time: string, fields: Fields): string {
  const body = tagged([[66, time], ...fields]);
  const withLength = (length: number) => `63=JX3.0|64=${code}|65=${length}|${body}`;
  // The length counts its own digits, so it is measured twice. With a three-digit code and a body
  // of 75 characters, the guess of 100 gives 98, that gives 97, and the final text is 97 long.
  return withLength(withLength(withLength(100).length).length);
}
