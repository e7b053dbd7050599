/*
 * Checks the quote screen's model against faked services, along with the tabs and the written
 * figures it relies on. Prices arrive as published messages and replies through services, so a
 * test sets its answers, builds a fn_BestFiveModel and waits with settled or eventually for what
 * follows. The last group gives a model a full state and then publishes NewDay. Models are ended
 * with DestroyView, since they listen to the shared Global.pubsub and would otherwise react to the
 * messages of later tests.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { emptyLevels, fn_BestFiveResponse } from '@/channel/records/fn_BestFiveResponse';
import { C_S_REFRESH_MODE, C_S_STREAMING_MODE } from '@/core/constants';
import { fn_HashTable } from '@/core/fn_HashTable';
import { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import type { WebServiceResponse } from '@/core/request';
import { Device } from '@/platform/Device';
import { openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, type FakeServices, settled } from '@/testing/fakeServices';
import { startTrading } from '@/testing/orderForm';
import { publishPart } from '@/testing/topics';
import { readScripRecord } from '@/trading/contracts/readScripRecord';
import { fn_MWData } from '../priceList/fn_MWData';
import { ProcessQuote } from '../rowActions';
import { fn_BestFiveModel } from './fn_BestFiveModel';
import { QuoteDetailsCtrl } from './QuoteDetailsCtrl';
import { quoteTabs } from './quoteTabs';
import { GetGSMIssueRate } from './fn_SecurityInfoViewModel';
import { NumbertoString, shownHour, shownMoment } from './writtenFigures';

let services: FakeServices;

/** A scrip store record; the last field is the vendor's code. */
function record(
  token: string,
  symbol: string,
  kind: string,
  [type, strike, expiry] = ['XX', '', ''],
): string {
  const terms = [token, symbol, type, strike, expiry, kind === 'EQUITIES' ? 'EQ' : '', kind, `${symbol} Ltd`];
  return [...terms, 1, 5, 100, 'INE100A01010', '11001', 0, 0, 0, 0, 0, 0, '1100'].join('|');
}
const scripOf = (segment: number, ...terms: Parameters<typeof record>): fn_Scrip =>
  readScripRecord(record(...terms), segment)!;
const answered = (ResponseString: string): WebServiceResponse => ({ ResponseStatus: true, ResponseString });

/**
 * Each call makes a new object, so a price published for share() has to find its quote by what the
 * scrip says, not by being the same object.
 */
const share = () => scripOf(1, '11001', 'ASTERA', 'EQUITIES');

async function trade(scrip: fn_Scrip, LTP: string, ClosePrc = '100.00', DPR?: string, TER?: string) {
  // Bid, ask and last price are the same here, so a single figure tells which message a quote has
  // taken in. The wait at the end lets the work that follows the message finish before the test
  // goes on.
  const levels = emptyLevels('-').map((level) => ({ ...level, sBid: LTP, sAsk: LTP }));
  const depth = Object.assign(new fn_BestFiveResponse(), {
    Scrip: scrip,
    BestFiveData: levels,
    LTP,
    ClosePrc,
    DPR,
    TER,
  });
  Global.pubsub.publish('B5RES', depth);
  await settled();
}

// The issued capital differs by exchange: a request that begins with "1=8" is for the BSE and gets
// 200,000, another gets 100,000, so the market value shows whose details are in use. The strikes
// are not sorted. A test may replace any of these answers with its own.
beforeEach(() => {
  openDialogs.length = 0;
  services = startTrading()
    .answer('LoadAppScripDetailsForEQ', answered(record('500101', 'ASTERA', 'EQUITIES')))
    .answer(
      'LoadScripExpDateNStrikePriceForApp',
      answered('28JAN2099$28JAN2099|90|110|100$FUTSTK|XX#OPTSTK|CE|PE'),
    )
    .answer('GetSecurityInfoForApps', (text) =>
      answered(
        JSON.stringify({
          nIssuedCapital: text.startsWith('1=8') ? 200_000 : 100_000,
          PrevHigh: 110,
          PrevLow: 90,
          PrevClose: 100,
        }),
      ),
    );
  ViewGlobal.RootScope.IsLoggedIn = true;
});

