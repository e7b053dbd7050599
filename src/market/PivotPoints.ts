/*
 * Loads the previous day of one scrip and turns it into pivot levels for a popup. The popup opens
 * on the 'loading' state while the request runs; the reply then settles the state and, if levels
 * could be worked out, replaces the points.
 */
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { WebServiceResponse } from '@/core/request';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewClosePopupService } from '@/core/services/ViewClosePopupService';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_PPData } from '@/trading/fn_PPData';
import type { DetailRecord } from '@/trading/methods/detailRecord';
import { GetPriceFormatter } from '@/trading/methods/priceDecimals';
import { levelsAfter } from './pivotLevels';
import { loadPreviousDay } from './watchLists/requests';

/** What the server knows of a scrip's previous day. Its segment ids are the mapped ones. */
interface ScripsDay extends DetailRecord {
  nToken: number | string;
  nMarketSegmentId: number | string;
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
    // An answer without a reply goes on as an empty object, which has no ResponseStatus and so
    // ends as 'failed'. No answer at all leaves the state as it is.
    if (answer) this.fn_GetPivotPointDataCompleted(answer.reply ?? {});
  }

  private fn_GetPivotPointDataCompleted({ ResponseStatus, ResponseString = '' }: WebServiceResponse): void {
    // Set first, so that a refusal or a throw from JSON.parse leaves 'failed' behind. Nothing here
    // awaits, so a later 'empty' or 'ready' replaces it before the view can draw.
    this.state = 'failed';
    if (!ResponseStatus) return;
    const { Table } = JSON.parse(ResponseString) as { Table: ScripsDay[] };
    const { DecimalLocator, InstrumentName, ScripDet } = this.scrip;
    // Ids may come as numbers or strings, hence the conversion. The token alone is not enough,
    // since the same one can occur in another segment.
    const day = Table.find(
      ({ nToken, nMarketSegmentId }) =>
        Number(nToken) === Number(ScripDet.Token) &&
        Number(nMarketSegmentId) === Number(ScripDet.MapMktSegId),
    );
    const decimals = GetPriceFormatter(DecimalLocator, ScripDet.MapMktSegId, InstrumentName);
    const points = levelsAfter(day, decimals);
    this.state = 'empty';
    if (!points) return;
    this.points = points;
    this.state = 'ready';
  }
}

logFailures(PivotPoints, 'tr_MarketWatch');
