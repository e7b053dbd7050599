import { C_S_INSTRUMENT_FUTCUR_TEXT, C_S_INSTRUMENT_OPTCUR_TEXT } from '@/core/constants/instruments';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { SearchAsTyped } from '@/core/lists/SearchAsTyped';
import { ScreenModel } from '@/core/ScreenModel';
import { findScrips } from '@/trading/contracts/findScrips';
import { keyOf } from '@/channel/ScripMap';
import { isSpreadContract } from './contracts';

export type Market = 'FUTURE' | 'OPTION';
export type SegmentGroup = 'EQUITY' | 'CURRENCY' | 'COMMODITY';

/** By which the broker tells these searches from others. */
const spreadPage = 21;
const legPage = 22;

/** The contracts of one symbol on one exchange. */
interface FoundGroup {
  id: string;
  first: fn_Scrip;
  contracts: fn_Scrip[];
}

const currencies: string[] = [C_S_INSTRUMENT_FUTCUR_TEXT, C_S_INSTRUMENT_OPTCUR_TEXT];
const commodities = ['FUTCOM', 'OPTFUT', 'OPTCOM'];

function groupOf({ InstrumentName }: fn_Scrip): SegmentGroup {
  if (currencies.includes(InstrumentName)) return 'CURRENCY';
  return commodities.includes(InstrumentName) ? 'COMMODITY' : 'EQUITY';
}

/** Finds the contract of a leg, or a spread, while its name is typed. */
export class LegSearch extends ScreenModel {
  market: Market = 'FUTURE';
  segment: SegmentGroup = 'EQUITY';
  readonly search: SearchAsTyped<fn_Scrip>;

  /** `beside` is a contract that the order has already: its legs belong to one segment. */
  constructor(
    readonly forSpread: boolean,
    beside?: fn_Scrip,
  ) {
    super();
    if (beside) this.segment = groupOf(beside);
    if (beside?.InstrumentName.startsWith('OPT')) this.market = 'OPTION';
    this.search = new SearchAsTyped(findScrips(forSpread ? spreadPage : legPage));
  }

  /** What was found of the chosen kind, by symbol. */
  get groups(): FoundGroup[] {
    const groups = new Map<string, FoundGroup>();
    for (const scrip of this.search.found) {
      if (!this.isWanted(scrip)) continue;
      const id = `${scrip.ScripDet.MktSegId}:${scrip.Symbol}`;
      const group = groups.get(id);
      if (group) group.contracts.push(scrip);
      else groups.set(id, { id, first: scrip, contracts: [scrip] });
    }
    return [...groups.values()];
  }

  private isWanted(scrip: fn_Scrip): boolean {
    if (groupOf(scrip) !== this.segment || isSpreadContract(scrip) !== this.forSpread) return false;
    return this.forSpread || scrip.InstrumentName.startsWith(this.market.slice(0, 3));
  }
}

export const identityOf = ({ ScripDet }: fn_Scrip): string => keyOf(ScripDet);
