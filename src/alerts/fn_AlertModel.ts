import * as params from '@/core/constants/alerts';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import type { Answer } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import {
  FormAlertCondition,
  GetAlertParamString,
  GetAlertParamValue,
  GetOperatorString,
  GetOperatorValue,
  SetAlertString,
} from '@/trading/methods/alertConditions';
import { type AlertErrors, decimalsOf, findErrors, missingFigure } from './alertChecks';
import { addAlert, previousDayOf, updateAlert } from './alertRequests';
import { Alerts } from './Alerts';
import { type AlertTerms, inQueue, type PriceAlert } from './PriceAlert';

/** What each figure can be compared with, in the order of the lists. */
const comparisons = new Map(
  SetAlertString()
    .split('|')
    .map((record) => record.split(':') as [string, string])
    .map(([first, second]) => [first, second.split('$')]),
);

const bits = {
  IsMsgBox: params.C_V_TAG_SCA_MSGBOX,
  IsMsgBar: params.C_V_TAG_SCA_MSGBAR,
  IsSMS: params.C_V_TAG_SCA_SMS,
  IsEmail: params.C_V_TAG_SCA_EMAIL,
};

type Way = keyof typeof bits;

/** The form in which a client builds a price alert, or changes one that stands. */
export class fn_AlertModel extends ScreenModel {
  readonly SelAlert = [...comparisons.keys()];
  readonly SelSignVals = [0, 1, 2, 3, 4].map(GetOperatorString);
  SelParam1 = '';
  SelSign = '';
  SelParam2 = '';
  UseValue = '';
  Remark = '';
  GTC = true;
  IsMsgBox = true;
  IsMsgBar = false;
  IsSMS = false;
  IsEmail = false;
  errors: AlertErrors = {};
  /** The alert is being checked or sent. */
  isBusy = false;
  private questions = new Questions();

  /** `standing` is the alert that is changed. `onSent` closes the form. */
  constructor(
    readonly scrip: Pick<PriceAlert, 'ScripData' | 'Symbol' | 'InstName' | 'Decimals'>,
    private onSent: () => void,
    readonly standing?: PriceAlert,
  ) {
    super();
    this.Clear();
    if (standing) this.takeOver(standing);
  }

  /** Starts over, with the form's own choices. */
  Clear(): void {
    this.SelParam1 = params.C_S_SETALERTS_LTP;
    this.SelSign = params.C_S_GREATER_THAN_EQUAL_TO_STR;
    this.OnSelAlertChange();
    this.Remark = '';
    this.errors = {};
    Object.assign(this, { IsMsgBox: true, IsMsgBar: false, IsSMS: false, IsEmail: false });
  }

  private takeOver(alert: PriceAlert): void {
    this.SelParam1 = GetAlertParamString(alert.Param1);
    this.SelParam2 = GetAlertParamString(alert.Param2);
    this.SelSign = GetOperatorString(alert.Operator);
    const { UseValue, Remark, GTC, MsgMode } = alert;
    Object.assign(this, { UseValue, Remark, GTC });
    for (const [way, bit] of Object.entries(bits)) this[way as Way] = (MsgMode & bit) !== 0;
  }

  get SelAlertDetails(): readonly string[] {
    return comparisons.get(this.SelParam1) ?? [];
  }

  /** The client types what the figure is compared with. */
  get IsEnabled(): boolean {
    return this.SelParam2 === params.C_S_SETALERTS_USEVALUE;
  }

  /** Decimals that the typed value may have. */
  get decimals(): number {
    return decimalsOf(GetAlertParamValue(this.SelParam1), this.scrip);
  }

  OnSelAlertChange(): void {
    this.SelParam2 = this.SelAlertDetails[0] ?? '';
    this.OnParam2Change();
  }

  OnParam2Change(): void {
    this.UseValue = this.IsEnabled ? '' : '0';
    this.errors.UseValue = undefined;
  }

