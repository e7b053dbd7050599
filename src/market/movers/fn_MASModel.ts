import { isVendorMode } from '@/channel/vendorFeed';
import { Global } from '@/core/Global';
import { descending, sortedBy } from '@/core/lists/sortedBy';
import { numberOf } from '@/core/numbers';
import { ViewGlobal } from '@/core/ViewGlobal';
import { groupDigits } from '@/trading/methods/numbers';
import { listRequest } from './listTerms';
import { type Listing, MoversPanel } from './MoversPanel';

const byValue = 2;

const mostActive: Listing<'MASRES'> = {
  topic: 'MASRES',
  sides: [
    { id: byValue, title: 'Value' },
    { id: 1, title: 'Volume' },
  ],
  ask(segment, { id }) {
    if (!isVendorMode()) {
      return ViewGlobal.MarketDataService.sendMostActiveRequest(listRequest(segment, id, 'most active'));
    }
    const { ExchName, InstrName, MarketSegmentId } = segment;
    const method = id === byValue ? 'getMASByValue' : 'getMASByVolume';
    Global.CMOTSService?.[method](ExchName, InstrName, MarketSegmentId);
  },
  // A reply doesn't say which of the two it is about, but holds all that is needed for either.
  read({ MostActiveData }, { id }) {
    const [caption, field] = id === byValue ? (['Val', 'Value'] as const) : (['Vol', 'Volume'] as const);
    return sortedBy(MostActiveData, (row) => numberOf(row[field]), descending).map((row) => ({
      ...row,
      note: `${caption}: ${groupDigits(row[field] ?? '')}`,
    }));
  },
};

/** The securities that traded most today, by value or by volume. */
export class fn_MASModel extends MoversPanel<'MASRES'> {
  constructor() {
    super(mostActive);
  }
}
