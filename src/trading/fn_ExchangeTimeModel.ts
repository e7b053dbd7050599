import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { ScreenModel } from '@/core/ScreenModel';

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
  /** The list that all screens share, once it is here. */
  result?: ExchangeTiming[];

  /** An empty reply adds nothing, so the next screen asks again. */
  _responseTime(reply: WebServiceResponse): void {
    if (!reply.ResponseString) return;
    for (const record of reply.ResponseString.split('$')) {
      const [ExchName, NOpen, NClose, AMOOpen, AMOClose] = record.split('|');
      if (ExchName) Global.MTimings.push({ ExchName, NOpen, NClose, AMOOpen, AMOClose });
    }
    this.result = Global.MTimings;
  }
}
