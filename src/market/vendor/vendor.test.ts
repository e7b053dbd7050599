/*
 * Checks `vendor` in two ways: against a stubbed `fetch` that notes each address, and against a
 * practice broker reached by the real `fetch`. The stubbed groups cover how addresses are built,
 * what is logged, and how replies, failures and kept lists come back; the last group asks many of
 * the queries and expects rows. The settings and the kept lists live in `Global`, which outlasts a
 * single test, so the hooks set them anew before each one.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { writeDay } from '@/core/days';
import { startWithFakeServices } from '@/testing/fakeServices';
import { type Broker, startBroker } from '../../../practice/broker';
import { vendor } from './vendor';

const suffix = '?responsetype=json&apikey=secret';
/**
 * `answerWith` starts a new list, so this holds the requests made since its latest call.
 */
let asked: string[] = [];

/** The vendor answers everything with these data. */
function answerWith(data: unknown, status = 200) {
  asked = [];
  // The stub stays until another takes its place. It makes a new `Response` for each request
  // because a body can be read just once.
  vi.stubGlobal('fetch', async (address: string) => {
    asked.push(address);
    // Undefined data vanishes when written as JSON, which is how the "no data" case below gets a
    // reply without that field.
    return Response.json({ response: { data } }, { status });
  });
}

// Runs for the practice group too, before that group's own hook, which then puts in the broker's
// address.
beforeEach(() => {
  startWithFakeServices();
  Object.assign(Global, { CMOTApiBaseURL: 'https://vendor.test/', CMOTApiURLSuffix: suffix });
  // A sector list left by an earlier test would be returned without any request.
  Object.assign(Global, { CMOTLogWritting: false, CMOTSectorList: undefined });
});

describe('the address of a query', () => {
  // Can be made before the hooks have run, since `Global` is read when a question is asked, not
  // here.
  const all = vendor();
  // Each question is wrapped in a function so that it is asked inside its test, after `fetch` is
  // stubbed. The expected paths show the rules: an empty text or a count of 0 is taken as not
  // given, so `getEGM` ends in 10, and its page 4 isn't sent. Reserved characters are escaped, but
  // "oi%20desc", which is escaped already, isn't escaped again.
  const cases: [() => Promise<unknown>, string][] = [
    [() => all.getDividend(), 'Dividend/-/-/-/10'],
    [
      () => all.getBookCloser('', '07-Jan-2020', '08-Jan-2020', 3),
      'Book-Closer/-/07-Jan-2020/08-Jan-2020/3/-',
    ],
    [() => all.getEGM('12', '', '', 4, 0), 'EGM/12/-/-/10'],
    [() => all.getChangeOfName(), 'Change-of-Name/'],
    [() => all.getPutCallRatio('A/B?#', '28JAN2027'), 'Pull-Call-Ratio/A%2FB%3F%23/28JAN2027/'],
    [() => all.getOIvsVolume('futidx', 'NIFTY', 'oi%20desc'), 'OI-Volume/futidx/oi%20desc/NIFTY/-/10'],
    [() => all.getCompanyResults('Half-Yearly', '7', '6', 'C'), 'Half-Yearly-Results/7/6/C'],
    [() => all.getMFSchemePerformance(), 'Scheme-Performance/-/-/-/Oneweek/desc/10'],
    [() => all.getMFSchemeNAVDetails('55'), 'Scheme-NAV-Details/-/-/55/10'],
    [() => all.getOpenIPO(1), 'Open-IPOs/1/5'],
    [() => all.getAnnouncements('bse', 2), 'Announcement/bse/2/10'],
  ];

  it.each(cases)('%# is that of the vendor', async (ask, path) => {
    answerWith({});
    await ask();
    expect(asked).toEqual([`https://vendor.test/${path}${suffix}`]);
  });

  it('reaches the broker’s log without the key', async () => {
    // The shared hook turns this off again for the next test.
    Global.CMOTLogWritting = true;
    const log = vi.spyOn(Global.LogManager, 'WriteCMOTLog').mockReturnValue();
    answerWith({});
    await vendor().getIndexInfo('NSE');
    // The line names the query by its property in `queries` and ends before the suffix, which
    // carries the key.
    const line = 'CMOT REQUEST : Function : getIndexInfo URL : https://vendor.test/indices-info/nse';
    expect(log.mock.calls).toEqual([[line]]);
  });
});

