import {
  C_S_INSTRUMENT_EQUITIES_TEXT,
  C_S_INSTRUMENT_FUTIDX_TEXT,
  C_S_INSTRUMENT_FUTSTK_TEXT,
  C_S_INSTRUMENT_OPTIDX_TEXT,
  C_S_INSTRUMENT_OPTSTK_TEXT,
} from '@/core/constants';
import type { Fault } from './Check';
import { message } from './messages';

/** What is known of a contract, as texts. */
export interface Contract {
  instrument: string;
  series: string;
  expiry: string;
  strikePrice: string;
  optionType: string;
}

const details = [
  ['Series', 'series'],
  ['ExpiryDate', 'expiry'],
  ['StrikePrice', 'strikePrice'],
  ['OptionType', 'optionType'],
] as const;

type Detail = (typeof details)[number][0];

/** Which details some instruments must have; they may have no other. */
export interface ScripFields {
  instruments: readonly string[];
  needed: readonly Detail[];
  /** Message keys in the order of `details`. */
  keys: readonly [string, string, string, string];
}

const kind =
  (needed: readonly Detail[], ...keys: ScripFields['keys']) =>
  (...instruments: string[]): ScripFields => ({ instruments, needed, keys });

const option: Detail[] = ['ExpiryDate', 'StrikePrice', 'OptionType'];

export const shareScrips = kind(['Series'], 'ZQML27', 'ZQML28', 'ZQML29', 'ZQML30');
const futureScrips = kind(['ExpiryDate'], 'ZQML32', 'ZQML33', 'ZQML34', 'ZQML35');
const optionScrips = kind(option, 'ZQML32', 'ZQML33', 'ZQML34', 'ZQML35');
/** Contracts on currencies and commodities have messages of their own. */
export const goodsFutureScrips = kind(['ExpiryDate'], 'OE60', 'OE61', 'OE57', 'OE58');
export const goodsOptionScrips = kind(option, 'OE60', 'OE61', 'OE64', 'OE65');

export function* contractFaults(contract: Contract, kinds: readonly ScripFields[]): Iterable<Fault> {
  const rules = kinds.find(({ instruments }) => instruments.includes(contract.instrument));
  if (!rules) return;
  for (const [index, [field, detail]] of details.entries()) {
    const isGiven = contract[detail] !== '';
    if (isGiven !== rules.needed.includes(field)) yield [field, message(rules.keys[index]!)];
  }
}

/** Shares and the contracts on them, with what an exchange has beside the usual ones. */
export const equityScrips = (more: { futures?: string[]; options?: string[] } = {}): ScripFields[] => [
  shareScrips(C_S_INSTRUMENT_EQUITIES_TEXT),
  futureScrips(C_S_INSTRUMENT_FUTIDX_TEXT, C_S_INSTRUMENT_FUTSTK_TEXT, ...(more.futures ?? [])),
  optionScrips(C_S_INSTRUMENT_OPTIDX_TEXT, C_S_INSTRUMENT_OPTSTK_TEXT, ...(more.options ?? [])),
];