  private get terms(): AlertTerms {
    const ways = Object.entries(bits).filter(([way]) => this[way as Way]);
    return {
      Param1: GetAlertParamValue(this.SelParam1),
      Param2: GetAlertParamValue(this.SelParam2),
      Operator: GetOperatorValue(this.SelSign),
      UseValue: this.UseValue.trim(),
      MsgMode: ways.reduce((sum, [, bit]) => sum + bit, 0),
      Remark: this.Remark.trim().toUpperCase(),
      GTC: this.GTC,
    };
  }

  /** Checks the alert, first by itself and then against the day before, and sends it once. */
  async save(): Promise<void> {
    if (this.isBusy) return;
    const { terms, scrip, standing } = this;
    const isDuplicate = !standing && Alerts.CheckDuplicateAlert(scrip.ScripData, terms);
    this.errors = findErrors(terms, scrip, isDuplicate);
    if (Object.values(this.errors).some(Boolean)) return;
    this.isBusy = true;
    try {
      await this.checkAndSend(terms);
    } finally {
      this.isBusy = false;
    }
  }

  private async checkAndSend(terms: AlertTerms): Promise<void> {
    const { scrip, standing } = this;
    const signal = this.questions.newest();
    const figures = await previousDayOf(scrip.ScripData, signal);
    if (!figures) return;
    const PredefinedId = standing?.PredefinedId ?? (await Alerts.predefinedId(terms));
    if (signal.aborted) return;
    if (figures.failure || PredefinedId === undefined) {
      return tell('The alert could not be checked and was not sent. Please try again.');
    }
    const missing = missingFigure(terms, figures.reply);
    if (missing) return void (this.errors = { Condition: missing });

    const alert: PriceAlert = { ...(standing ?? fresh), ...scrip, ...terms, ...inQueue, PredefinedId };
    alert.Condition = conditionOf(alert);
    const answer = await (standing ? updateAlert(alert) : addAlert(alert));
    if (!answer || !isAccepted(answer)) return;
    if (standing) Alerts.UpdateAlert(standing, alert);
    else Alerts.AddAlert(alert);
    if (!signal.aborted) this.onSent();
    tell(standing ? 'Alert updated Succesfully' : 'Alert added Succesfully');
    void Alerts.InitializeAlertData();
  }

  /** The form is closed: what has not been sent yet isn't sent any more. */
  DestroyView(): void {
    this.questions.drop();
  }
}

const fresh = {
  Condition: '',
  GTCVal: '',
  QueryStampId: 0,
  Triggered: false,
  SetTime: '',
  TriggeredTime: '',
};

const tell = (text: string): void => Global.Popup.showAlert(Global.AppMsgBoxTitle, text);

const conditionOf = ({ Param1, Operator, Param2, UseValue, ScripData }: PriceAlert): string =>
  FormAlertCondition(String(Param1), String(Operator), String(Param2), UseValue, Number(ScripData.MktSegId));

/** Whether the broker has taken a change; tells the client when not. */
export function isAccepted({ reply, failure }: Answer): boolean {
  if (reply?.ResponseStatus) return true;
  const unknown = 'The broker did not answer. Read the alerts again to see what they are now.';
  const refused = reply?.ResponseString || 'The broker has refused this change of your alerts.';
  tell(failure === 'not sent' ? 'Not sent: there is no connection.' : failure ? unknown : refused);
  return false;
}

/** What an alert needs to know of a scrip. */
export const scripForAlert = (scrip: fn_Scrip): fn_AlertModel['scrip'] => ({
  ScripData: { MktSegId: scrip.ScripDet.MktSegId, Token: scrip.ScripDet.Token },
  Symbol: scrip.Symbol,
  InstName: scrip.InstrumentName,
  Decimals: Number(scrip.DecimalLocator) === 0 ? '100' : String(scrip.DecimalLocator),
});

logFailures(fn_AlertModel, 'tr_AlertModel');
