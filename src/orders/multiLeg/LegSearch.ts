import { SearchAsTyped } from '@/core/lists/SearchAsTyped';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { ScreenModel } from '@/core/ScreenModel';
import { segmentOfMapped } from '@/core/segmentTable';
import type { SegmentGroup } from '@/market/lookUp/searchFilters';
import { findRecords } from '@/trading/contracts/findRecords';
import type { FoundScrip } from '@/trading/contracts/FoundScrip';
import { isSpreadContract } from './contracts';

export type Market = 'FUTURE' | 'OPTION';

/** By which the broker tells these searches from others. */
const spreadPage = 21;
const legPage = 22;

/** The contracts of one symbol on one exchange. */
interface FoundGroup {
  id: string;
  first: fn_Scrip;
  contracts: FoundScrip[];
}

/** An interest rate, an index or bullion is found where its segment belongs, whatever its instrument is called. */
const groupOf = (mappedSegment: number): SegmentGroup | undefined =>
  segmentOfMapped(mappedSegment)?.asset.toUpperCase() as SegmentGroup | undefined;

/** Finds the contract of a leg, or a spread, while its name is typed. */
export class LegSearch extends ScreenModel {
  market: Market = 'FUTURE';
  segment: SegmentGroup = 'EQUITY';
  readonly search: SearchAsTyped<FoundScrip>;

  /** `beside` is a contract that the order has already: its legs belong to one segment. */
  constructor(
    readonly forSpread: boolean,
    beside?: fn_Scrip,
  ) {
    super();
    if (beside) this.segment = groupOf(Number(beside.ScripDet.MapMktSegId)) ?? 'EQUITY';
    if (beside?.InstrumentName.startsWith('OPT')) this.market = 'OPTION';
    this.search = new SearchAsTyped(findRecords(forSpread ? spreadPage : legPage));
  }

  /** What was found of the chosen kind, by symbol. */
  get groups(): FoundGroup[] {
    const groups = new Map<string, FoundGroup>();
    for (const found of this.search.found) {
      if (!this.isWanted(found)) continue;
      const group = groups.get(found.family);
      if (group) group.contracts.push(found);
      else groups.set(found.family, { id: found.family, first: found.scrip, contracts: [found] });
    }
    return [...groups.values()];
  }

  private isWanted({ scrip, kind, mappedSegment }: FoundScrip): boolean {
    if (groupOf(mappedSegment) !== this.segment || isSpreadContract(scrip) !== this.forSpread) return false;
    return this.forSpread || kind === this.market.toLowerCase();
  }
}
