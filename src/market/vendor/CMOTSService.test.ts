/*
 * Runs the vendor service on a fake clock with a fake `fetch`, and checks which paths it asks for
 * and what it publishes. `asked` holds the paths and `answers` the functions that settle the
 * requests, both in the order of asking, so a test can answer request 1 before request 0. What
 * screens would hear is gathered from the topics by `collect`. Each test gets a new service, since
 * a feed holds subscriptions and a running timer.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { LivePrices } from '@/channel/LivePrices';
import type { VendorScripKey } from '@/channel/vendorFeed';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { startWithFakeServices } from '@/testing/fakeServices';
import { collect } from '@/testing/topics';
import { CMOTSService } from './CMOTSService';

const key = (terms: Partial<VendorScripKey>): VendorScripKey => Object.assign(new fn_ScripKey(), terms);
/**
 * Has a company code and no group, so the feed matches it by `CMOTCode` alone.
 */
const share = key({ MktSegId: 1, Token: 11, CMOTCode: '1100' });
/**
 * Bare terms, not yet a key: the tests add a segment, strike or option type before they make one.
 */
const future = { MktSegId: 2, Instrument: 'FUTIDX', Symbol: 'NIFTY', Expiry: '28-Jan-2027' };
const index = key({ MktSegId: 1, Token: 26000, CMOTGroup: 'NIFTY', CMOTIndexCode: '26000' });

/**
 * The empty `OldPrice` is what leads to a close of "0.00" in the test of older answers.
 */
const quote = (price: string) => ({
  getquotedetailslist: { getquotedetails: { Price: price, OldPrice: '' } },
});

let service: CMOTSService;
let asked: string[];
/** What the vendor answers to the next requests, each as soon as the test lets it. */
let answers: ((data: object) => void)[];

/** Gives the answer and waits until the screens have it. */
async function give(number: number, data: object) {
  // Settling the promise isn't enough, as the body must still be read and parsed. The asynchronous
  // advance lets those promises run, and 10 ms is too little to reach the next round of a feed
  // that asks every 3000 ms.
  answers[number]!(data);
  await vi.advanceTimersByTimeAsync(10);
}

beforeEach(() => {
  // Must precede the first subscription: the feed's interval has to be set on the fake clock for
  // the tests to drive it.
  vi.useFakeTimers();
  startWithFakeServices();
  [asked, answers] = [[], []];
  vi.stubGlobal('fetch', (address: string) => {
    // `pathname` leaves out the host and the query with the key suffix, but keeps escapes such as
    // `%20`.
    asked.push(new URL(address).pathname.slice(1));
    // The request stays open until the test calls the function stored here. It is stored in the
    // same call that records the path, so one index serves both arrays.
    return new Promise((resolve) => answers.push((data) => resolve(Response.json({ response: { data } }))));
  });
  const address = { CMOTApiBaseURL: 'https://vendor.test/', CMOTApiURLSuffix: '?apikey=' };
  service = new CMOTSService();
  Object.assign(Global, { ...address, CMOTAllowed: '1', CMOTBcastInterval: 3000, CMOTSService: service });
});
afterEach(() => {
  // Comes before the return to real timers, so that the interval is cleared on the clock where it
  // was set. With `all` set, default indices are dropped too.
  service.unsubscribeFeedsList([], true);
  Object.assign(Global, { CMOTAllowed: '0', CMOTSService: undefined });
  vi.useRealTimers();
});