// A lakh is 100,000 and a crore 10,000,000: 12345678 / 10,000,000 gives 1.23. Below a lakh the
// figure is written out, and no value gives an empty text.
it.each([
  [undefined, ''],
  ['99999', '99,999'],
  [100_000, '1.00 L'],
  ['12345678', '1.23 Cr'],
])('writes %s as "%s"', (value, text) => expect(NumbertoString(value)).toBe(text));

it('writes when something was traded', () => {
  expect(shownMoment('15:21:54 2016-04-02')).toBe('02 Apr 2016 03:21:54 PM');
  expect([shownHour('00:05:09 2016-04-02'), shownHour('soon')]).toEqual(['12:05:09', '']);
});

// Segment 1 counts 0 as no surveillance and 99 as one without a stage; segment 3 has 100 and 0 for
// these. A category of 0 on segment 3 is a plain "Yes" for GSM alone, so ASM gives "ASM-Yes(0)".
// Segment 33 has no entry in the table and gives "No".
it.each([
  [1, '1', 0, 'GSM', 'No'],
  [1, 1, 99, 'GSM', 'Yes'],
  [1, 1, 4, 'GSM', 'GSM-Yes(4)'],
  [3, 1, 100, 'GSM', 'No'],
  [3, 1, 0, 'GSM', 'Yes'],
  [3, 1, 0, 'ASM', 'ASM-Yes(0)'],
  [3, 1, 2, 'ASM', 'ASM-Yes(2)'],
  [1, 0, 4, 'GSM', 'No'],
  [33, 1, 4, 'GSM', 'No'],
])('on segment %s, shown %s, category %s of %s: %s', (segment, sData, nIssueRate, sMessageCategory, grade) =>
  expect(GetGSMIssueRate(segment, { sData, nIssueRate, sMessageCategory })).toBe(grade),
);

it('shows the other exchange in its place, and never mixes the figures of two scrips', async () => {
  const quote = new fn_BestFiveModel(share(), {
    LTP: '101.00',
    ClosePrice: '100.00',
    OpenPrice: '',
    HighPrice: '',
    LowPrice: '',
  });
  expect(quote.live.figures).toMatchObject({ ScripLTP: '101.00', OpenPrice: '' });
  await trade(share(), '102.00');
  // 100,000 shares times the close of 100.00 give one crore. The pivot is the mean of 110, 90 and
  // 100, and the first resistance 2 × 100 − 90 = 110.
  await eventually(() => expect([quote.MCap, quote.PPPoint?.Resistance1]).toEqual(['1.00 Cr', '110.00']));
  await eventually(() => expect(quote.other.scrip?.ExchangeName).toBe('BSE'));

  const atOther = quote.other.scrip!;
  quote.show(atOther);
  // Checked without waiting: the old price, market value and levels must be gone the moment show
  // returns.
  expect([quote.live.figures.ScripLTP, quote.MCap, quote.live.B5Data[0]!.sBid]).toEqual(['', '', '-']);
  expect(quote.other.scrip?.ExchangeName).toBe('NSE');
  // A late price of the scrip just left, which the quote must let pass.
  await trade(share(), '103.00');
  expect(quote.live.figures.ScripLTP).toBe('');
  await trade(atOther, '99.00');
  await eventually(() => expect([quote.live.figures.ScripLTP, quote.MCap]).toEqual(['99.00', '2.00 Cr']));

  quote.show(quote.other.scrip!);
  await trade(share(), '104.00');
  expect(quote.MCap).toBe('1.00 Cr');
  // Three times a share came on show, yet the broker was asked twice for security details and once
  // for the other exchange: the way back is served from what the model has kept.
  const asked = ['LoadAppScripDetailsForEQ', 'GetSecurityInfoForApps'].map(
    (method) => services.sent(method).length,
  );
  expect(asked).toEqual([1, 2]);
  quote.DestroyView();
  await trade(share(), '105.00');
  expect(quote.live.figures.ScripLTP).toBe('104.00');
});

it.each([
  ['-', '', ''],
  ['10.5-', '10.50', ''],
  ['10.5-20', '10.50', '20.00'],
  ['100-0', '100.00', ''],
  ['-5.2--3.1', '-5.20', '-3.10'],
  ['5--3', '-3.00', '5.00'],
])('of the price band "%s" shows the limits that there are', async (DPR, lowest, highest) => {
  const quote = new fn_BestFiveModel(share());
  await trade(share(), '15.00', '15.00', DPR);
  expect([quote.live.figures.DPRLow, quote.live.figures.DPR]).toEqual([lowest, highest]);
  quote.DestroyView();
});

