import type { fn_Scrip } from '@/core/fn_Scrip';
import type { WebServiceResponse } from '@/core/request';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewClosePopupService } from '@/core/services/ViewClosePopupService';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_PPData } from '@/trading/fn_PPData';
import { GetPriceFormatter } from '@/trading/methods/priceDecimals';
import { loadPreviousDay } from './watchLists/requests';

/** What the server knows of a scrip's previous day. Its segment ids are the mapped ones. */
interface PreviousDay {
  nToken: number | string;
  nMarketSegmentId: number | string;
  PrevOpen: number | string;
  PrevHigh: number | string;
  PrevLow: number | string;
  PrevClose: number | string;
}

/** Shows the pivot points of a scrip, which follow from the prices of its previous day. */
export class PivotPoints extends ScreenModel {
  state: 'loading' | 'ready' | 'empty' | 'failed' = 'loading';
  points = new fn_PPData();
  private questions = new Questions();

  constructor(readonly scrip: fn_Scrip) {
    super();
  }

  open(): void {
    void this.LoadPPW();
    const popup = ViewGlobal.Popup.show({ template: 'PivotPoints', scope: this, ofSession: true });
    ViewClosePopupService.register(popup);
  }

  async LoadPPW(): Promise<void> {
    const signal = this.questions.newest();
    this.state = 'loading';
    const answer = await loadPreviousDay([this.scrip.ScripDet], signal);
    if (answer) this.fn_GetPivotPointDataCompleted(answer.reply ?? {});
  }

  private fn_GetPivotPointDataCompleted({ ResponseStatus, ResponseString = '' }: WebServiceResponse): void {
    this.state = 'failed';
    if (!ResponseStatus) return;
    const { Table } = JSON.parse(ResponseString) as { Table: PreviousDay[] };
    const { DecimalLocator, InstrumentName, ScripDet } = this.scrip;
    const day = Table.find(
      ({ nToken, nMarketSegmentId }) =>
        Number(nToken) === Number(ScripDet.Token) &&
        Number(nMarketSegmentId) === Number(ScripDet.MapMktSegId),
    );
    // A contract that is new today had no trade yesterday.
    this.state = 'empty';
    if (!day || !Number(day.PrevHigh) || !Number(day.PrevLow) || !Number(day.PrevClose)) return;
    Object.assign(this.points, {
      PrevDayOpen: String(day.PrevOpen),
      PrevDayHigh: String(day.PrevHigh),
      PrevDayLow: String(day.PrevLow),
      PrevDayClose: String(day.PrevClose),
      PriceFormat: GetPriceFormatter(DecimalLocator, ScripDet.MapMktSegId, InstrumentName),
    });
    this.points.CalculatePP();
    this.state = 'ready';
  }
}

logFailures(PivotPoints, 'tr_MarketWatch');
