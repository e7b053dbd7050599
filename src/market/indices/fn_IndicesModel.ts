/*
 * Asks the server for its indices and shows those whose segment passes isSegmentShown. Activate
 * subscribes and then loads unless the list is ready; the reply's text is split into records,
 * turned into scrips, filtered and handed to IndexList as rows.
 */
import { C_V_TAG_SI_TEMPLATEID, C_V_TAG_USERPRODUCT } from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import type { Field } from '@/core/records';
import { request } from '@/core/request';
import { isSegmentShown } from '../shownSegments';
import { IndexList } from './IndexList';
import { indexScrip, recordsOf } from './readIndices';

/** Every index that the broker offers. */
export class fn_IndicesModel extends IndexList {
  Activate(): void {
    this.Subscribe();
    // A load that failed leaves another state than 'ready', so coming back to the list asks again.
    if (this.state !== 'ready') this.reload();
  }

  reload(): void {
    void this.GetIndexDetails();
  }

  async GetIndexDetails(): Promise<void> {
    const signal = this.questions.newest();
    this.state = 'loading';
    const method = Global.User.QCToken ? 'LoadAllIndices' : 'KovaLoadAllIndices';
    const fields: Field[] = [
      [C_V_TAG_SI_TEMPLATEID, Global.DefaultSITemplate],
      [C_V_TAG_USERPRODUCT, 'HTML5'],
    ];
    const answer = await request('main', method, fields, { signal, withoutToken: true });
    if (!answer) return;
    // A reply without a status and an answer without a reply both end as 'failed'.
    if (answer.reply?.ResponseStatus) this.CallBackGetIndexDetails(answer.reply.ResponseString ?? '');
    else this.state = 'failed';
  }

  private CallBackGetIndexDetails(text: string): void {
    const scrips = recordsOf(text).map((record) => indexScrip(record as [string]));
    // The check is on MktSegId, which indexScrip has converted from the mapped id in the record.
    const shown = scrips.filter(({ ScripDet }) => isSegmentShown(ScripDet.MktSegId));
    this.showIndices(shown.map((ScripDetail) => ({ ScripDetail, Type: '' })));
  }
}

logFailures(fn_IndicesModel, 'tr_Indices');