it.each([
  ['polled', C_S_REFRESH_MODE, '95-105'],
  ['streamed', C_S_STREAMING_MODE, ''],
])('of %s prices, in mode %s, shows the execution range "%s"', async (_how, LoginMode, shown) => {
  Global.User.LoginMode = LoginMode;
  const quote = new fn_BestFiveModel(share());
  await trade(share(), '100.00', '100.00', undefined, '95-105');
  expect(quote.live.figures.TER).toBe(shown);
  quote.DestroyView();
});

// An empty reply says that there are no contracts, and the offer is withdrawn. An error says
// nothing about them, so the offer stays. A contract starts with the offer before any reply has
// come.
it.each([
  ['there are no others', answered(''), false],
  ['nobody says which others there are', new Error('offline'), true],
])('when %s, leads from a contract to them or not', async (_when, reply, isOffered) => {
  services.answer('LoadScripExpDateNStrikePriceForApp', reply);
  const quote = new fn_BestFiveModel(scripOf(2, '12001', 'ASTERA', 'FUTSTK', ['XX', '', '28JAN2099']));
  expect(quote.contracts.isOffered).toBe(true);
  await settled();
  expect(quote.contracts.isOffered).toBe(isOffered);
  quote.DestroyView();
});

it('keeps the price of the underlying from one of its contracts to another', async () => {
  const contract = (token: string, AssetToken: string) =>
    Object.assign(scripOf(2, token, 'ASTERA', 'OPTSTK', ['CE', '100.00', '28JAN2099']), { AssetToken });
  const quote = new fn_BestFiveModel(contract('12023', '11001'));
  const spot = { Scrip: { MktSegId: 1, Token: '11001' }, LTP: '105.00' };
  publishPart('MTLRES', spot);
  await settled();
  // The spot price must outlast the change without a new message, as both contracts have the same
  // AssetToken.
  quote.show(contract('12024', '11001'));
  expect(quote.live.SpotPrice).toBe('105.00');
  await quote.contracts.OnInstrumenTypeChange('OPT');
  // With the spot price at 105.00, the strikes 100 and 110 are equally near; 100 is expected
  // although 110 comes first in the reply.
  expect(quote.contracts.SelStkPrice).toBe('100');
  quote.show(contract('12025', '11002'));
  expect(quote.live.SpotPrice).toBe('');
  quote.DestroyView();
});

it('begins with what it showed last when the client comes back', async () => {
  vi.spyOn(Device.orientation, 'lockPortrait').mockReturnValue();
  const scrip = share();
  ProcessQuote(scrip, Object.assign(new fn_MWData(scrip), { LTP: '101.00', PercNetChangeRaw: '1' }));
  const screen = new QuoteDetailsCtrl();
  const shown = () => screen.QuoteDetailsModel!.live.figures.ScripLTP;
  screen.entering();
  expect(shown()).toBe('101.00');
  screen.leaving();
  screen.entering();
  // The price that came while the screen was open has to replace the one handed over from the row.
  await trade(scrip, '102.00');
  screen.leaving();
  screen.entering();
  expect(shown()).toBe('102.00');
  screen.leaving();
});

it('completes itself when the line is back, unless it was left', async () => {
  const methods = [
    'GetSecurityInfoForApps',
    'GetNewsData',
    'LoadAppScripDetailsForEQ',
    'LoadScripExpDateNStrikePriceForApp',
  ];
  // Both are needed for ScripNews.isAllowed; without them the news would not be asked for and
  // could not reach 'failed'.
  Object.assign(Global.User, { QCToken: 'token', NewsCategories: '25046' });
  for (const method of methods) services.answer(method, new Error('offline'));
  const quote = new fn_BestFiveModel(share());
  await eventually(() => expect([quote.SecInfo?.state, quote.news.state]).toEqual(['failed', 'failed']));
  services
    .answer('GetSecurityInfoForApps', answered('{"nIssuedCapital":100000}'))
    .answer('GetNewsData', answered('{"Table1":[{"Headline":"A new plant"}]}'))
    .answer('LoadAppScripDetailsForEQ', answered(record('500101', 'ASTERA', 'EQUITIES')))
    .answer('LoadScripExpDateNStrikePriceForApp', answered('28JAN2099$28JAN2099|90$FUTSTK|XX'));
  Global.pubsub.publish('NW:SWITCH', false);
  await settled();
  expect(quote.SecInfo?.state).toBe('failed');
  Global.pubsub.publish('NW:SWITCH', true);
  await eventually(() => {
    expect([quote.SecInfo?.state, quote.news.NewsData.length]).toEqual(['ready', 1]);
    expect([quote.other.scrip?.ExchangeName, quote.contracts.isOffered]).toEqual(['BSE', true]);
  });
  // One count covers two cases: a resume with everything there has nothing to ask, and after
  // DestroyView a returning line finds no listener.
  const asked = services.requests.length;
  Global.pubsub.publish('APPRESUME');
  await settled();
  quote.DestroyView();
  Global.pubsub.publish('NW:SWITCH', true);
  await settled();
  expect(services.requests).toHaveLength(asked);
});