describe('a reply', () => {
  // Has a number and a null on purpose: 5 must come back as the text "5", and the null must leave
  // no value, as `toEqual` treats an undefined field like a missing one.
  const deal = { ScripName: 'ASTERA', QuantityShares: 5, ClientName: null };

  it.each([
    ['a record that stands alone', { stocklist: { recordcount: '1', stock: deal } }],
    ['a list of records', { stocklist: { recordcount: '1', stock: [deal] } }],
  ])('gives %s as rows of texts', async (_name, data) => {
    answerWith(data);
    const answer = await vendor().getBulkDeals('nse', '', '');
    expect(answer).toEqual({ reply: [{ ScripName: 'ASTERA', QuantityShares: '5' }] });
  });

  // An empty text in place of the list means that there are no rows, whereas a missing list is a
  // failure. `VendorList` shows the first as empty and the second as failed.
  it.each([
    ['an empty list', { stocklist: '' }, { reply: [] }],
    ['no list', {}, { failure: 'unreadable' }],
    ['no data', undefined, { failure: 'unreadable' }],
  ])('with %s is told from one without rows', async (_name, data, expected) => {
    answerWith(data);
    expect(await vendor().getBulkDeals('nse', '', '')).toEqual(expected);
  });

  it('is not awaited where no vendor is set up', async () => {
    answerWith({});
    // Set after `answerWith`, so a request would have been noted in `asked` had one gone out.
    Global.CMOTApiBaseURL = undefined;
    expect(await vendor().getMFHouse()).toEqual({ failure: 'not sent' });
    expect(asked).toEqual([]);
  });

  it('of a list that never changes is asked for until there is one', async () => {
    answerWith({ SectorList: { Sector: [] } });
    await vendor().getSectorList();
    // The empty list has been kept by now, but `ask` goes by its length and so asks again.
    expect((await vendor().getSectorList())?.reply).toEqual([]);
    answerWith({}, 500);
    // The failure shows that the empty list wasn't served from `Global`. A failed reply returns
    // before anything is kept.
    expect(await vendor().getSectorList()).toEqual({ failure: 'unanswered' });
    answerWith({ SectorList: { Sector: [{ sect_code: '7' }] } });
    await vendor().getSectorList();
    expect((await vendor().getSectorList())?.reply).toEqual([{ sect_code: '7' }]);
    // The count starts at the last `answerWith`: the first of the two questions fetched the list,
    // and the second got it from `Global`.
    expect(asked).toHaveLength(1);
  });
});

