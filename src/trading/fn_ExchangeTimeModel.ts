import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';

/** Trading hours of an exchange, as texts to show. */
export interface ExchangeTiming {
  ExchName: string;
  NOpen?: string;
  NClose?: string;
  /** Orders for the next day. */
  AMOOpen?: string;
  AMOClose?: string;
}

/** The dialog with the exchanges' trading hours. They are asked for once a run. */
export class fn_ExchangeTimeModel extends ScreenModel {
  state: 'loading' | 'failed' | 'shown' = 'loading';

  /** The list that all screens share. */
  get result(): ExchangeTiming[] {
    return Global.MTimings;
  }

  load(): void {
    const known = this.result.length > 0;
    this.state = known ? 'shown' : 'loading';
    if (known) return;
    ViewGlobal.MarketDataService.loadExchangeTimeDetails(
      (reply) => this._responseTime(reply),
      () => (this.state = 'failed'),
    );
  }

  /** An empty reply brings nothing, so the next screen asks again; of two replies the later one counts. */
  _responseTime({ ResponseString }: WebServiceResponse): void {
    const rows = ResponseString ? ResponseString.split('$').map((row) => row.split('|')) : [];
    const timings = rows.map(([ExchName = '', NOpen, NClose, AMOOpen, AMOClose]) => ({
      ExchName,
      NOpen,
      NClose,
      AMOOpen,
      AMOClose,
    }));
    Global.MTimings = timings.filter(({ ExchName }) => ExchName !== '');
    this.state = 'shown';
  }
}
