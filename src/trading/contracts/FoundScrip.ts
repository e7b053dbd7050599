import * as constants from '@/core/constants';
import { expiryDate } from '@/core/dates';
import { fn_Scrip } from '@/core/fn_Scrip';
import { ascending, sortedBy } from '@/core/lists/sortedBy';
import { segmentOfMapped } from '@/core/segmentTable';
import { GetInstrName } from '../methods/scripFields';
import { readScripRecord } from './readScripRecord';

/** What kind of contract a record is about. */
export type ContractKind = 'share' | 'future' | 'option' | 'spread';

/** Token, symbol and mapped segment of a record, which stand at its begin and near its end. */
const names = /^([^|]+)\|([^|]+)(?:\|[^|]*){23}\|(\d+)/;

/**
 * What a search has found, by position. Of thousands a client looks at a few, so that a scrip is read from its record
 * when it is first asked for.
 */
export class FoundScrip {
  private read: fn_Scrip | undefined;

  private constructor(
    private record: string,
    readonly token: string,
    /** Contracts of one symbol in one segment belong together. */
    readonly family: string,
    readonly mappedSegment: number,
  ) {}

  /** Tells a contract from all others. */
  get id(): string {
    return `${this.mappedSegment} ${this.token}`;
  }

  /** Nothing for a damaged record. */
  static of(record: string): FoundScrip | undefined {
    const [, token, symbol, segment] = names.exec(record) ?? [];
    if (!token || !segmentOfMapped(Number(segment))) return undefined;
    return new FoundScrip(record, token, `${symbol} ${segment}`, Number(segment));
  }

  get scrip(): fn_Scrip {
    return (this.read ??= readScripRecord(this.record) ?? new fn_Scrip());
  }

  /** Lists are filtered by it, so it needs no scrip. */
  get kind(): ContractKind {
    const fields = this.record.split('|');
    if (fields[constants.ScripStoreSpread] === '1') return 'spread';
    const instrument = GetInstrName(fields[constants.ScripStoreInstrumentName] ?? '', this.mappedSegment);
    if (instrument.startsWith('FUT')) return 'future';
    return instrument.startsWith('OPT') ? 'option' : 'share';
  }

  get expiry(): string {
    return this.scrip.ExpiryDate;
  }

  /** In rupees. */
  get strike(): number {
    return Number(this.scrip.StrikePrice);
  }

  get optionType(): string {
    return this.scrip.OptionType;
  }

  /** Another contract of the family. */
  with(token: string, strike: string, expiry: string, optionType: string): FoundScrip {
    const fields = this.record.split('|');
    fields[constants.ScripStoreToken] = token;
    fields[constants.ScripStoreStrikePrice] = strike;
    fields[constants.ScripStoreExpiryDate] = expiry;
    fields[constants.ScripStoreOptionType] = optionType;
    return new FoundScrip(fields.join('|'), token, this.family, this.mappedSegment);
  }
}

/** The nearest expiry first. */
export const nearestFirst = (found: readonly FoundScrip[]): FoundScrip[] =>
  sortedBy(found, ({ expiry }) => expiryDate(expiry)?.getTime() ?? NaN, ascending);

/** By the date on the wire, with what a client reads. */
export function expiriesOf(found: readonly FoundScrip[]): { id: string; title: string }[] {
  const titles = new Map(nearestFirst(found).map(({ expiry, scrip }) => [expiry, scrip.DisplayExpiryDate]));
  return [...titles].map(([id, title]) => ({ id, title }));
}