describe('the price feed', () => {
  // Besides one path for each kind of scrip, the rows cover the edges: a company code of "0" gives
  // way to the index code, a strike of "NA" becomes "XX/0", and a segment may be a text. Where the
  // path is undefined, no request may go out.
  it.each([
    [share, 'Get-Quote-Details/nse/1100'],
    [key({ MktSegId: 3, CMOTCode: '0', CMOTGroup: 'SENSEX', CMOTIndexCode: '1' }), 'Index-Details/bse/1'],
    [key({ ...future, StrikePrice: 'NA' }), 'FNO-Get-Quotes/futidx/nifty/28-Jan-2027/XX/0'],
    [
      key({ ...future, StrikePrice: 100, OptionType: 'CE' }),
      'FNO-Get-Quotes/futidx/nifty/28-Jan-2027/CE/100',
    ],
    [key({ ...future, MktSegId: 5 }), 'Commodity-GetQuotes/mcx/NIFTY/28-Jan-2027'],
    [key({ ...future, MktSegId: '13' }), 'Currency-Get-Quotes/futidx/nifty/28-Jan-2027/-/-/-'],
    [key({ ...future, MktSegId: 4 }), undefined],
    [key({ MktSegId: 1, CMOTCode: '0' }), undefined],
  ])('asks for %o as the vendor knows it', (scrip, path) => {
    // The request goes out during this call, before the first wait, so `asked` can be compared at
    // once.
    service.subscribeFeeds(scrip);
    expect(asked).toEqual(path ? [path] : []);
  });

  it('asks once for what several screens show, and again in time', () => {
    service.subscribeFeedsList([share, index]);
    service.subscribeFeedsList([key({ ...share, Token: 0 })]);
    // Two requests come from the first call. The second call adds no subscription, because the
    // company code matches whatever the token, but it asks for both listed scrips again: 2 + 2 =
    // 4. The interval then adds two more.
    expect(asked).toHaveLength(4);
    vi.advanceTimersByTime(3000);
    expect(asked).toHaveLength(6);
    service.unsubscribeFeedsList([share, index]);
    vi.advanceTimersByTime(30000);
    expect(asked).toHaveLength(6);
  });

  it('keeps the indices of the strip while others release them', () => {
    service.subscribeFeeds({ ...index, IsDefaultIndice: true });
    // Passed over, because group, index code and token equal those of a default index. The next
    // round therefore still asks, which makes two requests; after `ClearGlobalIndices` the same
    // release takes effect and the count stays there.
    service.unsubscribeFeeds(index);
    vi.advanceTimersByTime(3000);
    expect(asked).toHaveLength(2);
    service.ClearGlobalIndices();
    service.unsubscribeFeedsList([index]);
    vi.advanceTimersByTime(3000);
    expect(asked).toHaveLength(2);
  });

  it('lets no older answer replace a newer one', async () => {
    const prices = collect('MTLRES');
    service.subscribeFeeds(share);
    vi.advanceTimersByTime(3000);
    await give(1, quote('12'));
    // This answers the first request after the second has been told. Number 1 is below the 2
    // already told, so 11.5 is dropped and one price remains.
    await give(0, quote('11.5'));
    expect(prices.map(({ LTP, ClosePrice }) => [LTP, ClosePrice])).toEqual([['12.00', '0.00']]);
  });

  it('tells no price of a commodity that has no date', async () => {
    const prices = collect('MTLRES');
    service.subscribeFeeds(key({ ...future, MktSegId: 5 }));
    vi.advanceTimersByTime(3000);
    // No `Trd_Date`, so nothing is published. The second answer has one, and its `ClosePrice` is
    // told as the last price.
    await give(0, { GetQuotesList: { GetQuotes: { ClosePrice: '' } } });
    await give(1, { GetQuotesList: { GetQuotes: { ClosePrice: '612.5', Trd_Date: '07-Jan-2027' } } });
    expect(prices.map(({ LTP, LUT }) => [LTP, LUT])).toEqual([['612.50', '07JAN2027']]);
  });

  it('says nothing any more once a client has logged in', async () => {
    const prices = collect('MTLRES');
    service.subscribeFeeds(share);
    // The first request is under way at this point. Its answer is dropped on arrival, and the
    // later subscription returns before it asks, so the count stays at 1.
    Global.User.QCToken = 'token';
    await give(0, quote('12'));
    service.subscribeFeeds(index);
    expect([prices, asked.length]).toEqual([[], 1]);
  });

  it('feeds lists whose scrips have no token of their own', async () => {
    const heard: [string, string | number][] = [];
    // Both keys have the token "0", so only the company code can lead each price to its scrip. The
    // answers come in reverse order to show that position plays no part.
    const [one, other] = ['1100', '1101'].map((CMOTCode) => key({ MktSegId: 1, Token: '0', CMOTCode }));
    const list = new LivePrices(({ LTP }, scrip) => heard.push([(scrip as VendorScripKey).CMOTCode!, LTP]));
    list.follow([one!, other!]);
    await give(1, quote('1,823.05'));
    await give(0, quote('5'));
    expect(heard).toEqual([
      ['1101', '1823.05'],
      ['1100', '5.00'],
    ]);
    list.release();
  });
});

