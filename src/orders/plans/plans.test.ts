/*
 * Drives the form, the book and the entry screen of plans against a practice broker that is
 * started once and shared by the tests. Its faults and record of calls are cleared before each
 * test, while changes to isUntidy or to its plans have to be undone by the test that makes them.
 * Only Date is faked, so delays and waiting run in real time. Tests bring a form or book into a
 * state, often make the broker answer late, wrongly or not at all, and then compare the calls it
 * received, the popups and the state of the model.
 */
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { type Broker, startBroker } from '../../../practice/broker';
import { plansOf } from '../../../practice/plans/plans';
import { Global } from '@/core/Global';
import { isLocked } from '@/core/instruct';
import { viewHistory } from '@/core/navigation';
import { openScreen } from '@/core/openScreen';
import { endSession } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, settled, startWithBroker } from '@/testing/fakeServices';
import { fn_InitializeExchManager } from '@/trading/fn_InitializeExchManager';
import { takeBookOnEntry } from './bookOnEntry';
import { fn_EQSipOrderEntryViewModel } from './fn_EQSipOrderEntryViewModel';
import { fn_SysOrderBookViewModel } from './fn_SysOrderBookViewModel';
import { usualFilter } from './PlanFilter';
import { planModification } from './planScreens';
import { readSettings } from './planSettings';
import { SysOrderEntryCtrl } from './SysOrderEntryCtrl';

let broker: Broker;
beforeAll(async () => {
  // The book shows the plans with an instalment that is still to come this month.
  vi.useFakeTimers({ now: new Date(2027, 0, 1, 12), toFake: ['Date'] });
  broker = await startBroker({ updatesPerSecond: 0 });
});
afterAll(() => broker.stop());
afterEach(() => {
  ViewGlobal.viewHistory = viewHistory;
  endSession();
});

beforeEach(() => {
  startWithBroker(broker);
  const client = broker.clients[0]!;
  const allowed = { ExchangeAllowedVal: '1$3', LoginAllowedVal: '1$3' };
  // The session is started at the broker first, because the user below needs its token.
  const QCToken = broker.sessions.start(client, new Date()).token;
  Object.assign(Global.User, { UserId: client.userId, QCToken, ...allowed });
  // readSettings asks Global.ExchManager which exchanges are open to the client; without one the
  // list would be empty and refusalOf would refuse the plan.
  fn_InitializeExchManager();
  broker.faults.clear();
  // Emptied in place, so that sent counts from the start of the test.
  broker.calls.length = 0;
});

const sent = (method: string) => broker.calls.filter((called) => called === method).length;

/**
 * With an id the form opens on a standing plan, otherwise on a new one. It is handed over once its
 * lists are ready, so a test can choose from them at once.
 */
async function openForm(planId?: string): Promise<fn_EQSipOrderEntryViewModel> {
  const plan = new fn_EQSipOrderEntryViewModel(planId);
  await plan.Init();
  await eventually(() => expect(plan.listsState).toBe('ready'));
  return plan;
}

/**
 * Takes the first share found for the text, through the same steps as a client: type, pick, take.
 * A text that finds nothing breaks the test here.
 */
async function pick(plan: fn_EQSipOrderEntryViewModel, text: string): Promise<void> {
  plan.search.type(text);
  const scrip = (await plan.search.first())!;
  plan.search.pick(scrip, scrip.name);
  await plan.takeScrip(scrip);
}

