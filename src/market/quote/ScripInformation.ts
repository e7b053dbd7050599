import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { Questions } from '@/core/Questions';
import type { Field } from '@/core/records';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import type { DetailRecord } from '@/trading/methods/detailRecord';

/** What the broker knows of one scrip beside its prices; asked for once. */
export abstract class ScripInformation<Details extends DetailRecord> extends ScreenModel {
  state: 'loading' | 'ready' | 'failed' = 'loading';
  details: Details | undefined;
  private questions = new Questions();

  constructor(protected readonly scrip: fn_Scrip) {
    super();
  }

  protected abstract readonly method: string;
  protected abstract fields(): Field[];
  protected abstract read(record: DetailRecord): Details;

  async DisplayDetails(): Promise<void> {
    this.state = 'loading';
    const answer = await request('trading', this.method, this.fields(), {
      signal: this.questions.newest(),
      withoutToken: !Global.User.QCToken,
      read: ({ ResponseString = '' }) => this.read(JSON.parse(ResponseString) as DetailRecord),
    });
    if (!answer) return;
    this.details = answer.reply;
    this.state = answer.reply ? 'ready' : 'failed';
  }

  release(): void {
    this.questions.drop();
  }
}
