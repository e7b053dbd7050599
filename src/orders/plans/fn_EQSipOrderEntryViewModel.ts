import { whileAwaited } from '@/channel/whileAwaited';
import { C_V_TAG_GROUPID, C_V_TAG_SI_TEMPLATEID, C_V_TAG_USERID } from '@/core/constants';
import { EQSIPConstants } from '@/core/constants/EQSIPConstants';
import { type Day, today } from '@/core/days';
import { Global } from '@/core/Global';
import { SearchAsTyped } from '@/core/lists/SearchAsTyped';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import type { Field } from '@/core/records';
import { refuseOffline } from '@/core/refuseOffline';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { generalErrors, hasErrors, type PlanErrors, refusalOf, scheduleErrors } from './planChecks';
import { saveFields } from './planRequest';
import { choicesIn, keepOffered, monthlyOptionOf, noLists, readSchedule } from './planSchedule';
import { findPlanScrips, lastPriceOf, type PlanScrip, scripOfKey } from './planScrips';
import { type FrequencyItem, type PlanKind, type PlanSettings, readSettings } from './planSettings';
import { nameIn, readTables } from './planTables';

type Section = 'general' | 'schedule' | 'review' | 'done';

const byQuantity = '1';

/** Where a standing plan's record has what the form changes. */
const positionOf = {
  SelQuantity: 8,
  SelCapPrice: 9,
  SelectedFrequency: 12,
  SelectedFrequencyDay: 13,
  NoOfInstallments: 14,
  StartDate: 16,
  SelectedFrequencyEvery: 19,
  SelInvestedBy: 20,
  ToggleBuySellButton: 22,
  SelectedFrequencyDate: 23,
  SelectedExchange: 26,
} as const;
const keyPosition = 5;

/** A plan that buys or sells a share again and again, while it is made or, with a `planId`, changed. */
export class fn_EQSipOrderEntryViewModel extends ScreenModel {
  state: 'loading' | 'failed' | 'ready' = 'loading';
  settings: PlanSettings | undefined;
  section: Section = 'general';
  errors: PlanErrors = {};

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
  StartDate: Day = today();
  NoOfInstallments = '';

  /** The plan is on its way to the broker. */
  isSaving = false;
  /** What the broker said when it took the plan. */
  outcome = '';
  /** Its screen is no longer on show. */
  isLeft = false;
  private questions = new Questions();

  constructor(readonly planId = '') {
    super();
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
    const answer = await request('plans', 'GetSIPRequestDetails', fields, {
      signal,
      read: ({ ResponseString }) => readTables(ResponseString)[0]?.[0],
    });
    const plan = answer?.reply;
    if (!plan) return false;
    for (const [field, position] of Object.entries(positionOf)) {
      Object.assign(this, { [field]: plan[position] ?? '' });
    }
    if (this.SelCapPrice === '0') this.SelCapPrice = '';
    this.SelectedFrequencySpecific = monthlyOptionOf(this);
    const scrip = scripOfKey(plan[keyPosition] ?? '');
    this.search.pick(scrip, scrip.name);
    this.takeScrip(scrip);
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
    this.StartDate = today();
    this.errors = {};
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
    this.errors.scrip = undefined;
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
      read: (reply) => readSchedule(frequency, reply),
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
    this.errors = {
      ...(part !== 'schedule' && generalErrors(this)),
      ...(part !== 'general' && scheduleErrors(this)),
    };
    return !this.refusal && !hasErrors(this.errors) && (part === 'general' || this.listsState === 'ready');
  }

  /** Registers the plan as it was confirmed, once. */
  async Confirm(): Promise<void> {
    if (this.isSaving) return;
    const fields = saveFields(this);
    this.isSaving = true;
    try {
      const text = 'Order will not get generated as Start date has not been defined.';
      const isComplete = this.StartDate !== '' || (await Global.Popup.ask(Global.AppMsgBoxTitle, text));
      if (isComplete) await this.SaveEQSIPOrder(fields);
    } finally {
      this.isSaving = false;
    }
  }

  private async SaveEQSIPOrder(fields: Field[]): Promise<void> {
    if (refuseOffline('Order Error!')) return;
    const sent = request('plans', 'SaveEQSIPOrderDetails', fields);
    const answer = await whileAwaited('plan', 'systematic order book', sent);
    if (!answer) return;
    if (answer.failure) {
      const text =
        answer.failure === 'not sent'
          ? 'Your plan was not sent: there is no connection.'
          : 'The broker did not answer, so your plan may have arrived. Look in the systematic order book before you repeat it.';
      return Global.Popup.showAlert('Order Error!', text);
    }
    const { ResponseStatus, ResponseString = '' } = answer.reply;
    if (ResponseStatus === false) return Global.Popup.showAlert('Order Error!', ResponseString);
    if (this.isLeft) return Global.Popup.showAlert('Order Success!', ResponseString);
    this.outcome = ResponseString;
    this.section = 'done';
  }

  /** The plan's days in words, as "First Monday". */
  get scheduleName(): string {
    const { days, every, dates } = this.lists;
    const chosen = choicesIn(this);
    const names = [
      chosen.every && nameIn(every, this.SelectedFrequencyEvery),
      chosen.day && nameIn(days, this.SelectedFrequencyDay),
      chosen.date && nameIn(dates, this.SelectedFrequencyDate),
    ];
    return names.filter(Boolean).join(' ');
  }

  DestroyView(): void {
    this.isLeft = true;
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