describe('a new plan', () => {
  // Several cases pin the order of the checks: "12.5" by value is told of the least value, not of
  // its decimals, and ".5" passes as a number before its point is refused.
  it.each([
    [{ SelQuantity: '' }, 'SelQuantity', 'Enter Quantity'],
    [{ SelQuantity: '12abc' }, 'SelQuantity', 'Quantity should not contain decimal'],
    [{ SelQuantity: '100000' }, 'SelQuantity', 'Quantity must be between 1 and  99999'],
    [{ SelInvestedBy: '2', SelQuantity: '12.5' }, 'SelQuantity', 'Value should not be less than 500'],
    [{ SelCapPrice: '.5' }, 'SelCapPrice', 'Cap Price should not contain decimal'],
    [{ SelCapPrice: '1000000' }, 'SelCapPrice', 'Cap Price should be less than 999999'],
    [{ NoOfInstallments: '9' }, 'NoOfInstallments', 'No. of Installments must be between 10 and 250'],
    [{ NoOfInstallments: '3x' }, 'NoOfInstallments', 'Installment must be a number'],
    [{ StartDate: '2026-12-31' }, 'StartDate', 'Start Date should not be less than current date.'],
  ] as const)('with %j says at %s what is wrong', async (typed, field, text) => {
    const plan = await openForm();
    // The case is spread last, so it replaces the good values before it and leaves the other
    // fields in order.
    Object.assign(plan, { SelQuantity: '10', NoOfInstallments: '10', ...typed });
    // No scrip is picked, so the form fails in any case; the text at the field is what proves the
    // case.
    expect([plan.ValidateFields('all'), plan.errors[field]]).toEqual([false, text]);
    // A name alone names no scrip.
    expect(plan.errors.scrip).toBe('Enter Scrip name');
  });

  it('is registered once, on the share that was picked, blanks of its key included', async () => {
    const plan = await openForm();
    // On this exchange the key joins symbol and exchange with " : ", so the symbol that is sent
    // ends in a blank. That is the blank the test is about.
    plan.OnExchangeChange('8');
    await pick(plan, 'oriente');
    await plan.OnFrequencyChange('4');
    Object.assign(plan, { SelQuantity: '10', NoOfInstallments: '12' });
    expect(plan.LTP).toMatch(/^9\d\.\d\d$/);
    plan.Next();
    plan.SubmitOrder();
    expect(plan.section).toBe('review');
    // Two confirmations in the same moment, like a double tap, must lead to one registration.
    await Promise.all([plan.Confirm(), plan.Confirm()]);
    expect([sent('SaveEQSIPOrderDetails'), plan.section]).toEqual([1, 'done']);

    // Reading the book afresh shows what the broker has kept, not what the form believes.
    const book = new fn_SysOrderBookViewModel();
    await book.doRefresh();
    const row = book.rowsOnShow[0]!;
    expect(row).toMatchObject({
      sSymbol: 'ORIENTE',
      sExchangeName: 'BSE',
      sFrequencyDetails: 'First Monday',
    });
    book.release();
    const onSpecificDays = '1';
    // The reopened plan has to work out its monthly option from what was registered: a weekday
    // without a date means specific days.
    expect((await openForm(row.sSIPId)).SelectedFrequencySpecific).toBe(onSpecificDays);
  });

  it('loses its share with a change of the exchange, and a price that comes late', async () => {
    const plan = await openForm();
    await pick(plan, 'astera');
    broker.faults.plan('GetLTPDetails', 'late', { milliseconds: 50, times: 1 });
    // Not awaited on purpose: the exchange changes while the price is still under way.
    const late = plan.takeScrip(plan.scrip!);
    plan.OnExchangeChange('8');
    await late;
    // Outlasts the delay of 50 milliseconds, so a late price that was still accepted would show by
    // now.
    await settled(80);
    expect([plan.scrip, plan.LTP]).toEqual([undefined, '']);
  });

  it('without an answer may have arrived, and the client hears so and keeps it', async () => {
    const plan = await openForm();
    await pick(plan, 'astera');
    // Setting the section directly skips Next and SubmitOrder, which other tests cover.
    Object.assign(plan, { SelQuantity: '1', NoOfInstallments: '10', section: 'review' });
    const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
    // The broker carries this request out but its answer is lost, as the book further down shows.
    broker.faults.plan('SaveEQSIPOrderDetails', 'unheard', { times: 1 });
    await plan.Confirm();
    expect(alert.mock.lastCall?.[1]).toContain('may have arrived');
    expect(plan.section).toBe('review');
    // It stands among those that were requested today, whatever its first day.
    const book = new fn_SysOrderBookViewModel(takeBookOnEntry());
    await book.doRefresh();
    expect(book.rowsOnShow[0]!.sSymbol).toBe('ASTERA');
    book.release();
  });

  it('is registered where the broker says so in words alone, and may be where a gateway answers for him', async () => {
    broker.isUntidy = true;
    // The broker outlives the test and beforeEach leaves this switch alone, so it is put back here
    // even after a failure.
    onTestFinished(() => void (broker.isUntidy = false));
    vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
    const outcomes: string[] = [];
    // The first round gets a foreign reply in place of the broker's, the second the broker's own
    // loose wording.
    for (const isReplaced of [true, false]) {
      const plan = await openForm();
      await pick(plan, 'lotus');
      Object.assign(plan, { SelQuantity: '1', NoOfInstallments: '10', section: 'review' });
      if (isReplaced) broker.faults.plan('SaveEQSIPOrderDetails', 'replaced', { times: 1 });
      await plan.Confirm();
      outcomes.push(plan.section);
      // Both rounds pick the same share and planLock goes by the symbol, so the second has to wait
      // until the first has let go.
      await eventually(() => expect(isLocked(plan.lock)).toBe(false));
    }
    expect(outcomes).toEqual(['review', 'done']);
    // The whole list is compared, which also proves that the successful round raised no alert.
    expect(vi.mocked(Global.Popup.showAlert).mock.calls.map(([, text]) => text)).toEqual([
      expect.stringMatching(/could not be read, so your plan in LOTUSPHARM may have arrived/),
    ]);
  });

  it('is not sent on another day than the one on which it was read, but goes back to its form', async () => {
    const plan = await openForm();
    await pick(plan, 'astera');
    Object.assign(plan, { SelQuantity: '1', NoOfInstallments: '10' });
    plan.Next();
    plan.SubmitOrder();
    const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
    const now = Date.now();
    onTestFinished(() => void vi.setSystemTime(now));
    // One full day passes between reading the review and confirming it. The start date stays at 1
    // January while today becomes 2 January, hence the error at the end.
    vi.setSystemTime(now + 24 * 60 * 60 * 1000);
    await plan.Confirm();
    expect([sent('SaveEQSIPOrderDetails'), plan.section]).toEqual([0, 'schedule']);
    expect(alert.mock.lastCall?.[1]).toMatch(/^A new day has begun/);
    expect(plan.errors.StartDate).toBe('Start Date should not be less than current date.');
  });

  it('says on which days of the month it buys', async () => {
    const plan = await openForm();
    await plan.OnFrequencyChange('4');
    // Options "1" and "2" choose from lists and are named by the entries chosen; "3" needs no
    // list, so daysInWords falls back on the name of the option itself.
    const names = ['1', '2', '3'].map((option) => {
      plan.SelectedFrequencySpecific = option;
      return plan.scheduleName;
    });
    expect(names).toEqual(['First Monday', '1', 'All dates']);
  });

  it('without a start date goes only after a yes', async () => {
    const plan = await openForm();
    await pick(plan, 'astera');
    Object.assign(plan, { SelQuantity: '1', NoOfInstallments: '10', StartDate: '' });
    // The client answers no, so nothing may reach the broker.
    vi.spyOn(Global.Popup, 'ask').mockResolvedValue(false);
    await plan.Confirm();
    expect(sent('SaveEQSIPOrderDetails')).toBe(0);
  });
});

