import type { WebServiceResponse } from '@/core/request';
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
  state: 'loading' | 'failed' | 'shown' = 'loading';

  get result(): Membership[] {
    return Global.MembershipDet;
  }

  load(): void {
    const known = this.result.length > 0;
    this.state = known ? 'shown' : 'loading';
    if (known) return;
    ViewGlobal.MarketDataService.loadMembershipDetails(
      (reply) => this._response(reply),
      () => (this.state = 'failed'),
    );
  }

  /** An empty reply adds nothing, so the next screen asks again. */
  _response({ ResponseString = '' }: WebServiceResponse): void {
    const rows = ResponseString.split('$').map((row) => row.split('|'));
    Global.MembershipDet = rows
      .map(([, ExchName = '', NOpen = '', NClose = '']) => ({ ExchName, NOpen, NClose }))
      .filter(({ ExchName }) => ExchName !== '');
    this.state = 'shown';
  }
}
