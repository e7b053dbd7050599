import { Global } from '@/core/Global';

/** A text of the server's message master; one that it lacks reads as nothing. */
export function message(key: string): string {
  return Global.dMsgMaster[key] ?? '';
}

/** The same with the first occurrence of `placeholder` replaced. */
export function filledMessage(key: string, replacement: string, placeholder = '{0}'): string {
  return message(key).replace(placeholder, () => replacement);
}

export const notANumber = (caption: string): string => `${caption} is not a number`;
