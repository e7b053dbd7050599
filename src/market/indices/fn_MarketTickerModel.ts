import { C_V_TAG_SCRIPTOKEN, C_V_TAG_SI_TEMPLATEID } from '@/core/constants';
import { deepCopy } from '@/core/deepCopy';
import { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { dayMark } from '@/core/newDay';
import { request } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { GetMarketSegmentID } from '@/trading/methods/segments';
import { PriceList } from '../priceList/PriceList';
import { recordsOf } from './readIndices';

/** Commodities on the spot market are quoted by their futures. */
const quotedSegment: Record<string, string | undefined> = { 32: '16', 128: '64' };

/** The `dayMark` of the scrips that the app keeps. */
let readOn = 0;

/** The scrips that run across the top of the market, those of the index that the user has chosen for it. */
export class fn_MarketTickerModel extends PriceList {
  constructor() {
    super('LTLREQ', false);
  }

  /** They are read once a day, and again when another index has been chosen. */
  Activate(): void {
    this.Subscribe();
    const known = ViewGlobal.RootScope.TickerScrip;
    if (known.length === 0 || readOn !== dayMark()) this.reload();
    else if (this.MWScripList.length === 0) this.showLoaded(deepCopy(known));
  }

  reload(): void {
    void this.PopulateTickerDetails();
  }

  private async PopulateTickerDetails(): Promise<void> {
    const fields = [
      [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
      [C_V_TAG_SCRIPTOKEN, Global.DefaultTickerId],
    ] as const;
    const signal = this.questions.newest();
    const day = dayMark();
    const answer = await request('main', 'LoadTickerDetails', fields, { signal, withoutToken: true });
    if (!answer) return;
    const { ResponseStatus, ResponseString = '' } = answer.reply ?? {};
    if (!ResponseStatus) {
      this.state = 'failed';
      return;
    }
    const scrips = recordsOf(ResponseString).map(readTickerScrip);
    ViewGlobal.RootScope.TickerScrip.splice(0, Infinity, ...deepCopy(scrips));
    readOn = day;
    this.showLoaded(scrips);
  }
}

logFailures(fn_MarketTickerModel, 'tr_MarketTicker');

function readTickerScrip([Symbol = '', Token = '', mapped = '']: string[]): fn_Scrip {
  const MapMktSegId = quotedSegment[mapped] ?? mapped;
  const scrip = Object.assign(new fn_Scrip(), { Symbol, DisplaySymbol: Symbol, DecimalLocator: 100 });
  Object.assign(scrip.ScripDet, { Token, MapMktSegId, MktSegId: GetMarketSegmentID(Number(MapMktSegId)) });
  return scrip;
}
