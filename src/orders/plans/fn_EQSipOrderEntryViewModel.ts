import { C_V_TAG_GROUPID, C_V_TAG_SI_TEMPLATEID, C_V_TAG_USERID } from '@/core/constants';
import { EQSIPConstants } from '@/core/constants/EQSIPConstants';
import type { Day } from '@/core/days';
import { Global } from '@/core/Global';
import { instruct, isLocked, type LockName, type Outcome } from '@/core/instruct';
import { SearchAsTyped } from '@/core/lists/SearchAsTyped';
import { logFailures } from '@/core/logFailures';
import { brokerDay } from '@/core/newDay';
import { Questions } from '@/core/Questions';
import type { Field } from '@/core/records';
import { refuseOffline } from '@/core/refuseOffline';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { openBookWith } from './bookOnEntry';
import { fn_SysOrderBookViewModel } from './fn_SysOrderBookViewModel';
import { generalErrors, hasErrors, type PlanErrors, refusalOf, scheduleErrors } from './planChecks';
import { planLock, planPlace, saveFields } from './planRequest';
import { daysInWords, keepOffered, noLists, readSchedule } from './planSchedule';
import { findPlanScrips, lastPriceOf, type PlanScrip } from './planScrips';
import { type FrequencyItem, type PlanKind, type PlanSettings, readSettings } from './planSettings';
import { readStandingPlan } from './standingPlan';

type Section = 'general' | 'schedule' | 'review' | 'done';

const byQuantity = '1';

/** A plan that buys or sells a share again and again, while it is made or, with a `planId`, changed. */
export class fn_EQSipOrderEntryViewModel extends ScreenModel {
  state: 'loading' | 'failed' | 'ready' = 'loading';
  settings: PlanSettings | undefined;
  section: Section = 'general';
  /** The parts that have been checked once: from then on they say at once what is wrong, and what no longer is. */
  private checked = { general: false, schedule: false };
  /** The broker's day, before which no plan begins. */
  today: Day = brokerDay();
  /** The day of the last check: what was confirmed on another is not registered. */
  private checkedOn = this.today;

  ToggleBuySellButton: PlanKind = '1';
  SelectedExchange = '';
  readonly search = new SearchAsTyped<PlanScrip>((text, signal) =>
    findPlanScrips(this.SelectedExchange, text, signal),
  );
  /** As the service writes it; empty until it is known. */
  LTP = '';
  SelInvestedBy = byQuantity;
  SelQuantity = '';
  SelCapPrice = '';

  SelectedFrequency = '';
  SelectedFrequencySpecific = '';
  SelectedFrequencyDay = '';
  SelectedFrequencyEvery = '';
  SelectedFrequencyDate = '';
  lists = noLists;
  /** The days that the frequency offers are not known: "failed" when they could not be had. */
  listsState: 'loading' | 'failed' | 'ready' = 'loading';
  StartDate: Day = this.today;
  unreadStart = '';
  NoOfInstallments = '';

  /** What the broker said when it took the plan. */
  outcome = '';
  /** Its screen is no longer on show. */
  isLeft = false;
  private questions = new Questions();
  private listening: string | undefined;

  constructor(readonly planId = '') {
    super();
  }

  get errors(): PlanErrors {
    return {
      ...(this.checked.general && generalErrors(this)),
      ...(this.checked.schedule && scheduleErrors(this)),
    };
  }

  /** Plans in one share are registered and changed one after the other. */
  get lock(): LockName {
    return planLock(this.scrip?.name ?? '');
  }

  get scrip(): PlanScrip | undefined {
    return this.search.picked;
  }

  get InvestedBy(): 'Quantity' | 'Value' {
    return this.SelInvestedBy === byQuantity ? 'Quantity' : 'Value';
  }

  get kindName(): string {
    return this.settings?.kinds[this.ToggleBuySellButton].caption ?? '';
  }

  get frequency(): FrequencyItem | undefined {
    return this.settings?.frequencies.findLast(({ Value }) => Value === this.SelectedFrequency);
  }

  get nMinMaxInstallment(): string {
    return this.frequency ? `Min: ${this.frequency.Min} Max: ${this.frequency.Max}` : '';
  }

  get refusal(): string | undefined {
    return refusalOf(this);
  }

  /** Loads what the broker allows, then the plan to change. */
  async Init(): Promise<void> {
    this.state = 'loading';
    this.listening ??= Global.pubsub.subscribe('NewDay', () => (this.today = brokerDay()));
    const signal = this.questions.newest('settings');
    const answer = await request('plans', 'GetSettingDetails', ownFields(), { signal, read: readSettings });
    if (!answer) return;
    if (answer.failure) return this.fail();
    this.settings = answer.reply;
    this.startAnew();
    if (this.planId ? await this.fn_SOEM(signal) : true) this.state = 'ready';
    else if (!signal.aborted) this.fail();
  }

  private fail(): void {
    this.state = 'failed';
  }