it('offers the usual days of monthly plans in the order of the settings, with the codes of all weekdays', () => {
  // Table 18 is the highest that readSettings looks at, hence 19. Each begins with a heading,
  // which readTables drops.
  const tables = Array.from({ length: 19 }, () => 'header');
  // Both kinds are needed, or readSettings throws before it comes to the days.
  tables[0] += '*$*1|SIP|SIP|1*$*2|SWP|SWP|1';
  tables[2] += '*$*1|Monday*$*2|Tuesday*$*3|Friday';
  // These rows have no codes. Friday and Monday get 3 and 1 from table 2 and keep this order;
  // Sunday is missing there and drops out.
  tables[14] += '*$*|Friday*$*|Monday*$*|Sunday';
  const { usualDays } = readSettings({ ResponseString: tables.join('*#*') });
  expect(usualDays.monthly).toEqual([
    { Name: 'Friday', Value: '3' },
    { Name: 'Monday', Value: '1' },
  ]);
});

it('a disclaimer that comes after its screen was left opens over no other', async () => {
  const screen = new SysOrderEntryCtrl();
  const open = vi.fn();
  ViewGlobal.ModalDialog = { fromTemplateUrl: open };
  broker.faults.plan('GetEqSIPDisclaimer', 'late', { milliseconds: 50, times: 1 });
  screen.OpenDisclaimer();
  // Leaves while the answer is still 50 milliseconds away.
  screen.leaving();
  // Makes sure that the disclaimer was really asked for; otherwise the last check would pass
  // without proving anything.
  await eventually(() => expect(sent('GetEqSIPDisclaimer')).toBe(1));
  await settled(150);
  expect(open).not.toHaveBeenCalled();
});

