import {
  C_S_FIELD_DELIMITER,
  C_S_NAMEVALUE_DELIMITER,
  C_S_RECORD_DELIMITER,
  C_S_TAG_COMMPROTOCOL,
  C_S_TAG_MSGCODE,
  C_S_TAG_MSGLENGTH,
  C_S_TAG_MSGTIME,
  C_S_TAG_MSGVERSION,
} from '@/core/constants';
import type { Field } from '@/core/records';
import { WWTradingMethods } from '@/trading/WWTradingMethods';

/** Stands for the length of a message until the message is complete. */
const lengthPlaceholder = '#PACKET_LENGTH#';

/** One field. A value that would end the field, or the request that carries the message, is refused. */
export function field(tag: string | number, value: unknown): string {
  const text = value === undefined || value === null ? '' : String(value);
  if (text.includes(C_S_FIELD_DELIMITER) || text.includes('/')) throw new Error('A value holds a delimiter');
  return `${tag}${C_S_NAMEVALUE_DELIMITER}${text}`;
}

export function fields(list: readonly Field[]): string {
  return list.map(([tag, value]) => field(tag, value)).join(C_S_FIELD_DELIMITER);
}

/** Several values, or tags with values, that travel as one field. */
export function joined(parts: readonly unknown[]): string {
  const texts = parts.map((part) => String(part ?? ''));
  if (texts.some((text) => text.includes(C_S_RECORD_DELIMITER))) throw new Error('A part holds a delimiter');
  return texts.join(C_S_RECORD_DELIMITER);
}

export function streamingHeader(code: string | number): string {
  return `${fields([
    [C_S_TAG_MSGVERSION, C_S_TAG_COMMPROTOCOL],
    [C_S_TAG_MSGCODE, code],
    [C_S_TAG_MSGLENGTH, lengthPlaceholder],
    [C_S_TAG_MSGTIME, WWTradingMethods.GetCurrentTime()],
  ])}${C_S_FIELD_DELIMITER}`;
}

/** Puts the length of the finished message, its own digits included, in the placeholder's place. */
export function withLength(message: string): string {
  const digitsOfLength = String(message.length).length;
  const length = message.length - lengthPlaceholder.length + digitsOfLength;
  const exact = String(length).length < digitsOfLength ? length - 1 : length;
  return message.replace(lengthPlaceholder, String(exact));
}

export function streamingMessage(code: string | number, body: string): string {
  return withLength(streamingHeader(code) + body);
}