describe('the scrips that moved or traded most', () => {
  const row = {
    symbol: 'USDINR',
    expdate: '27-Jan-2027',
    strikeprice: '0',
    optiontype: 'XX',
    lasttrdprice: '86.5',
  };
  // The count is given apart from the rows, so that a test can let the two disagree.
  const currencies = (recordcount: string, rows: object[]) => ({
    FutureOptionGainLossList: { recordcount, FutureOptionGainLoss: rows },
  });

  it('are asked for and told by market', async () => {
    const lists = collect('TGLRES');
    void service.getTopLosers('NSECDS', 'FUTCUR', 13);
    // One record is counted but two are sent: the surplus row must be cut off, not make the list
    // invalid.
    await give(0, currencies('1', [row, row]));
    expect(asked).toEqual(['Currency-Future-Option-Gain-Loss/FUTCUR/loser/10']);
    expect(lists[0]!.TopGainerData).toMatchObject([
      {
        TradedPrice: '86.5000',
        PrevClosePrice: '0.0000',
        ChangeMarketIndicator: '+',
        ScripDetail: {
          Symbol: 'USDINR',
          ExpiryDate: '27JAN2027',
          StrikePrice: 'NA',
          ScripDet: { MktSegId: 13 },
        },
      },
    ]);
  });

  // In turn: one row against a count of 2; a row refused for its empty expiry, which leaves 0
  // against 1; and data without the expected list, which is unreadable.
  it.each([
    ['fewer rows than it counts', currencies('2', [row])],
    ['a contract without its expiry', currencies('1', [{ ...row, expdate: '' }])],
    ['another list', {}],
  ])('are not told from a reply with %s', async (_name, data) => {
    const lists = collect('TGLRES');
    void service.getTopGainners('NSECDS', 'FUTCUR', 13);
    await give(0, data);
    expect(lists).toEqual([]);
  });

  // "EQUITIES" selects the share lists even with segments 2 and 3, and the group in the path
  // depends on the exchange. Segment 4 has no market for `FUTIDX`, so nothing is asked.
  it.each([
    ['NSE', 'EQUITIES', 2, 'Equity-Most-Active-Volume/NSE/NIFTY/-/10'],
    ['BSE', 'EQUITIES', 3, 'Equity-Most-Active-Volume/BSE/A/-/10'],
    ['MCX', 'FUTCOM', 5, 'commodity-volume-toppers/MCX/-/-/-/volume%20desc/10'],
    ['BSE', 'FUTIDX', 4, undefined],
  ])('of %s %s are asked for by volume', (exchange, instrument, segment, path) => {
    void service.getMASByVolume(exchange, instrument, segment);
    expect(asked).toEqual(path ? [path] : []);
  });

  it('are told of the last question only: losers come as gainers do', async () => {
    const lists = collect('TGLRES');
    void service.getTopGainners('NSECDS', 'FUTCUR', 13);
    void service.getTopLosers('NSECDS', 'FUTCUR', 13);
    // The fake `fetch` ignores abort signals, so the replaced question still gets its answer here.
    // It must not be told, although it was about gainers and the newer one is about losers: both
    // share a topic.
    await give(0, currencies('1', [row]));
    expect(lists).toEqual([]);
    await give(1, currencies('1', [row]));
    expect(lists).toHaveLength(1);
  });

  it('are told with what they are worth', async () => {
    const lists = collect('MASRES');
    void service.getMASByValue('NSE', 'EQUITIES', 1);
    // The empty symbol makes the company name stand in. No prices are given, so last and close are
    // equal and the indicator is "-".
    const stock = { co_name: 'Astera', symbol: '', co_code: '1100', val_traded: '7.5' };
    // A lone record comes without an array around it and must still be read as a list of one.
    await give(0, { MostActiveValueList: { recordcount: '1', MostActiveValue: stock } });
    expect(lists[0]!.MostActiveData).toMatchObject([
      { Value: '7.50', MarketIndicator: '-', ScripDetail: { Symbol: 'Astera', CMOTCode: '1100' } },
    ]);
  });
});