it('holds plans to the limits of a broker who groups digits, and reads its own figures back', async () => {
  broker.isUntidy = true;
  onTestFinished(() => void (broker.isUntidy = false));
  const plan = await openForm();
  const errorOf = (SelQuantity: string) => {
    Object.assign(plan, { SelInvestedBy: '2', SelQuantity });
    plan.ValidateFields('all');
    return plan.errors.SelQuantity;
  };
  // The limit arrives as "1,000" and must be compared as a thousand: 999 falls short and 1000 is
  // enough. The message shows it as the broker wrote it.
  expect([errorOf('999'), errorOf('1000')]).toEqual(['Value should not be less than 1,000', undefined]);

  const standing = plansOf(broker.clients[0]!, new Date()).find(({ id }) => id === '40133')!;
  const { amount, cap } = standing;
  // The plan belongs to the shared broker and is opened by later tests too, so its figures are put
  // back.
  onTestFinished(() => void Object.assign(standing, { amount, cap }));
  Object.assign(standing, { amount: 1250, cap: 2500 });
  // The form must hold plain digits, since isInteger would refuse a grouped figure that the client
  // had not even touched.
  expect(await openForm('40133')).toMatchObject({ SelQuantity: '1250', SelCapPrice: '2500' });
});

it('a plan that a broker describes loosely keeps its price and its start, and asks for its days again', async () => {
  broker.isUntidy = true;
  onTestFinished(() => void (broker.isUntidy = false));
  broker.faults.plan('GetLTPDetails', 'refused', { times: 1 });
  const plan = await openForm('40118');
  // This plan names both a date and a weekday, for which monthlyOptionOf returns an empty option;
  // the weekday itself is kept.
  expect([plan.SelectedFrequencySpecific, plan.SelectedFrequencyEvery]).toEqual(['', '1']);
  expect(plan.LTP).toMatch(/^\d+\.\d\d$/);
  expect(plan.StartDate).toMatch(/^\d{4}-\d\d-01$/);
  expect([plan.ValidateFields('all'), plan.errors.SelectedFrequencySpecific]).toEqual([
    false,
    'Choose again on which days of the month',
  ]);
  plan.SelectedFrequencySpecific = '1';
  // The message goes as soon as an option is chosen, without another call of ValidateFields.
  expect(plan.errors.SelectedFrequencySpecific).toBeUndefined();

  Object.assign(plan, { StartDate: '', unreadStart: 'soon' });
  expect([plan.ValidateFields('all'), plan.errors.StartDate]).toEqual([
    false,
    '“soon” is no date: choose the day again',
  ]);
});

it('a plan that is being changed is there again after a look at another screen', () => {
  ViewGlobal.State = { go: vi.fn(), reenter: vi.fn(), current: { name: planModification } };
  openScreen(planModification, '40133');
  const screen = new SysOrderEntryCtrl();
  // The first round brings the id along, the second brings nothing, as on a return from elsewhere;
  // the screen must still know its plan.
  for (const handedOver of ['40133', null]) {
    ViewGlobal.SharedObject = handedOver;
    screen.entering();
    expect(screen.EQSipOrderModel.planId).toBe('40133');
    screen.leaving();
  }
});

it('a plan that is changed keeps its days', async () => {
  const plan = await openForm('40133');
  // A date above 0 without a weekday is read as option "2", so the 15th survives reopening.
  expect([plan.SelectedFrequencySpecific, plan.SelectedFrequencyDate, plan.kindName]).toEqual([
    '2',
    '15',
    'SWP',
  ]);
  expect(plan.scrip).toMatchObject({ name: 'CALDERA:EQ', company: 'Caldera Steel Ltd' });
});

it('the book shows the month of the broker, who may have another date than the device', () => {
  // The broker is at 1 February 2028 while the device stands at January 2027. The year is a leap
  // year, so the range must end on the 29th.
  Object.assign(Global.User, { HarnMgrDate: new Date(2028, 1, 1, 9, 15), loggedInAt: Date.now() });
  const filter = usualFilter({ assets: [], statuses: [], types: [] }, '1');
  expect(filter).toMatchObject({ from: '2028-02-01', to: '2028-02-29' });
});