  /** Fills the form from the plan that is changed. */
  private async fn_SOEM(signal: AbortSignal): Promise<boolean> {
    const fields: Field[] = [
      [EQSIPConstants.C_V_EQSIP_SIPID, this.planId],
      [EQSIPConstants.C_V_EQSIP_SDOBMODE, 'Modify'],
      [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    ];
    const answer = await request('plans', 'GetSIPRequestDetails', fields, { signal, read: readStandingPlan });
    const plan = answer?.reply;
    if (!plan) return false;
    this.search.pick(plan.scrip, plan.scrip.name);
    void this.takeScrip(plan.scrip);
    Object.assign(this, plan.fields);
    void this.OnFrequencyChange();
    return true;
  }

  /** What an empty form shows: choices that are on offer. */
  private startAnew(): void {
    const { settings } = this;
    this.ToggleBuySellButton = settings?.kinds[1].isAllowed ? '1' : '2';
    this.SelectedExchange = settings?.exchanges[0]?.Value ?? '';
    this.SelInvestedBy = byQuantity;
    this.SelQuantity = this.SelCapPrice = this.NoOfInstallments = '';
    this.forgetScrip();
    this.SelectedFrequency = settings?.frequencies[0]?.Value ?? '';
    this.SelectedFrequencySpecific = settings?.monthlyOptions[0]?.Value ?? '';
    this.StartDate = this.today = brokerDay();
    this.checked = { general: false, schedule: false };
    if (!this.planId) void this.OnFrequencyChange();
  }

  ClearAll(): void {
    this.startAnew();
  }

  OnExchangeChange(exchange: string): void {
    if (exchange === this.SelectedExchange) return;
    this.SelectedExchange = exchange;
    this.SelQuantity = this.SelCapPrice = '';
    this.forgetScrip();
  }

  private forgetScrip(): void {
    this.questions.drop('price');
    this.search.clear();
    this.LTP = '';
  }

  /** A scrip was picked: the price of the one before is no longer shown. */
  async takeScrip(scrip: PlanScrip): Promise<void> {
    this.LTP = '';
    const signal = this.questions.newest('price');
    const price = await lastPriceOf(scrip, signal);
    if (!signal.aborted && price !== undefined) this.LTP = price;
  }

  /** Asks on which days the chosen frequency may buy. */
  async OnFrequencyChange(frequency = this.SelectedFrequency): Promise<void> {
    this.SelectedFrequency = frequency;
    this.lists = noLists;
    this.listsState = 'loading';
    const fields: Field[] = [
      ...ownFields().slice(0, 2),
      [EQSIPConstants.C_V_EQSIP_FREQUENCYTYPE, frequency],
      [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    ];
    const answer = await request('plans', 'GetFrequencyDetails', fields, {
      signal: this.questions.newest('frequency'),
      read: (reply) => readSchedule(frequency, reply, this.settings!.usualDays),
    });
    if (!answer) return;
    this.listsState = answer.failure ? 'failed' : 'ready';
    if (answer.failure) return;
    this.lists = answer.reply;
    keepOffered(this, answer.reply);
  }

  Next(): void {
    if (this.ValidateFields('general')) this.section = 'schedule';
  }

  Back(): void {
    this.section = this.section === 'review' ? 'schedule' : 'general';
  }

  SubmitOrder(): void {
    if (this.ValidateFields('schedule')) this.section = 'review';
  }

  /** Says at each field what is wrong with it. */
  ValidateFields(part: 'general' | 'schedule' | 'all'): boolean {
    this.checkedOn = this.today = brokerDay();
    this.checked = { general: part !== 'schedule', schedule: part !== 'general' };
    return !this.refusal && !hasErrors(this.errors) && (part === 'general' || this.listsState === 'ready');
  }

  /** Registers the plan as it was confirmed, once. */
  async Confirm(): Promise<void> {
    const { lock, planId } = this;
    if (isLocked(lock)) return;
    const fields = saveFields(this);
    const book = new fn_SysOrderBookViewModel('requested');
    const outcome = await instruct({
      lock,
      name: `${planId ? 'change of the plan' : 'plan'} in ${this.scrip?.name.split(':')[0]}`,
      title: Global.AppMsgBoxTitle,
      place: planPlace(),
      isSure: () => this.mayGo(),
      send: () => this.SaveEQSIPOrder(fields),
      isTakenByWords: true,
      readPlace: () => book.isReadAgain(),
      form: this.questions.newest('outcome'),
      show: (outcome) => this.show(outcome),
    });
    // A plan whose first day lies in another month is missing among the next instalments of this one.
    if (!planId && (outcome?.state === 'taken' || outcome?.state === 'unknown')) openBookWith('requested');
  }

  private SaveEQSIPOrder(fields: Field[]) {
    return request('plans', 'SaveEQSIPOrderDetails', fields);
  }

  private async mayGo(): Promise<boolean> {
    const text = 'Order will not get generated as Start date has not been defined.';
    if (this.isOutdated()) return false;
    if (this.StartDate === '' && !(await Global.Popup.ask(Global.AppMsgBoxTitle, text))) return false;
    return !this.isOutdated() && !refuseOffline('Order Error!');
  }

  /** True for a plan that was read on an earlier day: the client is back at its form then, and told why. */
  private isOutdated(): boolean {
    if (this.checkedOn === brokerDay()) return false;
    this.today = brokerDay();
    if (!this.planId) this.section = 'schedule';
    const text = 'A new day has begun since you were asked. Your plan was not sent: read it again.';
    Global.Popup.showAlert('Order Error!', text);
    return true;
  }

  private show({ state, text }: Outcome): void {
    if (state !== 'taken') return Global.Popup.showAlert('Order Error!', text);
    this.outcome = text;
    this.section = 'done';
  }

  get scheduleName(): string {
    return daysInWords(this, this.lists, this.settings?.monthlyOptions);
  }

  DestroyView(): void {
    this.isLeft = true;
    if (this.listening) Global.pubsub.unsubscribe(this.listening);
    this.questions.drop();
    this.search.clear();
  }
}

function ownFields(): Field[] {
  const { UserId, GroupId, SITemplateId } = Global.User;
  return [
    [C_V_TAG_USERID, UserId],
    [C_V_TAG_GROUPID, GroupId],
    [C_V_TAG_SI_TEMPLATEID, SITemplateId],
  ];
}

logFailures(fn_EQSipOrderEntryViewModel, 'tr_SysOrderEntry');
