/*
 * Holds the choices of the alert form and carries them through checking to sending. The form works
 * with the texts of its lists and the broker with numbers; `terms` and `takeOver` translate
 * between the two. `save` checks the terms by themselves, has `instruct` run the check against the
 * day before and send the alert, then puts it into the shared `Alerts` lists and has them read
 * again.
 */
import * as params from '@/core/constants/alerts';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { instruct, isLocked, type LockName } from '@/core/instruct';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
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
import { alertLock, Alerts } from './Alerts';
import { type AlertTerms, inQueue, type PriceAlert } from './PriceAlert';

/** What each figure can be compared with, in the order of the lists. */
const comparisons = new Map(
  SetAlertString()
    .split('|')
    .map((record) => record.split(':') as [string, string])
    .map(([first, second]) => [first, second.split('$')]),
);

/**
 * The keys are also the names of the form's switches, and both `takeOver` and `terms` go through
 * them. A new way needs a switch of the same name and a bit of its own, since the bits are added
 * up.
 */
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
  /**
   * Gives `save` the signal under which its checks run; closing the form drops it.
   */
  private questions = new Questions();

  /** `standing` is the alert that is changed. `onSent` closes the form. */
  constructor(
    readonly scrip: Pick<PriceAlert, 'ScripData' | 'Symbol' | 'InstName' | 'Decimals'>,
    private onSent: () => void,
    readonly standing?: PriceAlert,
  ) {
    super();
    // The form's own choices come first, so that those of a standing alert replace them.
    this.Clear();
    if (standing) this.takeOver(standing);
  }

  /** Starts over, with the form's own choices. */
  Clear(): void {
    this.SelParam1 = params.C_S_SETALERTS_LTP;
    this.SelSign = params.C_S_GREATER_THAN_EQUAL_TO_STR;
    // Needs `SelParam1` to be set already, as the list of comparisons depends on it.
    this.OnSelAlertChange();
    this.Remark = '';
    this.errors = {};
    Object.assign(this, { IsMsgBox: true, IsMsgBar: false, IsSMS: false, IsEmail: false });
  }

  /**
   * Sets `SelParam2` directly: going through `OnParam2Change` would wipe the value that the alert
   * holds.
   */
  private takeOver(alert: PriceAlert): void {
    this.SelParam1 = GetAlertParamString(alert.Param1);
    this.SelParam2 = GetAlertParamString(alert.Param2);
    this.SelSign = GetOperatorString(alert.Operator);
    const { UseValue, Remark, GTC, MsgMode } = alert;
    Object.assign(this, { UseValue, Remark, GTC });
    // Were two of the bits 2 and 8, a `MsgMode` of 10 would switch both of their ways on and leave
    // the others off.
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
    // A comparison with another figure sends "0", which `findErrors` doesn't check. A typed value
    // starts empty and is refused until it is filled in.
    this.UseValue = this.IsEnabled ? '' : '0';
    this.errors.UseValue = undefined;
  }

  /**
   * Built anew at every reading. A remark of " take it " becomes "TAKE IT", and with no way chosen
   * `MsgMode` is 0, which `findErrors` refuses.
   */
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

  /**
   * Belongs to the scrip and not to the form, so two forms on one scrip can't send at the same
   * time.
   */
  get lock(): LockName {
    return alertLock(this.scrip.ScripData);
  }

  /** Checks the alert, first by itself and then against the day before, and sends it once. */
  async save(): Promise<void> {
    if (isLocked(this.lock)) return;
    // Read once, so that what is checked is also what is sent, even if the client goes on typing
    // meanwhile.
    const { lock, terms, scrip, standing } = this;
    // A standing alert is left out, since unchanged terms would match the alert itself.
    const isDuplicate = !standing && Alerts.CheckDuplicateAlert(scrip.ScripData, terms);
    this.errors = findErrors(terms, scrip, isDuplicate);
    // The fields without an error are present as undefined, so the values have to be looked at,
    // not the keys.
    if (Object.values(this.errors).some(Boolean)) return;
    const form = this.questions.newest();
    let alert: PriceAlert | undefined;
    const outcome = await instruct({
      lock,
      name: `${standing ? 'change of an alert' : 'alert'} on ${scrip.Symbol}`,
      title: Global.AppMsgBoxTitle,
      place: Alerts.place,
      // Leaves the checked alert in `alert`, on which `send` and the steps after the outcome rely.
      // Answering false keeps it from being sent.
      isSure: async (explain) => {
        explain('Your alert is being checked.');
        alert = await this.checked(terms, form);
        return alert !== undefined;
      },
      send: () => (standing ? updateAlert(alert!) : addAlert(alert!)),
      success: () => (standing ? 'Alert updated Succesfully' : 'Alert added Succesfully'),
      readPlace: () => Alerts.isReadAgain(),
      form,
    });
    if (outcome?.state !== 'taken') return;
    // The lists get the alert at once, marked as in the queue, without waiting for the broker's
    // list.
    if (standing) Alerts.UpdateAlert(standing, alert!);
    else Alerts.AddAlert(alert!);
    // A form closed in the meantime must not call back: its `onSent` closes the popup, which may
    // by then show another alert.
    if (!form.aborted) this.onSent();
    // Not awaited, so `save` ends before the lists have been read.
    void Alerts.InitializeAlertData();
  }

  /** The alert as it is sent; nothing when it can't be, which the client is told. */
  private async checked(terms: AlertTerms, signal: AbortSignal): Promise<PriceAlert | undefined> {
    const { scrip, standing } = this;
    const figures = await previousDayOf(scrip.ScripData, signal);
    if (!figures) return undefined;
    // A standing alert keeps its number, even 0; for a new one it is looked up from the terms.
    const PredefinedId = standing?.PredefinedId ?? (await Alerts.predefinedId(terms));
    // Comes before the message below, so that a closed form ends quietly.
    if (signal.aborted) return undefined;
    if (figures.failure || PredefinedId === undefined) {
      const text = 'The alert could not be checked and was not sent. Please try again.';
      Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
      return undefined;
    }
    const missing = missingFigure(terms, figures.reply);
    if (missing) {
      this.errors = { Condition: missing };
      return undefined;
    }
    // The order matters. In a change `scrip` may be the whole standing alert, so the new terms
    // have to follow it or its old ones would win, and the queue's mark has to replace the state
    // it had.
    const alert: PriceAlert = { ...(standing ?? fresh), ...scrip, ...terms, ...inQueue, PredefinedId };
    // Written from the merged alert, as a changed one would otherwise keep the words of its old
    // condition.
    alert.Condition = conditionOf(alert);
    return alert;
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

const conditionOf = ({ Param1, Operator, Param2, UseValue, ScripData }: PriceAlert): string =>
  FormAlertCondition(String(Param1), String(Operator), String(Param2), UseValue, Number(ScripData.MktSegId));

/** What an alert needs to know of a scrip. */
export const scripForAlert = (scrip: fn_Scrip): fn_AlertModel['scrip'] => ({
  ScripData: { MktSegId: scrip.ScripDet.MktSegId, Token: scrip.ScripDet.Token },
  Symbol: scrip.Symbol,
  InstName: scrip.InstrumentName,
  Decimals: Number(scrip.DecimalLocator) === 0 ? '100' : String(scrip.DecimalLocator),
});

logFailures(fn_AlertModel, 'tr_AlertModel');
