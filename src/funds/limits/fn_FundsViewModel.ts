import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import type { Field } from '@/core/records';
import { type Answer, type KeyValue, request, type WebServiceResponse } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import type { ListState } from '@/core/lists/ListOnScreen';
import { layoutNow, readStatement } from './readStatement';
import {
  type DetailLine,
  type Product,
  type ProductLine,
  products,
  type StatementField,
  statementLines,
  type StatementTexts,
} from './statementLines';

type Statement = Partial<StatementTexts>;

const lines: readonly ProductLine[] = statementLines;

const noTexts = Object.fromEntries(
  lines
    .flatMap((line) => [line, ...(line.details ?? [])])
    .flatMap((line) => [line.label, ...('amounts' in line ? [...line.amounts, line.chosen] : [line.amount])])
    .map((field) => [field, '']),
) as StatementTexts;

/** The statement's texts are fields of the model, by the names that the lines give them. */
const ModelWithTexts = ScreenModel as abstract new () => ScreenModel & StatementTexts;

/** What the client can trade with: the limits of one periodicity, by product. */
export class fn_FundsViewModel extends ModelWithTexts {
  dcPeriodicities: KeyValue[] = [];
  SelPeriodicity: KeyValue | undefined;
  product: Product = 'TRADING';
  /** The line whose parts are in sight. */
  openLine = '';
  isDetailedView = false;
  /** When the statement on show was read; none before the first. */
  readAt: Date | undefined;
  isLoading = false;
  hasFailed = false;
  /** Why the broker gave no statement, in its own words. */
  refusal = '';
  private shownPeriodicity = '';
  private questions = new Questions();

  constructor() {
    super();
    Object.assign(this, noTexts);
  }

  get state(): ListState {
    if (this.readAt) return 'filled';
    if (this.isLoading) return 'loading';
    return this.hasFailed ? 'failed' : 'empty';
  }

  get PeriodicityLabel(): string {
    return `${Global.dConfigMaster.EXCHANGE_CAPTION || 'Exchange'}:`;
  }

  /** The lines that this client's statement has. */
  get lines(): ProductLine[] {
    const layout = layoutNow();
    return lines.filter((line) => line[layout] !== undefined);
  }

  /** By the name that a line gives. */
  textOf(field: string): string {
    return this[field as StatementField];
  }

  /** The parts of a line that this client's broker shows. */
  detailsOf({ details = [] }: ProductLine): DetailLine[] {
    const layout = layoutNow();
    return details.filter(
      ({ displayed, message, ...line }) =>
        line[layout] !== undefined && (!displayed || Global.dMsgMasterDisplay[message!] === 'True'),
    );
  }

  Initialize(): Promise<void> {
    return this.FillPeriodicities();
  }

  async FillPeriodicities(): Promise<void> {
    this.questions.drop('statement');
    const user = Global.User;
    const fields: Field[] = [
      [constants.C_V_TAG_MSGCODE, '-24'],
      [constants.C_V_TAG_USERID, user.UserId],
      [constants.C_V_TAG_GROUPID, user.GroupId],
      [constants.C_V_TAG_SI_TEMPLATEID, user.SITemplateId],
    ];
    const signal = this.questions.newest('periodicities');
    const read = ({ ResponseDictionary }: WebServiceResponse) => ResponseDictionary ?? [];
    this.isLoading = true;
    const answer = await request('trading', 'GetPeriodicitesForFundsSummary', fields, { signal, read });
    if (!answer) return;
    if (!answer.reply) return this.end({ hasFailed: true });
    this.dcPeriodicities = answer.reply;
    this.SelPeriodicity = this.dcPeriodicities[0];
    if (this.SelPeriodicity) return this.RefreshAdvFundsView();
    this.end();
  }

  /** Shows the statement of the chosen periodicity from its beginning. */
  async RefreshAdvFundsView(): Promise<void> {
    this.isDetailedView = false;
    if (await this.isRead()) this.ProductTypeClicked('TRADING');
  }

  /** Brings the amounts of now to what the client has on show. */
  async readAgain(): Promise<void> {
    if (!this.SelPeriodicity) return this.Initialize();
    if (await this.isRead()) this.ProductTypeClicked(this.product);
  }

  private async isRead(): Promise<boolean> {
    if (!this.SelPeriodicity) return false;
    const { Key } = this.SelPeriodicity;
    // The amounts of one period must not stand under the name of another.
    if (this.shownPeriodicity !== Key) this.readAt = undefined;
    this.isLoading = true;
    const answer = await this.GetAdvFundsView(Key);
    if (!answer) return false;
    const { texts, refusal } = answer.reply ?? {};
    if (!texts) {
      this.end({ hasFailed: true, refusal });
      return false;
    }
    Object.assign(this, noTexts, texts);
    this.end();
    this.readAt = new Date();
    this.shownPeriodicity = Key;
    return true;
  }

  ProductTypeClicked(product: Product): void {
    this.product = product;
    const column = products.indexOf(product);
    for (const { chosen, amounts } of lines) {
      this[chosen as StatementField] = this.textOf(amounts[column]!);
    }
  }

  /** One line at a time shows its parts. */
  ShowHide(code: string): void {
    if (lines.some((line) => line.code === code)) this.openLine = this.openLine === code ? '' : code;
  }

  ShowDetailedView(): void {
    this.isDetailedView = !this.isDetailedView;
  }

  release(): void {
    this.questions.drop();
  }

  private GetAdvFundsView(
    periodicity: string,
  ): Promise<Answer<{ texts?: Statement; refusal: string }> | undefined> {
    const user = Global.User;
    const fields: Field[] = [
      [constants.C_V_TAG_MSGCODE, '-24'],
      [constants.C_V_TAG_USERID, user.UserId],
      [constants.C_V_TAG_GROUPID, user.GroupId],
      [constants.C_V_TAG_USERCODE, user.UserCode],
      [constants.C_V_TAG_GROUPCODE, user.GroupCode],
      [constants.C_V_TAG_MANAGERVERSION, user.ManagerVersion],
      [constants.C_V_INT_PERIODICITIES, periodicity],
      [constants.C_V_TAG_SI_TEMPLATEID, user.SITemplateId],
    ];
    return request('trading', 'GetAdvanceFundsViewEmberon', fields, {
      signal: this.questions.newest('statement'),
      read: ({ ResponseStatus, ResponseString = '' }) =>
        ResponseStatus && ResponseString
          ? { texts: readStatement(ResponseString), refusal: '' }
          : { refusal: ResponseString },
    });
  }

  /** What was read before stays in sight, with what is said of it until there is something else to say. */
  private end({ hasFailed = false, refusal = '' } = {}): void {
    Object.assign(this, { isLoading: false, hasFailed, refusal });
  }
}

logFailures(fn_FundsViewModel, 'tr_rpt_FundsView');
