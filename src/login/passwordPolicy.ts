import { Global } from '@/core/Global';

export const shortestPassword = 6;

/** What the encryption can carry, for a server that sets no usable limit. */
const longestPossible = 64;

export function longestPassword(): number {
  const configured = Number.parseInt(Global.dConfigMaster.PASSWORD_LENGTH ?? '', 10);
  return configured >= shortestPassword ? configured : longestPossible;
}

const matches = (password: string, conditions: string) =>
  new RegExp(`^${conditions}[!-~]{${shortestPassword},${longestPassword()}}$`).test(password);

/** Visible ASCII characters, in the right number, and not only punctuation. */
export const hasLetterOrDigit = (password: string) => matches(password, '(?=.*[A-Za-z0-9])');

/** The same characters, but neither digits alone nor letters alone. */
export const isMixed = (password: string) => matches(password, '(?!\\d+$)(?![A-Za-z]+$)');

/** The broker gives new accounts one password; nobody may choose that one. */
export function isDefaultPassword(password: string, defaultPassword: string): boolean {
  return password === defaultPassword || password === defaultPassword.toUpperCase();
}
