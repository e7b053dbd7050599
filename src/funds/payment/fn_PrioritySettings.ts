/*
 * Reads the order of the client's products, lets him move them, and saves the result as one string
 * of codes. `PriorityCol` is what the steps share: reading fills it, moving changes it in place,
 * and the broker hears of a move only on saving. Saving runs under a lock and can read the list
 * anew through `Initialize`.
 */
import { C_S_FIELD_DELIMITER, C_S_RECORD_DELIMITER } from '@/core/constants';
import { Global } from '@/core/Global';
import { instruct, isLocked } from '@/core/instruct';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { positional } from '@/core/records';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import type { ListState } from '@/core/lists/ListOnScreen';
import { refuseOffline } from '@/core/refuseOffline';
import { placeUnder } from '@/core/tabTitle';
import { wordsOf } from '@/core/wordsOf';

const title = 'Priority Settings';

export interface PriorityList {
  Name: string;
  ProductCode: string;
}

/** The broker saves this product under a shorter code than it names it by. */
const codes: Record<string, string | undefined> = { '100': '1' };

/** The order in which the client's products are served with money. */
export class fn_PrioritySettings extends ScreenModel {
  PriorityCol: PriorityList[] = [];
  state: ListState = 'loading';
  private questions = new Questions();

  /** True once the broker was heard, who may only have said why there is no order. */
  async Initialize(): Promise<boolean> {
    this.state = 'loading';
    const { UserId, GroupId } = Global.User;
    const answer = await request('payments', 'GetUsersPrioritySettings', positional([UserId, GroupId]), {
      signal: this.questions.newest('priorities'),
    });
    // With no answer at all the old list stays and the state remains 'loading'. An answer without
    // a reply goes on, and ends as 'failed'.
    if (!answer) return false;
    const { ResponseStatus, ResponseString = '' } = answer.reply ?? {};
    if (answer.reply && ResponseStatus === false) Global.Popup.showAlert(title, wordsOf(answer.reply));
    // Splitting an empty text gives one empty entry; the filter below drops it, so that the state
    // becomes 'empty' and not 'filled'.
    const entries = ResponseStatus ? ResponseString.split(C_S_FIELD_DELIMITER) : [];
    this.PriorityCol = entries
      .filter((entry) => entry !== '')
      .map((entry) => {
        const [Name = '', ProductCode = ''] = entry.split(C_S_RECORD_DELIMITER);
        return { Name, ProductCode };
      });
    this.state = !ResponseStatus ? 'failed' : this.PriorityCol.length > 0 ? 'filled' : 'empty';
    return answer.reply !== undefined;
  }

  PriorityListReorder(from: number, to: number): void {
    // `to` counts in the list without the moved entry: of A, B, C, moving 0 to 2 gives B, C, A. A
    // `from` past the end takes nothing out, and the list stays as it was.
    const [moved] = this.PriorityCol.splice(from, 1);
    if (moved) this.PriorityCol.splice(to, 0, moved);
  }

  async SavePrioritySettings(): Promise<void> {
    // A failed reading leaves the list empty, so no empty order can be saved over the broker's.
    if (this.PriorityCol.length === 0 || isLocked('priorities') || refuseOffline(title)) return;
    const { UserId, GroupId } = Global.User;
    // The codes follow one another without a separator, first product first: 100, 2, 3 are sent as
    // “123”.
    const order = this.PriorityCol.map(({ ProductCode }) => codes[ProductCode] ?? ProductCode).join('');
    const text = positional([UserId, GroupId, order]);
    await instruct({
      lock: 'priorities',
      name: 'order of products',
      title,
      place: placeUnder('PS'),
      send: () => request('payments', 'SetUsersPrioritySettings', text),
      success: () => 'Priority Settings saved successfully',
      readPlace: () => this.Initialize(),
      form: this.questions.newest('outcome'),
    });
  }

  release(): void {
    this.questions.drop();
  }
}

logFailures(fn_PrioritySettings, 'pg_PrioritySettings');
