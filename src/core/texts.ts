import { amountOf, fixedDecimals } from './numbers';

/** " - " and the series, or nothing for a scrip without one. */
export function GetValidSeriesName(series: string | undefined): string {
  return !series || series === 'NA' || series === 'XX' ? '' : ` - ${series}`;
}

const optionNames: Record<string, string> = { CE: 'CALL', PE: 'PUT' };

export function GetDisplayOptionName(optionType: string): string {
  return optionNames[optionType] ?? '';
}

export function GetValidOptionName(name: string): string {
  return Object.keys(optionNames).find((optionType) => optionNames[optionType] === name) ?? '';
}

/** Whether a number, as written, has at most so many decimals. */
export function DecDigits(value: string, allowed: number): boolean {
  const [, decimals = ''] = String(value).split('.');
  return decimals.length <= allowed;
}

export function FormatValue(value: number | string | undefined, decimals: number): string {
  return fixedDecimals(value === undefined || value === '' ? 0 : amountOf(value), decimals);
}

export function IsJSONStr(text: string): boolean {
  try {
    JSON.parse(text);
    return true;
  } catch {
    return false;
  }
}

/** A caption in capitals as it reads well: "BRACKET ORDER" as "Bracket order". Abbreviations and others stay. */
export function inWords(caption: string): string {
  if (caption !== caption.toUpperCase()) return caption;
  const words = caption.split(' ').map((word) => (word.length > 4 ? word.toLowerCase() : word));
  return words
    .map((word, index) => (index === 0 ? word.charAt(0).toUpperCase() + word.slice(1) : word))
    .join(' ');
}

/** What stands for a value that there is not. */
export const none = '--';

export const orNone = (text: string | undefined): string => text || none;
