/*
 * Defines the gainers and losers lists as a description that `MoversPanel` works from. `ask` sends
 * the request for one side to the broker's service or the vendor's client, `read` picks that
 * side's rows out of a reply, and `drops` judges a row by the sign of its change.
 */
import { isVendorMode } from '@/channel/vendorFeed';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { ViewGlobal } from '@/core/ViewGlobal';
import { listRequest } from './listTerms';
import { type Listing, MoversPanel } from './MoversPanel';

const gainers = 1;

const gainersAndLosers: Listing<'TGLRES'> = {
  topic: 'TGLRES',
  sides: [
    { id: gainers, title: 'Gainers' },
    { id: 2, title: 'Losers' },
  ],
  ask(segment, { id }) {
    if (!isVendorMode()) {
      return ViewGlobal.MarketDataService.sendTopGainerLoserRequest(listRequest(segment, id, 'movers'));
    }
    const { ExchName, InstrName, MarketSegmentId } = segment;
    const method = id === gainers ? 'getTopGainners' : 'getTopLosers';
    Global.CMOTSService?.[method](ExchName, InstrName, MarketSegmentId);
  },
  // The broker puts losers into a list of their own, the vendor does not.
  read({ TopGainerData, TopLoserData }, { id }) {
    const [own, other] = id === gainers ? [TopGainerData, TopLoserData] : [TopLoserData, TopGainerData];
    // With gainers asked for, no gainers and five losers mean a reply about the other side, so
    // `read` gives undefined; two empty lists give an empty list instead.
    const isOther = !isVendorMode() && own.length === 0 && other.length > 0;
    if (isOther) return undefined;
    return (isVendorMode() ? TopGainerData : own).filter(
      ({ ChangeMarketIndicator }) => ChangeMarketIndicator,
    );
  },
  // A change of exactly 0 is dropped from neither side.
  drops: ({ id }, change) => (id === gainers ? change < 0 : change > 0),
};

/** The day's gainers and losers. */
export class fn_TGLModel extends MoversPanel<'TGLRES'> {
  constructor() {
    super(gainersAndLosers);
  }
}

logFailures(MoversPanel, 'tr_TopGainerLoser');
