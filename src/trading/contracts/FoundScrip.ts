import * as constants from '@/core/constants';
import { fn_Scrip } from '@/core/fn_Scrip';
import { segmentOfMapped } from '@/core/segmentTable';
import { readScripRecord } from './readScripRecord';

/** What kind of contract a record is about. */
export type ContractKind = 'share' | 'future' | 'option' | 'spread';

/**
 * What a search has found, by position. Of thousands a client looks at a few, so that a scrip is read from its record
 * when it is first asked for.
 */
export class FoundScrip {
  private read: fn_Scrip | undefined;

  constructor(private fields: readonly string[]) {}

  /** Nothing for a damaged record. */
  static of(record: string): FoundScrip | undefined {
    const fields = record.split('|');
    const isWhole =
      fields[constants.ScripStoreToken] &&
      fields[constants.ScripStoreSymbol] &&
      segmentOfMapped(Number(fields[constants.ScripStoreMarketSegmentId]));
    return isWhole ? new FoundScrip(fields) : undefined;
  }

  get scrip(): fn_Scrip {
    return (this.read ??= readScripRecord(this.fields.join('|')) ?? new fn_Scrip());
  }

  get token(): string {
    return this.at(constants.ScripStoreToken);
  }

  /** Contracts of one symbol in one segment belong together. */
  get family(): string {
    return `${this.at(constants.ScripStoreSymbol)} ${this.at(constants.ScripStoreMarketSegmentId)}`;
  }

  get mappedSegment(): number {
    return Number(this.at(constants.ScripStoreMarketSegmentId));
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
    const fields = [...this.fields];
    fields[constants.ScripStoreToken] = token;
    fields[constants.ScripStoreStrikePrice] = strike;
    fields[constants.ScripStoreExpiryDate] = expiry;
    fields[constants.ScripStoreOptionType] = optionType;
    return new FoundScrip(fields);
  }

  private at(position: number): string {
    return this.fields[position] ?? '';
  }
}