describe('the practice vendor', () => {
  let broker: Broker;
  // Taken while the tests are being collected, before any of them has put a stub in its place.
  const realFetch = globalThis.fetch;

  beforeAll(async () => {
    // The clock stands at noon on 21 January 2027, as months count from 0, so the broker's data
    // don't depend on the day of the run.
    broker = await startBroker({ updatesPerSecond: 0, now: () => new Date(2027, 0, 21, 12) });
  });
  // Returning the result lets the runner wait for it if it is a promise.
  afterAll(() => broker.stop());
  beforeEach(() => {
    vi.stubGlobal('fetch', realFetch);
    const { KOVA_CMOTS_API_URL, KOVA_CMOTS_API_KEY } = broker.configuration;
    Global.CMOTApiBaseURL = KOVA_CMOTS_API_URL;
    Global.CMOTApiURLSuffix = `?responsetype=json&apikey=${KOVA_CMOTS_API_KEY}`;
    // The shared hook clears just the sector list. A kept list of houses would also answer the
    // last test below, which expects a failure.
    Global.CMOTMFHouseList = Global.CMOTMFCategoryList = undefined;
  });

  // The same day as the broker's clock; the two have to change together.
  const day = writeDay('2027-01-21', 'dd-mmm-yyyy');
  const all = vendor();
  // The queries all return the same type, so that of `getForex` stands for each of them.
  const questions: [string, () => ReturnType<typeof all.getForex>][] = [
    ['getIndexInfo', () => all.getIndexInfo('NSE')],
    ['getIndexConstituents', () => all.getIndexConstituents('NSE', 'NIFTY')],
    ['getAnnouncements', () => all.getAnnouncements('nse', 1)],
    ['getBoardMeetings', () => all.getBoardMeetings('nse', 1)],
    ['getForthComingResults', () => all.getForthComingResults(1)],
    ['getChangeOfName', () => all.getChangeOfName()],
    ['getDelistedShares', () => all.getDelistedShares(1)],
    ['getCACalendar', () => all.getCACalendar('month', 'Rights', 1)],
    ['getBulkDeals', () => all.getBulkDeals('bse', day, day)],
    ['getBlockDeals', () => all.getBlockDeals('nse', day, day)],
    ['getCompanyAddress', () => all.getCompanyAddress('1100')],
    ['getCompanyBackground', () => all.getCompanyBackground('1100', 4)],
    ['getKeyPersonalInfo', () => all.getKeyPersonalInfo('1100')],
    ['getCompanySectorInfo', () => all.getCompanySectorInfo('1100')],
    ['getCompanyResults', () => all.getCompanyResults('Quarterly', '1100', '12', 'S')],
    ['getCompanyResults half', () => all.getCompanyResults('Half-Yearly', '1100', '6', 'S')],
    ['getCompanyResults yearly', () => all.getCompanyResults('Yearly', '1100', '3', 'C')],
    ['getCompanyBalanceSheet', () => all.getCompanyBalanceSheet('1100', 'S')],
    ['getCompanyProfitLoss', () => all.getCompanyProfitLoss('1100', 'S')],
    ['getCompanyFinancialRatio', () => all.getCompanyFinancialRatio('1100', 'S')],
    ['getShareHoldingPattern', () => all.getShareHoldingPattern('1100')],
    ['getCompanyMFHolding', () => all.getCompanyMFHolding('1100', '20')],
    ['getBookCloser', () => all.getBookCloser('', day, '', 1)],
    ['getMergerDemergers', () => all.getMergerDemergers('', '', day)],
    ['getPremiumDiscount', () => all.getPremiumDiscount('premium')],
    ['getPutCallRatio', () => all.getPutCallRatio('NIFTY', '28JAN2027')],
    ['getSectorList', () => all.getSectorList()],
    ['getSectorWiseNews', () => all.getSectorWiseNews('101', 1)],
    ['getSectorWiseNewsDetails', () => all.getSectorWiseNewsDetails('5003')],
    ['getFIIInvestment', () => all.getFIIInvestment()],
    ['getDIIInvestment', () => all.getDIIInvestment()],
    ['getMFInvestment', () => all.getMFInvestment()],
    ['getMFHouse', () => all.getMFHouse()],
    ['getMFCategory', () => all.getMFCategory()],
    ['getMFSchemeMaster', () => all.getMFSchemeMaster('41')],
    ['getMFSchemePerformance', () => all.getMFSchemePerformance('', '', '2201')],
    ['getMFSchemeNAVDetails', () => all.getMFSchemeNAVDetails('2201')],
    ['getMFDividendDetails', () => all.getMFDividendDetails('41', '2203', '1042')],
    ['getWorldIndices', () => all.getWorldIndices()],
    ['getOpenIPO', () => all.getOpenIPO(1)],
    ['getForthComingIPO', () => all.getForthComingIPO(1)],
    ['getClosedIPO', () => all.getClosedIPO(1)],
    ['getOpenFPO', () => all.getOpenFPO(1)],
    ['getClosedFPO', () => all.getClosedFPO(1)],
  ];

  it.each(questions)('answers %s with rows', async (_name, ask) => {
    const answer = await ask();
    // Comes first so that a failed question reports its failure, not an error about a missing
    // reply.
    expect(answer?.failure).toBeUndefined();
    expect(answer!.reply!.length).toBeGreaterThan(0);
  });

  it('answers nobody without the key', async () => {
    // Replaces the suffix that the hook has just set, and the hook restores it for any later test.
    Global.CMOTApiURLSuffix = '?apikey=guess';
    expect(await vendor().getMFHouse()).toEqual({ failure: 'unanswered' });
  });
});