it('finds out about a scrip that only the market-data vendor has named', async () => {
  services
    .answer('GetTokenFromCMOTDetails', (text) => answered(`11001$${text.split('$')[1]}`))
    .answer('LoadScripDetailsForApp', answered('1=1$7=11001$31=ASTERA$43=EQUITIES$34=0$399=100'));
  const named = Object.assign(new fn_Scrip(), { Symbol: 'ASTERA' });
  Object.assign(named.ScripDet, { MktSegId: 1, MapMktSegId: 1, CMOTCode: '1100' });
  const quote = new fn_BestFiveModel(named);
  await eventually(() => expect(quote.UIScripObject.InstrumentName).toBe('EQUITIES'));
  // The scrip now on show has both the token found and the code it came with. The one passed in
  // keeps its initial token, as a new object takes its place.
  expect([quote.UIScripObject.ScripDet, named.ScripDet.Token]).toMatchObject([
    { Token: '11001', CMOTCode: '1100' },
    new fn_Scrip().ScripDet.Token,
  ]);
  quote.DestroyView();
});

it('leads to an option near the price, unless the client has closed the popup by then', async () => {
  // Keeps the reply in the test's hands, so that the popup can be closed before it comes.
  let answer!: (reply: WebServiceResponse) => void;
  services.answer('LoadScripDetailsForOptionsForApp', () => new Promise((resolve) => (answer = resolve)));
  const quote = new fn_BestFiveModel(share());
  const { contracts } = quote;
  await trade(share(), '105.00');
  await eventually(() => expect(contracts.isOffered).toBe(true));

  // Goes as far as the question for the option and leaves it open. The wait for one more request
  // is needed because answer gets its function only when the service is called.
  const choose = async () => {
    contracts.OpenFO();
    await contracts.OnInstrumenTypeChange('OPT');
    expect([contracts.SelExpireDate, contracts.SelStkPrice]).toEqual(['28JAN2099', '100']);
    const asked = services.sent('LoadScripDetailsForOptionsForApp').length;
    void contracts.GetScripInfo();
    await eventually(() => expect(services.sent('LoadScripDetailsForOptionsForApp')).toHaveLength(asked + 1));
  };
  const option = answered(record('12023', 'ASTERA', 'OPTSTK', ['CE', '100.00', '28JAN2099']));
  await choose();
  expect(services.sent('LoadScripDetailsForOptionsForApp')[0]).toBe(
    '5015=HTML5|1=2|43=OPTSTK|31=ASTERA|33=28JAN2099|34=100|35=CE',
  );
  // The question was given up with the popup, so the option that comes late may not replace the
  // share.
  contracts.closeModal();
  answer(option);
  await settled();
  expect(quote.UIScripObject.InstrumentName).toBe('EQUITIES');

  await choose();
  answer({ ResponseStatus: true, ResponseString: '' });
  await eventually(() => expect(contracts.state).toBe('missing'));
  contracts.closeModal();
  await choose();
  answer(option);
  await eventually(() =>
    expect(quote.UIScripObject).toMatchObject({ InstrumentName: 'OPTSTK', OptionType: 'CE' }),
  );
  // Finding the contract closes the popup. A contract has ContInfo in place of SecInfo, and
  // without issued capital there is no market value.
  expect([openDialogs.length, quote.SecInfo, quote.MCap]).toEqual([0, undefined, '']);
  quote.DestroyView();
});

