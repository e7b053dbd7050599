import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { Questions } from '@/core/Questions';
import type { Field } from '@/core/records';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import type { DetailRecord } from '@/trading/methods/detailRecord';

/** "old": it could not be read again, and is shown as it was last known. */
export type InformationState = 'loading' | 'ready' | 'old' | 'failed';

/** What the broker knows of one scrip beside its prices; asked for once a day. */
export abstract class ScripInformation<Details extends DetailRecord> extends ScreenModel {
  state: InformationState = 'loading';
  details: Details | undefined;
  private questions = new Questions();

  constructor(protected readonly scrip: fn_Scrip) {
    super();
  }

  protected abstract readonly method: string;
  protected abstract fields(): Field[];
  protected abstract read(record: DetailRecord): Details;

  /** What is there stays until the new is. */
  async DisplayDetails(): Promise<void> {
    if (!this.details) this.state = 'loading';
    const answer = await request('trading', this.method, this.fields(), {
      signal: this.questions.newest(),
      withoutToken: !Global.User.QCToken,
      read: ({ ResponseString = '' }) => this.read(JSON.parse(ResponseString) as DetailRecord),
    });
    if (!answer) return;
    this.details = answer.reply ?? this.details;
    this.state = answer.reply ? 'ready' : this.details ? 'old' : 'failed';
  }

  release(): void {
    this.questions.drop();
  }
}