it('the book goes on to the next month with its client, unless he has chosen the days', async () => {
  const shownAfter = async (choose: (book: fn_SysOrderBookViewModel) => void) => {
    Object.assign(Global.User, { HarnMgrDate: new Date(2028, 0, 31, 22), loggedInAt: Date.now() });
    const book = new fn_SysOrderBookViewModel();
    await book.doRefresh();
    choose(book);
    // Moves the broker's clock over the end of the month, from the evening of 31 January to the
    // next morning; the book hears of it through "NewDay".
    Object.assign(Global.User, { HarnMgrDate: new Date(2028, 1, 1, 9), loggedInAt: Date.now() });
    Global.pubsub.publish('NewDay');
    await settled();
    book.release();
    return book.filter?.from;
  };
  expect(await shownAfter(() => {})).toBe('2028-02-01');
  // DisplayOrderBook counts as choosing the days, so the filter stays on January.
  expect(await shownAfter((book) => book.DisplayOrderBook())).toBe('2028-01-01');
});

it('a refused stop leaves the book as it is, and says why', async () => {
  const book = new fn_SysOrderBookViewModel();
  await book.doRefresh();
  const plan = book.rowsOnShow.find(({ sSIPId }) => sSIPId === '40118')!;
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  // Pretends that the row is out of date: the plan is running, but the request claims it was
  // stopped, and the broker refuses.
  await book.ChangeStatus({ ...plan, sStatusName: 'Stopped' });
  expect(alert).toHaveBeenCalledWith('Equity Sip', 'The plan has changed in the meantime.');
  expect(book.state).toBe('filled');
  // The same plan with its true status goes through, so the refusal has left nothing locked.
  await book.ChangeStatus(plan);
  expect(book.rowsOnShow.find(({ sSIPId }) => sSIPId === '40118')?.sStopText).toBe('Start');
  await book.GetDOB(plan);
  const numbers = book.planDetails!.instalments.map(({ nIntallmentNo }) => Number(nIntallmentNo));
  // Instalments must come with the highest number first. A copy is sorted because sort changes the
  // array it is called on.
  expect(numbers).toEqual([...numbers].sort((one, other) => other - one));
  book.release();
});

it('stops a plan once, however often that is asked before the list shows it, and reads that once', async () => {
  const book = new fn_SysOrderBookViewModel();
  await book.doRefresh();
  const plan = book.rowsOnShow.find(({ sStopText }) => sStopText === 'Stop')!;
  // Forgets the first reading of the book, so that the counts at the end cover the stop alone.
  broker.calls.length = 0;
  // Holds back the book's answer until answer is called, which keeps open the time between the
  // stop and the list that shows it.
  const answer = broker.faults.hold('GetSystematicOrderBook');
  const stopped = book.ChangeStatus(plan);
  await eventually(() => expect(book.isWCFReqInProgress).toBe(true));
  expect(book.isStatusLocked(plan)).toBe(true);
  // Asked again with the old row, which still says "Stop"; the lock must swallow it.
  await book.ChangeStatus(plan);
  answer();
  await stopped;
  await settled();
  const [shown] = book.rowsOnShow.filter(({ sSIPId }) => sSIPId === plan.sSIPId);
  expect([shown!.sStopText, book.isStatusLocked(shown!)]).toEqual(['Start', false]);
  // One stop and one reading of the book, although two stops were asked for.
  expect([sent('ModifyOrderStatus'), sent('GetSystematicOrderBook')]).toEqual([1, 1]);
  book.release();
});

it('tells of a stop in words when the book was left meanwhile', async () => {
  const book = new fn_SysOrderBookViewModel();
  await book.doRefresh();
  const plan = book.rowsOnShow.find(({ sStopText }) => sStopText === 'Stop')!;
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  const stopped = book.ChangeStatus(plan);
  // Released before the answer is awaited. No row is left to show the outcome, so the popup has to
  // name the share and the result.
  book.release();
  await stopped;
  expect(alert).toHaveBeenCalledWith('Equity Sip', `Your stop of the plan in ${plan.sSymbol}: Done.`);
});