// No list, or an empty one, sets no limit. A list is compared without regard to case and blanks,
// and "BSE,MCX" leaves out the NSE share used here.
it.each([
  [undefined, true],
  ['', true],
  ['bse, nse', true],
  ['BSE,MCX', false],
])('with the vendor’s exchanges set to %s, has company figures: %s', (exchanges, has) => {
  Global.CMOTAllowed = '1';
  Object.assign(Global.dConfigMaster, { KOVA_CMOTS_EXCHANGE_MASTER: exchanges });
  expect(quoteTabs(share()).some(({ id }) => id === 'overview')).toBe(has);
});

it('names a contract to the market-data vendor, who has the prices for guests', () => {
  Global.CMOTAllowed = '1';
  // Without a token the client counts as a guest, and the prices are asked of the vendor's feed
  // instead. This must be set before the model is built, which subscribes in its constructor.
  Global.User.QCToken = '';
  const subscribeFeedsList = vi.fn();
  Global.CMOTSService = { subscribeFeedsList, unsubscribeFeedsList: vi.fn() } as never;
  const quote = new fn_BestFiveModel(scripOf(2, '12023', 'ASTERA', 'OPTSTK', ['CE', '100.00', '28JAN2099']));
  const names = {
    Token: '12023',
    Symbol: 'ASTERA',
    Instrument: 'OPTSTK',
    Expiry: '28JAN2099',
    OptionType: 'CE',
  };
  expect(subscribeFeedsList).toHaveBeenCalledWith([expect.objectContaining(names)]);
  quote.DestroyView();
});

it('opens the news pages for the segments that the client may see', () => {
  const open = vi.spyOn(Device, 'openBrowser').mockImplementation(() => {});
  Object.assign(Global.User, { QCToken: 'token', NewsCategories: '25046' });
  Object.assign(Global.dConfigMaster, { NEWS_MIS_URL: 'https://news.example/page' });
  Global.ExchManager!.ExchangeAllowedWithNames = new fn_HashTable();
  // Added out of order, the segments come out as 1, 2, 8, because JavaScript lists integer keys in
  // ascending order; URLSearchParams writes the commas as %2C.
  for (const mapped of [8, 1, 2]) Global.ExchManager!.ExchangeAllowedWithNames.Add(mapped, '');
  const quote = new fn_BestFiveModel(share());
  quote.news.OpenNewsDetail();
  expect(open.mock.lastCall![0]).toContain('&ISIN=INE100A01010&MA=1%2C2%2C8&MktSeg=1&Tkn=11001&');
  quote.DestroyView();
});

