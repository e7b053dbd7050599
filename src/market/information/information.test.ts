/*
 * Runs the market's information lists against a practice broker that is started once for all
 * tests, with faults planned for single vendor pages. The tests drive the models as a screen
 * would, wait for their states, and count the vendor calls that the broker has recorded. Before
 * each test the faults, the recorded calls and the shared lists in Global are reset, so the counts
 * begin at zero. The live news are the exception: they replace fetch itself, partly under fake
 * timers.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { inDaysFrom, readDay, today } from '@/core/days';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, startWithBroker } from '@/testing/fakeServices';
import { type Broker, startBroker } from '../../../practice/broker';
import { BulkBlockDealsCtrl } from './BulkBlockDealsCtrl';
import { eventTabs } from './events/eventTabs';
import { fn_BoardMeetingsViewModel } from './events/fn_BoardMeetingsViewModel';
import { fn_CACalenderViewModel } from './events/fn_CACalenderViewModel';
import { fn_DelistedSharesViewModel } from './events/fn_DelistedSharesViewModel';
import { fn_ForthcomingResultsViewModel } from './events/fn_ForthcomingResultsViewModel';
import { fn_SectorNewsViewModel } from './events/fn_SectorNewsViewModel';
import { MFWatchCtrl } from './funds/MFWatchCtrl';
import { LiveNews } from './LiveNews';

let broker: Broker;

beforeAll(async () => {
  broker = await startBroker({ updatesPerSecond: 0 });
});
afterAll(() => broker.stop());
beforeEach(() => {
  startWithBroker(broker);
  broker.faults.clear();
  broker.isUntidy = false;
  broker.calls.length = 0;
  const { KOVA_CMOTS_API_URL, KOVA_CMOTS_API_KEY } = broker.configuration;
  Object.assign(Global.dConfigMaster, broker.configuration);
  Global.CMOTApiBaseURL = KOVA_CMOTS_API_URL;
  Global.CMOTApiURLSuffix = `?responsetype=json&apikey=${KOVA_CMOTS_API_KEY}`;
  // Global outlives a single test, so lists left in it from one test would still be there in the
  // next.
  Object.assign(Global, { CMOTAllowed: '1', CMOTSectorList: undefined });
  Global.CMOTMFHouseList = Global.CMOTMFCategoryList = undefined;
});

const asked = (page: string) => broker.calls.filter((call) => call === `vendor/${page}`).length;

describe('a list of the vendor', () => {
  it.each([
    ['a page that isn’t full', new fn_BoardMeetingsViewModel(), 'Board-Meetings', 2],
    ['an empty page', new fn_ForthcomingResultsViewModel(), 'Forthcoming-results', 4],
  ])('ends with %s', async (_name, list, page, requests) => {
    // With 15 rows to a page the 22 meetings come as 15 and 7, and the page of 7 ends the list
    // after two requests. The results take a fourth, empty page to end.
    if (list instanceof fn_BoardMeetingsViewModel) Global.dConfigMaster.CMOT_REPORTS_PAGESIZE = '15';
    await list.enter();
    while (!list.noMoreItemsAvailable) await list.LoadMore();
    // One call beyond the end: the count of requests below shows that it sends nothing.
    await list.LoadMore();
    expect([list.rows.length, asked(page)]).toEqual([22, requests]);
    // As many identities as rows means that no row was taken twice from neighbouring pages.
    expect(new Set(list.rows.map((row) => list.identityOf(row))).size).toBe(22);
  });

  it('finds out by itself that a short page was the last one', async () => {
    const list = new fn_DelistedSharesViewModel();
    await list.enter();
    // LoadMore is never called here, so the list has asked for the second page on its own.
    expect([list.rows.length, list.pagesRead, list.pagesInAll]).toEqual([5, 2, 2]);
  });

  it('shows no row of the exchange that was chosen before', async () => {
    const list = new fn_BoardMeetingsViewModel();
    // The first answer is held back for 200 milliseconds, so the other exchange is chosen while it
    // is still on its way.
    broker.faults.plan('vendor', 'late', { times: 1, milliseconds: 200 });
    const first = list.enter();
    list.choose('bse');
    await Promise.all([first, eventually(() => expect(list.state).toBe('filled'))]);
    expect([list.exchange, list.rows.length]).toEqual(['bse', 10]);
    // Entering again goes back to the first exchange, whatever was chosen before.
    await list.enter();
    expect(list.exchange).toBe('nse');
  });

  it('says that it failed, and loads when it is asked again', async () => {
    const list = new fn_SectorNewsViewModel();
    broker.faults.plan('vendor/Sector-List', 'refused', { times: 1 });
    await list.enter();
    // No news were asked for, because without sectors ask returns before it reaches that question.
    expect([list.state, asked('Sector-Wise-News')]).toEqual(['failed', 0]);
    await list.retry();
    expect(list.state).toBe('filled');
  });
});

it('asks for the story of the headline that is open', async () => {
  const list = new fn_SectorNewsViewModel();
  await list.enter();
  const [first, second] = list.rows;
  // The first story is delayed and the second is not, so they arrive in the opposite order of the
  // clicks.
  broker.faults.plan('vendor/Sector-Wise-News-details', 'late', { times: 1, milliseconds: 300 });
  list.ViewNewsDetails(first!);
  list.ViewNewsDetails(second!);
  await eventually(() => expect(list.SectorNewsDetails.state).toBe('filled'));
  // Waiting 400 milliseconds outlasts the delay of 300. Without this the test would end before the
  // late story had a chance to replace the right one.
  await new Promise((resolve) => setTimeout(resolve, 400));
  expect(list.SectorNewsDetails).toMatchObject({ record: { sno: second!.sno } });
});

it('brings the kinds of corporate actions together by date, and asks no more for a kind that has ended', async () => {
  const list = new fn_CACalenderViewModel();
  await list.enter();
  // The list has been entered with the period of today; this restarts it for the month.
  list.choose('month');
  await eventually(() => expect(list.state).toBe('filled'));
  expect(new Set(list.rows.map(({ Type }) => Type))).toEqual(
    new Set(['Dividend', 'Bonus', 'Split', 'Rights']),
  );
  // The order is checked on shown and not on rows, as arrange sorts what is displayed.
  const times = list.shown.map(({ RecordDate }) => Date.parse(RecordDate!));
  expect(times).toEqual(times.toSorted((one, other) => one - other));
  const before = asked('Corporate-Action-Calander');
  while (!list.noMoreItemsAvailable) await list.LoadMore();
  // A round for all four kinds takes four requests. Five leave room for one such round and a
  // single further question, but not for a second full round.
  expect(asked('Corporate-Action-Calander') - before).toBeLessThanOrEqual(5);
});

it('shows the kinds of corporate actions that came, and asks for the same page of the one that didn’t', async () => {
  const list = new fn_CACalenderViewModel();
  list.period = 'month';
  // An untidy broker fails the question for Bonus while the other kinds are answered. Rows of
  // those are enough for the list to count as filled.
  broker.isUntidy = true;
  await list.doRefresh();
  expect([list.state, list.missing, list.rows.some(({ Type }) => Type === 'Dividend')]).toEqual([
    'filled',
    ['Bonus'],
    true,
  ]);
  // The loop ends although Bonus never comes: once the other kinds have no rows left, ask has only
  // a failure to return and the list is marked as failed.
  while (!list.noMoreItemsAvailable) await list.LoadMore();
  expect([list.hasFailed, list.missing, list.rows.some(({ Type }) => Type === 'Bonus')]).toEqual([
    true,
    ['Bonus'],
    false,
  ]);
  broker.isUntidy = false;
  const before = asked('Corporate-Action-Calander');
  await list.retry();
  while (!list.noMoreItemsAvailable) await list.LoadMore();
  expect([list.missing, list.rows.filter(({ Type }) => Type === 'Bonus').length]).toEqual([[], 4]);
  // One request brings the four rows of Bonus, and the next an empty page that takes the kind off
  // the list. The kinds that had ended are not asked for again.
  expect(asked('Corporate-Action-Calander') - before).toBe(2);
  // The rows of Bonus were loaded last but must stand among the others by date, not at the end.
  const days = list.shown.map(({ RecordDate }) => readDay(RecordDate));
  expect(days).toEqual(days.toSorted());
});

it('asks for deals only when their days are sent, and never for days in the wrong order', async () => {
  const wednesday = new Date(2027, 0, 13, 12);
  // Only Date is faked. Real timers go on running, so that requests and the polling of eventually
  // still work.
  vi.useFakeTimers({ now: wednesday, toFake: ['Date'] });
  // Registered at once, so the real clock comes back even if an expectation below fails.
  onTestFinished(() => void vi.useRealTimers());
  const screen = new BulkBlockDealsCtrl();
  screen.entering();
  await eventually(() => expect(screen.deals.state).toBe('filled'));
  const rows = screen.deals.rows.length;
  // Yesterday as the last day lies before the first day, so GetDetails sends nothing: the count
  // stays at one and the old rows remain.
  screen.deals.to = inDaysFrom(today(), -1);
  await screen.deals.GetDetails();
  expect([asked('Bulk-Deals'), screen.deals.rows.length]).toEqual([1, rows]);
  // The first day and the exchange are changed without being sent, so a refresh repeats the
  // earlier question and finds as many rows.
  screen.deals.from = inDaysFrom(today(), -7);
  screen.deals.exchange = 'bse';
  await screen.deals.doRefresh();
  expect(screen.deals.rows.length).toBe(rows);
  screen.onSlideMove('getBlockDeals');
  await eventually(() => expect(screen.deals.state).toBe('filled'));
  expect(asked('Block-Deals')).toBe(1);
  // Nine days ago lies before the first day of seven days ago. Changing the tab must still empty
  // the rows at once and then fill them.
  screen.deals.to = inDaysFrom(today(), -9);
  screen.onSlideMove('getBulkDeals');
  expect(screen.deals.rowsOnShow).toEqual([]);
  await eventually(() => expect(screen.deals.state).toBe('filled'));
});

describe('mutual funds', () => {
  it('show the first scheme of a house, and nothing of the house before', async () => {
    const { figures } = new MFWatchCtrl();
    await figures.doRefresh();
    expect([figures.house, figures.scheme, figures.rows.length]).toEqual(['41', '2201', 1]);
    figures.MFHouseChange('42');
    // Checked before anything is awaited: the rows and schemes of the old house go at once, not
    // when the new ones arrive.
    expect([figures.rows, figures.MFScheme]).toEqual([[], []]);
    await eventually(() => expect(figures.state).toBe('filled'));
    expect(figures.scheme).toBe(figures.MFScheme[0]!.MF_SchemeCode);
    figures.GetMFDetails({ tab: 'values' });
    await eventually(() => expect(figures.rows[0]?.NavRS).toBeTruthy());
  });

  it('do without categories', async () => {
    // Without a number of times the fault holds for each request of this test. The figures still
    // load, with an empty category.
    broker.faults.plan('vendor/Category', 'refused');
    const { figures } = new MFWatchCtrl();
    await figures.doRefresh();
    expect([figures.state, figures.category]).toEqual(['filled', '']);
  });
});

describe('the tabs of news and events', () => {
  // Each record tests one rule: a tab for guests only, a name that matches no tab, a tab for
  // everybody but guests, and a known name under another menu.
  const records = [
    { nReportName: 'Forth Coming Results', sGuestUser: '1', sFreeUser: '0', nParentMenuId: '1201' },
    { nReportName: 'AGM/ EGM', sGuestUser: '1', sFreeUser: '1', nParentMenuId: '1201' },
    { nReportName: 'Book Closure', sGuestUser: '0', sFreeUser: '1', nParentMenuId: '1201' },
    { nReportName: 'Announcements', sGuestUser: '1', sFreeUser: '1', nParentMenuId: '1202' },
  ];

  // A number is the expected count of tabs, a list their ids. Clients get all nine without regard
  // to the records, or none where CMOTAllowed is '0'.
  it.each([
    ['a client', '1', 'token', false, 9],
    ['a client without the vendor', '0', 'token', false, 0],
    ['a guest', '1', '', true, ['results']],
    ['anybody', '1', '', false, ['closures']],
  ])('are those of %s', (_who, CMOTAllowed, QCToken, IsGuestLoggedIn, expected) => {
    Object.assign(Global, { CMOTAllowed, TabMenuList: records });
    Global.User.QCToken = QCToken;
    ViewGlobal.RootScope.IsGuestLoggedIn = IsGuestLoggedIn;
    const tabs = eventTabs().map(({ id }) => id);
    expect(typeof expected === 'number' ? tabs.length : tabs).toEqual(expected);
  });
});

describe('live news', () => {
  const item = (guid: string | number, date: string) => ({
    guid,
    date,
    title: `News ${guid}`,
    description: '',
  });

  it('keeps what has come, each once and the newest first', async () => {
    const news = new LiveNews();
    // The number 7 and the string '7' count as two items. The second feed repeats the number 7,
    // which must not be added again.
    const feeds = [
      [item(7, '2026-12-31T10:00Z'), item('7', '2027-01-01T10:00Z')],
      [item('8', '2027-01-02T10:00Z'), item(7, '2026-12-31T10:00Z')],
    ];
    vi.stubGlobal('fetch', async () => Response.json({ items: feeds.shift() }));
    await news.doRefresh();
    await news.doRefresh();
    expect(news.rows.map(({ Guid }) => Guid)).toEqual(['8', '7', 7]);
    // The feeds are used up, so this answer has no items. It counts as a failure, and the three
    // rows stay.
    await news.doRefresh();
    expect([news.rows.length, news.hasFailed]).toEqual([3, true]);
  });

  it('goes on saying that there is none while it asks again', async () => {
    vi.useFakeTimers();
    // The second request never settles, which holds the list in the middle of asking again.
    const answers = [Promise.resolve(Response.json({ items: [] })), new Promise(() => {})];
    vi.stubGlobal('fetch', () => answers.shift());
    Global.dConfigMaster.KOVA_LIVESQUAWKNEWS_STREAM_INTERVAL = '10';
    const news = new LiveNews();
    news.follow();
    expect(news.state).toBe('loading');
    // Eleven seconds pass the interval of ten once. Both answers are then taken, and the state is
    // still 'empty' rather than 'loading'.
    await vi.advanceTimersByTimeAsync(11_000);
    expect([answers.length, news.isWCFReqInProgress, news.state]).toEqual([0, true, 'empty']);
    news.release();
  });

  it('asks nobody where it is switched off, and no more once its screen is left', async () => {
    vi.useFakeTimers();
    const fetched = vi.fn(async () => Response.json({ items: [] }));
    vi.stubGlobal('fetch', fetched);
    const news = new LiveNews();
    Global.dConfigMaster.KOVA_LIVESQUAWKNEWS_STREAM_ONOFF = 'OFF';
    news.follow();
    await vi.advanceTimersByTimeAsync(60_000);
    expect([news.state, fetched.mock.calls.length]).toEqual(['empty', 0]);
    Object.assign(Global.dConfigMaster, {
      KOVA_LIVESQUAWKNEWS_STREAM_ONOFF: 'ON',
      KOVA_LIVESQUAWKNEWS_STREAM_INTERVAL: '10',
    });
    news.follow();
    // Requests go out at 0, 10 and 20 seconds, which makes three. The minute after release would
    // add more if the timer were still running.
    await vi.advanceTimersByTimeAsync(20_500);
    news.release();
    await vi.advanceTimersByTimeAsync(60_000);
    expect(fetched).toHaveBeenCalledTimes(3);
    vi.useRealTimers();
  });
});
