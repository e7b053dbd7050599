import * as constants from '@/core/constants';
import { fn_Scrip } from '@/core/fn_Scrip';
import { segmentOfMapped } from '@/core/segmentTable';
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
  private split: string[] | undefined;

  private constructor(
    private record: string,
    readonly token: string,
    /** Contracts of one symbol in one segment belong together. */
    readonly family: string,
    readonly mappedSegment: number,
  ) {}

  /** Nothing for a damaged record. */
  static of(record: string): FoundScrip | undefined {
    const [, token, symbol, segment] = names.exec(record) ?? [];
    if (!token || !segmentOfMapped(Number(segment))) return undefined;
    return new FoundScrip(record, token, `${symbol} ${segment}`, Number(segment));
  }

  get scrip(): fn_Scrip {
    return (this.read ??= readScripRecord(this.record) ?? new fn_Scrip());
  }

  get kind(): ContractKind {
    if (this.at(constants.ScripStoreSpread) === '1') return 'spread';
    const instrument = this.at(constants.ScripStoreInstrumentName);
    if (instrument.startsWith('FUT')) return 'future';
    return instrument.startsWith('OPT') ? 'option' : 'share';
  }

  get expiry(): string {
    return this.at(constants.ScripStoreExpiryDate);
  }

  get strike(): number {
    return Number(this.at(constants.ScripStoreStrikePrice));
  }

  get optionType(): string {
    return this.at(constants.ScripStoreOptionType);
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

  private at(position: number): string {
    this.split ??= this.record.split('|');
    return this.split[position] ?? '';
  }
}