describe('as a new day begins', () => {
  const reading = ['GetSecurityInfoForApps', 'GetNewsData', 'LoadScripExpDateNStrikePriceForApp'];
  const refusal = { ResponseStatus: false, ResponseString: 'Server is busy' };
  const news = (headline: string) =>
    answered(JSON.stringify({ Table1: headline ? [{ Headline: headline }] : [] }));
  const balance = (...periods: string[]) => ({
    response: { data: { BalanceSheetlist: { balancesheet: [{ name: 'Cash', ...dictionaryOf(periods) }] } } },
  });
  const dictionaryOf = (periods: string[]) => Object.fromEntries(periods.map((period) => [period, '1']));
  let quote: fn_BestFiveModel;
  // A snapshot of what the client sees or has chosen, taken anew at each call so that two moments
  // can be compared.
  const seen = () => ({
    price: quote.live.figures.ScripLTP,
    bid: quote.live.B5Data[0]!.sBid,
    pivot: quote.PPPoint?.PivotPoint,
    headline: quote.news.NewsData[0]?.Headline,
    periods: quote.fundamentals.chosenPeriods,
    figures: quote.fundamentals.rows.length,
    place: quote.other.scrip?.ExchangeName,
    contract: [quote.contracts.kind, quote.contracts.SelExpireDate, quote.contracts.SelStkPrice],
    isOpen: openDialogs.length > 0,
  });

  beforeEach(async () => {
    Object.assign(Global, { CMOTAllowed: '1', CMOTApiBaseURL: 'https://vendor.test/', CMOTApiURLSuffix: '' });
    Global.User.NewsCategories = '25046';
    services
      .answer('GetCMOTCodeFromTokenSymbol', answered('1100'))
      .answer('GetNewsData', news('A new plant'))
      .answer('S', balance('y202603', 'y202503', 'y202403') as WebServiceResponse)
      .answer(
        'LoadScripExpDateNStrikePriceForApp',
        answered('28JAN2099|25FEB2099$28JAN2099|90#25FEB2099|80|90|100$FUTSTK|XX#OPTSTK|CE|PE'),
      );
    quote = new fn_BestFiveModel(share(), undefined, 'balance');
    await trade(share(), '102.00');
    await eventually(() =>
      expect([quote.fundamentals.state, quote.other.scrip?.ExchangeName]).toEqual(['ready', 'BSE']),
    );
    // The second column changes from y202503 to y202403. This, the later expiry and the strike of
    // 80 are choices of the client that a new reading has to respect.
    quote.fundamentals.choosePeriod(1, 'y202403');
    quote.contracts.OpenFO();
    await quote.contracts.OnInstrumenTypeChange('OPT');
    quote.contracts.OnExpiryChange('25FEB2099');
    quote.contracts.SelStkPrice = '80';
  });
  afterEach(() => {
    quote.DestroyView();
    // The vendor settings are global and would otherwise carry over into later tests.
    Object.assign(Global, { CMOTAllowed: '0', CMOTApiBaseURL: undefined });
  });

  it.each([
    ['brings the same', undefined, 'ready'],
    ['is refused', refusal, 'old'],
    ['fails', new Error('offline'), 'old'],
  ])(
    'keeps all that the client sees and has chosen, also where the reading %s',
    async (_how, reply, state) => {
      const before = seen();
      expect(before).toMatchObject({
        price: '102.00',
        headline: 'A new plant',
        periods: ['y202603', 'y202403'],
      });
      if (reply) for (const method of [...reading, 'S']) services.answer(method, reply);
      const asked = () => [...reading, 'S'].map((method) => services.sent(method).length);
      const askedBefore = asked();
      Global.pubsub.publish('NewDay');
      await eventually(() => expect(asked()).toEqual(askedBefore.map((times) => times + 1)));
      // Compared once after the questions have gone out and once more after they are answered, so
      // that nothing is lost while the new is awaited.
      expect(seen()).toEqual(before);
      await eventually(() =>
        expect([quote.SecInfo?.state, quote.news.state, quote.fundamentals.state]).toEqual([
          state,
          state,
          state,
        ]),
      );
      expect(seen()).toEqual(before);
    },
  );

  it('shows what is new, and nothing of yesterday where there is nothing', async () => {
    // The mean of 220, 180 and 200 is the new pivot, 200.00. The empty news list is a valid reply
    // and clears the old headline. The chosen period, expiry and strike are no longer on offer, so
    // others take their place.
    services
      .answer('GetSecurityInfoForApps', answered('{"PrevHigh":220,"PrevLow":180,"PrevClose":200}'))
      .answer('GetNewsData', news(''))
      .answer('S', balance('y202609', 'y202606') as WebServiceResponse)
      .answer('LoadScripExpDateNStrikePriceForApp', answered('25MAR2099$25MAR2099|95|105$OPTSTK|CE|PE'));
    Global.pubsub.publish('NewDay');
    await eventually(() =>
      expect(seen()).toMatchObject({
        pivot: '200.00',
        headline: undefined,
        periods: ['y202609', 'y202606'],
        contract: ['OPT', '25MAR2099', '95'],
      }),
    );
  });

  it('starts no order from a price of yesterday', async () => {
    const prices = () => {
      quote.PopulateOEFromB5('BUY');
      return /\|6=([^|]*)\|/.exec(String(ViewGlobal.SharedObject))?.[1];
    };
    expect(prices()).toBe('102.00');
    // The quote still has 102.00 but marks it as old, so the order starts without a price until
    // the next message comes.
    Global.pubsub.publish('NewDay');
    await settled();
    expect(prices()).toBe('');
    await trade(share(), '103.00');
    expect(prices()).toBe('103.00');
  });

  it('asks once more for what could not be read again when the line is back', async () => {
    for (const method of reading) services.answer(method, refusal);
    Global.pubsub.publish('NewDay');
    // A state of 'old' isn't final: complete asks again for it when the line is back, without a
    // further new day.
    await eventually(() => expect([quote.SecInfo?.state, quote.news.state]).toEqual(['old', 'old']));
    services.answer('GetNewsData', news('A second plant'));
    Global.pubsub.publish('NW:SWITCH', true);
    await eventually(() => expect([quote.news.state, seen().headline]).toEqual(['ready', 'A second plant']));
  });
});
