import type { WebServiceResponse } from '@/core/gateway';
import { Global } from '@/core/Global';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';

/** The broker's membership of an exchange. */
export interface Membership {
  ExchName: string;
  /** Its id there, and a further one. */
  NOpen: string;
  NClose: string;
}

/** Lists the broker's memberships; they are asked for once a run. */
export class fn_MembershipDetailsModel extends ScreenModel {
  result?: Membership[];

  load(): void {
    if (Global.MembershipDet.length > 0) this.result = Global.MembershipDet as Membership[];
    else ViewGlobal.MarketDataService.loadMembershipDetails((reply) => this._response(reply));
  }

  /** An empty reply adds nothing, so the next screen asks again. */
  _response(reply: WebServiceResponse): void {
    if (!reply.ResponseString) return;
    const memberships = Global.MembershipDet as Membership[];
    for (const row of reply.ResponseString.split('$')) {
      const [, ExchName = '', NOpen = '', NClose = ''] = row.split('|');
      if (ExchName) memberships.push({ ExchName, NOpen, NClose });
    }
    this.result = memberships;
  }
}
