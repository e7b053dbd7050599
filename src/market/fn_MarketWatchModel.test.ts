/*
 * Tests the watch list screen for clients and for guests: loading, prices, sorting, editing and
 * saving. Fake services answer each request from `lists`, which a test may change at any time or
 * fill with a promise to hold a reply back. `live` follows the price requests on the bus, `shown`
 * gives the rows in view, and `press` answers the newest dialog. Tests for clients start with
 * `open`; those for guests activate the model without it and fill the device list instead.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Alerts } from '@/alerts/Alerts';
import { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { fn_Scrip } from '@/core/fn_Scrip';
import { fn_User } from '@/core/fn_User';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { beginDay } from '@/testing/beginDay';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_InitializeExchManager } from '@/trading/fn_InitializeExchManager';
import { collect, publishPart } from '@/testing/topics';
import { DeviceWatchList } from './deviceLists/DeviceList';
import { fn_MarketWatchModel } from './fn_MarketWatchModel';
import { sortOfWatchLists } from './priceList/storedSort';
import { addToContent } from './watchLists/contents';
import { takeProfileList } from './watchLists/profiles';

const tokens: Record<string, number> = { ALPHA: 11, BETA: 12, GAMMA: 13, DELTA: 14 };
const fields = '32=EQ$43=EQUITIES$33=$399=100$34=$35=XX$47=1$48=5';
/**
 * GAMMA is usually placed in segment 3, which the client of `open` may not see. It serves as the
 * scrip that is in the list but not on show.
 */
const record = (symbol: string, segment = 1) => `1=${segment}$7=${tokens[symbol]}$31=${symbol}$${fields}`;
const answer = (ResponseString: string): WebServiceResponse => ({ ResponseStatus: true, ResponseString });
/**
 * The scrip records come behind ten other parts of the reply, which are left empty here.
 */
const scripReply = (...records: string[]) => answer([...Array<string>(10).fill(''), ...records].join('|'));

let services: FakeServices;
/**
 * Replies by profile id. They are looked up at each request, so a change applies from the next
 * request on.
 */
let lists: Record<string, WebServiceResponse | Promise<WebServiceResponse>>;
/** Scrips whose prices were asked for and not released. */
let live: string[];
let model: fn_MarketWatchModel;

beforeEach(() => {
  openDialogs.length = 0;
  // These globals outlive a model, so contents or a sort left by one test would show up in the
  // next.
  Global.MWScripList.clear();
  Global.LastSelMWProfile = null;
  Global.MarketWatchSorting = '';
  Global.isMarketWatchReArrange = undefined;
  services = startWithFakeServices()
    .answer('GetProfileList', answer('11|TECH$12|BANKS'))
    .answer('GetProfileScripsForApps', (text) => lists[/83=(\d+)/.exec(text)![1]!]!);
  lists = {
    11: scripReply(record('ALPHA'), record('BETA'), record('GAMMA', 3)),
    12: scripReply(record('BETA'), record('DELTA')),
  };
  live = [];
  // Subscribed before the model is made, so that none of its price requests is missed. Operation 1
  // asks for prices, and the other one releases them.
  Global.pubsub.subscribe('MTLREQ', (_topic, { OperationType, ScripList }) => {
    for (const { Token } of ScripList) {
      const name = Object.keys(tokens).find((symbol) => tokens[symbol] === Number(Token))!;
      if (OperationType === 1) live.push(name);
      else live.splice(live.indexOf(name), 1);
    }
  });
  model = new fn_MarketWatchModel();
});

/** A client who may see segments 1 and 2 looks at TECH. */
async function open(): Promise<void> {
  Object.assign(Global.User, { UserId: 'AB1234', QCToken: 'token', ExchangeAllowedVal: '1$2' });
  // The allowed segments must be set before this call.
  fn_InitializeExchManager();
  Global.User.MarketWatchPerfDetails = [{ nDefaultProfileId: '11' }];
  model.Activate();
  await settled(20);
}

/** What the client sees. */
const shown = () => (model.edit?.rows ?? model.MWScripList).map((row) => row.ScripDetail.Symbol);
const profile = (id: string) => model.ProfileList.find(({ ProfileId }) => ProfileId === id)!;
const texts = () => openDialogs.map(({ text }) => text);
const press = async (button: number) => {
  openDialogs.at(-1)!.close(button);
  await settled(20);
};
/**
 * The numbers of the dialog buttons.
 */
const [no, yes] = [1, 2];

function price(symbol: string, LTP: string, ClosePrice = '100.00'): void {
  const response = Object.assign(new fn_MultiTouchLineResponse(), { LTP, ClosePrice });
  response.Scrip = { MktSegId: '1', Token: String(tokens[symbol]), MapMktSegId: '1', IsGlobal: '0' };
  Global.pubsub.publish('MTLRES', response);
}

describe("a client's lists", () => {
  it('show the prices of their own scrips, and release what they asked for', async () => {
    await open();
    expect([shown(), live]).toEqual([
      ['ALPHA', 'BETA'],
      ['ALPHA', 'BETA'],
    ]);
    price('BETA', '98.00');
    // DELTA is not in the list on show, so its price has no row to go to. BETA at 98.00 against a
    // close of 100.00 makes -2.00%.
    price('DELTA', '5.00');
    await settled();
    expect(model.MWScripList[1]).toMatchObject({ LTP: '98.00', PercNetChange: '(-2.00%)' });

    model.LoadSelectedProfile(profile('12'));
    await settled(20);
    expect([shown(), live]).toEqual([
      ['BETA', 'DELTA'],
      ['BETA', 'DELTA'],
    ]);
    // BETA is in both lists, and its last price is there at once in the new one.
    expect(model.MWScripList[0]?.LTP).toBe('98.00');

    // This price is published but not yet taken up when the screen is left. The row must stay at
    // 98.00 and nothing may remain subscribed.
    price('BETA', '99.00');
    model.Deactivate();
    await settled();
    expect([live, model.MWScripList[0]?.LTP]).toEqual([[], '98.00']);
  });

  it('take up the alerts that were set while another screen was open', async () => {
    await open();
    model.Deactivate();
    // The colour changes only after the rows were made, so only the second `Activate` can bring it
    // in. Nothing is awaited before the check: the rows must have it at once.
    const colourOf = vi.spyOn(Alerts, 'colourOf').mockReturnValue('AlertClass-orange');
    model.Activate();
    expect(model.MWScripList[0]?.AlertColor).toBe('AlertClass-orange');
    colourOf.mockRestore();
  });

  it('the one that a client without a preference sees first is what the preferences propose', async () => {
    services.answer('GetMyHoldingScriptForApps', scripReply());
    // `open` is not used here because it sets a default profile, and this client must have none.
    Object.assign(Global.User, { QCToken: 'token', ExchangeAllowedVal: '1$2', MYSTOCK_EXISTS: '1' });
    fn_InitializeExchManager();
    model.Activate();
    await settled(80);
    expect([shown(), Global.Constants.C_S_PREFERENCE_PROFILEID]).toEqual([['ALPHA', 'BETA'], '11']);
  });

  it('a late reply neither replaces the list on show nor is taken for it', async () => {
    await open();
    let reply!: (reply: WebServiceResponse) => void;
    // The reply for list 12 is held back while the client returns to list 11. When it comes, the
    // rows must not change, but its content is kept: choosing 12 afterwards shows DELTA without a
    // wait.
    lists[12] = new Promise((resolve) => (reply = resolve));
    model.LoadSelectedProfile(profile('12'));
    expect(model.shownState).toBe('loading');
    model.LoadSelectedProfile(profile('11'));
    reply(scripReply(record('DELTA')));
    await settled(20);
    expect(shown()).toEqual(['ALPHA', 'BETA']);
    model.LoadSelectedProfile(profile('12'));
    expect(shown()).toEqual(['DELTA']);
  });

  it('a scrip that is added while the list is under way is not lost', async () => {
    let reply!: (reply: WebServiceResponse) => void;
    lists[11] = new Promise((resolve) => (reply = resolve));
    await open();
    addToContent('11', record('DELTA'));
    // The newer answer is put in place before the held reply is let go. That reply knows only
    // ALPHA; taken as the whole content, it would lose DELTA.
    lists[11] = scripReply(record('ALPHA'), record('DELTA'));
    reply(scripReply(record('ALPHA')));
    await settled(20);
    expect(shown()).toEqual(['ALPHA', 'DELTA']);
  });

  it('are read again on a new day, and stay on show until then', async () => {
    Object.assign(Global.User, { HarnMgrDate: new Date(2027, 0, 28, 9), loggedInAt: Date.now() });
    // OLD and NEW both have token 14 in segment 2 and differ in name and expiry, as when a token
    // passes to another contract.
    const contract = (name: string, expiry: string) =>
      record('DELTA', 2).replace('DELTA', name).replace('33=', `33=${expiry}`);
    lists[12] = scripReply(record('BETA'), contract('OLD', '28JAN2027'));
    await open();
    model.LoadSelectedProfile(profile('12'));
    await settled(20);
    const [beta] = model.MWScripList;

    let reply!: (reply: WebServiceResponse) => void;
    lists[12] = new Promise((resolve) => (reply = resolve));
    lists[11] = scripReply(record('ALPHA'));
    const asked = collect('MTLREQ');
    beginDay();
    await settled(20);
    // The reply is still held back, and the rows of the day before remain instead of an empty
    // screen.
    expect(shown()).toEqual(['BETA', 'OLD']);
    // The new contract has the token of the old one, and a price of its own.
    reply(scripReply(record('BETA'), contract('NEW', '29APR2027')));
    await settled(20);
    expect([shown(), model.MWScripList[0]]).toEqual([['BETA', 'NEW'], beta]);
    // Only the contract is released and asked for again, although its token is the same; BETA
    // keeps its row and its subscription.
    expect(asked).toMatchObject([{ OperationType: 2 }, { OperationType: 1, ScripList: [{ Token: '14' }] }]);

    model.LoadSelectedProfile(profile('11'));
    // List 11 was not on show when the day began. It appears at once with its old content and is
    // corrected when the reply is there.
    expect(shown()).toEqual(['ALPHA', 'BETA']);
    await settled(20);
    expect(shown()).toEqual(['ALPHA']);
  });

  it('a scrip that the server has added without a word about it is there when the list is next shown', async () => {
    await open();
    lists[11] = scripReply(record('ALPHA'), record('BETA'), record('DELTA'));
    // The empty text tells that something was added but not what. The kept content can then no
    // longer be relied on, and the next `Activate` has to load the list.
    addToContent('11', '');
    model.Activate();
    await settled(20);
    expect(shown()).toEqual(['ALPHA', 'BETA', 'DELTA']);
  });

  it('holdings that a trade changes while they are under way are asked for again', async () => {
    const replies: ((reply: WebServiceResponse) => void)[] = [];
    services.answer('GetMyHoldingScriptForApps', () => new Promise((resolve) => replies.push(resolve)));
    await open();
    model.LoadSelectedProfile(profile('300'));
    await settled();
    // The message arrives while the first request for the holdings is open, so that reply may be
    // out of date.
    publishPart('OLRES', { MsgCode: '124' });
    await settled();
    replies[0]!(scripReply(record('ALPHA')));
    await settled(20);
    // The first reply is not shown: the state stays 'loading' until the second one brings DELTA as
    // well.
    expect(model.shownState).toBe('loading');
    replies[1]!(scripReply(record('ALPHA'), record('DELTA')));
    await settled(20);
    expect(shown()).toEqual(['ALPHA', 'DELTA']);
  });

  it("a reply that comes after the client has left is no part of the next one's lists", async () => {
    let reply!: (reply: WebServiceResponse) => void;
    lists[11] = new Promise((resolve) => (reply = resolve));
    await open();
    // Another user takes over while the reply is under way. It must reach neither the rows nor
    // `Global.MWScripList`, where the next client would find it.
    Global.User = Object.assign(new fn_User(), { QCToken: 'next' });
    reply(scripReply(record('ALPHA')));
    await settled(20);
    expect([shown(), Global.MWScripList.getItem('11')]).toEqual([[], undefined]);
  });

  it('a list that could not be loaded is tried again when the network returns', async () => {
    lists[11] = { ResponseStatus: false };
    await open();
    expect(model.shownState).toBe('failed');
    // The list now loads but has no scrips. The state must become 'empty', which is something
    // other than 'failed'.
    lists[11] = scripReply();
    Global.pubsub.publish('NW:SWITCH', true);
    await settled(20);
    expect(model.shownState).toBe('empty');
    model.LoadSelectedProfile(profile('12'));
    await settled(20);
    expect(shown()).toEqual(['BETA', 'DELTA']);
  });

  it('a list that was never loaded is neither empty nor edited', async () => {
    lists[11] = lists[12] = { ResponseStatus: false };
    await open();
    // List 11 is on show at first, so starting with 12 makes each step a real change of list. A
    // draft of a list that was never loaded could be saved over the true content, hence `edit`
    // stays null.
    for (const id of ['12', '11']) {
      model.LoadSelectedProfile(profile(id));
      await settled(20);
      model.showReorder();
      expect([model.shownState, model.edit]).toEqual(['failed', null]);
    }
  });

  it('a list that is sorted by price is put in order once its prices are there', async () => {
    sortOfWatchLists.store({ column: 2, order: 'DESC' });
    await open();
    // While only ALPHA has a price, the order of the list stands. With BETA at 99.00 against
    // 98.00, both can be compared and BETA goes first.
    price('ALPHA', '98.00');
    await settled(150);
    expect(shown()).toEqual(['ALPHA', 'BETA']);
    price('BETA', '99.00');
    await settled(150);
    expect(shown()).toEqual(['BETA', 'ALPHA']);
  });

  it('the chosen order comes back with each list, until one is put in order by hand', async () => {
    sortOfWatchLists.store({ column: 1, order: 'DESC' });
    services.answer('SaveMarketWatchProfile', answer('0'));
    await open();
    expect(shown()).toEqual(['BETA', 'ALPHA']);

    model.showReorder();
    // Sorted down, the rows are BETA, ALPHA; the move makes them ALPHA, BETA. If the stored sort
    // still applied after the save, the last check would find BETA first again.
    model.edit!.ReorderItemTempMWScripList(0, 1);
    // The second call ends edit mode and, as there are changes, asks whether to save them.
    model.showReorder();
    await press(yes);
    expect(texts()).toEqual(['Watchlist updated successfully.']);
    model.Deactivate();
    model.Activate();
    await settled(20);
    expect(shown()).toEqual(['ALPHA', 'BETA']);
  });
});

// The holdings have id 300 and come first, even if the text is empty. A part without a name, such
// as the 9 in the first case, gives no list.
it.each([
  ['11|TECH$9$12|BANKS', '300 11 12'],
  ['5|A$-1|x$7|C', '300 100 7'],
  ['', '300'],
])('the lists "%s" stand behind the holdings', (text, ids) => {
  expect(
    takeProfileList(text)
      .map(({ ProfileId }) => ProfileId)
      .join(' '),
  ).toBe(ids);
});

it('a column sorts up, then down, and then the scrips stand as in the list again', async () => {
  lists[11] = scripReply(record('BETA'), record('DELTA'), record('ALPHA'));
  await open();
  // Three clicks on one column: up, down, and back to the list's own order, which here is neither
  // of the sorted ones.
  const orders = [1, 1, 1].map((column) => {
    model.ClickOnHeader(column);
    return shown().join(' ');
  });
  expect(orders).toEqual(['ALPHA BETA DELTA', 'DELTA BETA ALPHA', 'BETA DELTA ALPHA']);
  // Showing the list again must not bring the sort back.
  model.Activate();
  expect(shown()).toEqual(['BETA', 'DELTA', 'ALPHA']);
});

describe('edit mode', () => {
  it('keeps a scrip that was added elsewhere when the changes are dropped', async () => {
    await open();
    model.showReorder();
    model.edit!.ReorderItemTempMWScripList(0, 1);
    const Scrip = Object.assign(new fn_Scrip(), { Symbol: 'DELTA' });
    Object.assign(Scrip.ScripDet, { MktSegId: 1, Token: '14' });
    // DELTA is added to the list itself while a draft is open. Dropping the draft undoes the move
    // but not the addition, which stands in front.
    Global.pubsub.publish('WTLSTADD', { ProfileId: '11', Scrip });
    await settled();
    model.showReorder();
    await press(no);
    expect(shown()).toEqual(['DELTA', 'ALPHA', 'BETA']);
  });

  it('saves what the client has done, though the list is loaded again meanwhile', async () => {
    services.answer('SaveMarketWatchProfile', answer('0'));
    await open();
    let reply!: (reply: WebServiceResponse) => void;
    lists[11] = new Promise((resolve) => (reply = resolve));
    // Without kept content `Activate` has to load the list again, and its reply is held back while
    // the client already edits the old rows.
    Global.MWScripList.clear();
    model.Activate();
    model.showReorder();
    model.edit!.ReorderItemTempMWScripList(0, 1);
    reply(scripReply(record('ALPHA'), record('BETA'), record('DELTA')));
    await settled(20);
    // DELTA came with the reply during the edit. The draft does not show it, but the save must
    // include it, behind the rows that the client has moved; otherwise saving would delete it.
    expect(shown()).toEqual(['BETA', 'ALPHA']);
    model.showReorder();
    await press(yes);
    expect(services.sent('SaveMarketWatchProfile')[0]).toContain('|1=1$7=12|1=1$7=11|1=1$7=14|');
    expect(shown()).toEqual(['BETA', 'ALPHA', 'DELTA']);
  });

  it('a scrip that is taken out of a sorted list leaves the others where they stand in the list', async () => {
    services.answer('SaveMarketWatchProfile', answer('0'));
    lists[11] = scripReply(record('BETA'), record('DELTA'), record('ALPHA'));
    await open();
    model.sortBy({ column: 1, order: 'ASC' });
    model.showReorder();
    // The index counts in the sorted rows ALPHA, BETA, DELTA, so 2 is DELTA. The save still has
    // BETA before ALPHA, as in the list, while the screen stays sorted.
    model.edit!.tempDeleteMWScripList(2);
    model.showReorder();
    await press(yes);
    expect(services.sent('SaveMarketWatchProfile')[0]).toContain('|1=1$7=12|1=1$7=11|');
    expect(shown()).toEqual(['ALPHA', 'BETA']);
  });

  it("leaves the broker's default list alone, whatever its id", async () => {
    // The default list is recognised by its name here, as the value is TECH and not the id 11.
    Global.dConfigMaster.DEFAULT_PROFILE_VALUE = 'TECH';
    await open();
    model.showReorder();
    model.edit!.ReorderItemTempMWScripList(0, 1);
    expect([model.IsShuffle, texts()]).toEqual([false, ['Cannot rearrange default profile']]);
  });

  it('saves what the client may not see at present too', async () => {
    services.answer('SaveMarketWatchProfile', answer('0'));
    await open();
    model.showReorder();
    model.edit!.tempDeleteMWScripList(0);
    model.showReorder();
    await press(yes);
    // ALPHA was deleted, yet GAMMA of segment 3, which the client cannot see, is sent along with
    // BETA. A save replaces the list, so leaving GAMMA out would lose it.
    expect(services.sent('SaveMarketWatchProfile')[0]).toContain(
      '|64=117|83=11|84=TECH|1=1$7=12|1=3$7=13|509=|507=',
    );
    expect([shown(), live]).toEqual([['BETA'], ['BETA']]);
  });

  // In the last case the server would accept the save, so only the client's answer can bring the
  // rows back.
  it.each<[string, number, WebServiceResponse | Error]>([
    ['refused', yes, answer('1')],
    ['not answered', yes, new Error('offline')],
    ['not wanted', no, answer('0')],
  ])('brings the rows back when the save is %s', async (_, button, reply) => {
    services.answer('SaveMarketWatchProfile', reply);
    await open();
    model.showReorder();
    model.edit!.ReorderItemTempMWScripList(1, 0);
    expect(shown()).toEqual(['BETA', 'ALPHA']);
    model.showReorder();
    await press(button);
    expect([shown(), model.edit]).toEqual([['ALPHA', 'BETA'], null]);
  });

  it('asks before another list is shown', async () => {
    await open();
    model.showReorder();
    model.edit!.ReorderItemTempMWScripList(1, 0);
    model.LoadSelectedProfile(profile('12'));
    // Until the question is answered, the draft stays on show and list 12 is not opened.
    expect([shown(), texts()]).toEqual([['BETA', 'ALPHA'], [expect.stringContaining('save the changes?')]]);
    await press(no);
    expect([shown(), model.edit]).toEqual([['BETA', 'DELTA'], null]);
  });

  it('leaves the holdings as they are, and the last scrip of a list', async () => {
    lists[11] = scripReply(record('ALPHA'));
    services.answer('GetMyHoldingScriptForApps', scripReply(record('ALPHA'), record('BETA')));
    await open();
    // List 11 has a single scrip, so the deletion is refused for that reason. On the holdings it
    // is refused because of the kind of list, although there are two scrips.
    model.deleteItem(0);
    model.LoadSelectedProfile(profile('300'));
    await settled(20);
    model.deleteItem(0);
    model.showReorder();
    model.edit!.ReorderItemTempMWScripList(0, 1);
    expect(texts()).toEqual([
      'Atleast one scrip is required.',
      'Cannot remove scrip from system profile.',
      'Cannot rearrange default profile',
    ]);
    expect(shown()).toEqual(['ALPHA', 'BETA']);
  });
});

it('two scrips that are deleted at once leave the list and what is kept of it; a refused one returns', async () => {
  // GAMMA is in segment 1 here, unlike in the default lists, so the client sees it and can try to
  // delete it.
  lists[12] = scripReply(record('ALPHA'), record('BETA'), record('DELTA'), record('GAMMA'));
  services.answer('DeleteMarketWatchProfileScrip', (text) => {
    // Token 13 is GAMMA, whose deletion the server refuses. Other deletions succeed, and the
    // server's list changes along with them.
    if (text.includes('7=13')) return answer('1');
    lists[12] = scripReply(record('BETA'), record('GAMMA'));
    return answer('0');
  });
  await open();
  model.LoadSelectedProfile(profile('12'));
  await settled(20);
  model.deleteItem(2);
  // Sent before the first deletion is answered. Row 2 was DELTA, and taking it out leaves ALPHA in
  // row 0.
  model.deleteItem(0);
  model.Activate();
  await settled(20);
  expect(shown()).toEqual(['BETA', 'GAMMA']);
  // Reading the list again must not bring back a deleted scrip from kept content.
  model.reload();
  expect(shown()).toEqual(['BETA', 'GAMMA']);
  model.deleteItem(1);
  // The row goes at once, before the server has answered, and returns with a message when the
  // deletion is refused.
  expect(shown()).toEqual(['BETA']);
  await settled(20);
  expect([shown(), texts()]).toEqual([['BETA', 'GAMMA'], ['Watchlist not updated successfully.']]);
});

describe("a guest's list", () => {
  const onDevice = (...symbols: string[]) =>
    DeviceWatchList.write(symbols.map((symbol) => ({ MktSegId: 1, Token: String(tokens[symbol]) })));

  it('stands in its own order, without expired scrips, also when it loads behind another tab', async () => {
    onDevice('BETA', 'ALPHA', 'DELTA');
    // The broker's order differs from the stored one, which must win. DELTA is flagged as expired
    // and leaves the stored list too.
    const reply = [record('ALPHA'), record('BETA'), `${record('DELTA')}$701=1`].join('|');
    services.answer('GetDeviceWatchListDetails', answer(reply));
    model.Activate();
    // The screen is left while the request is open. The load goes on, so the rows are there at the
    // next `Activate`, and one request is enough.
    model.Deactivate();
    await settled(20);
    model.Activate();
    expect(shown()).toEqual(['BETA', 'ALPHA']);
    expect(DeviceWatchList.read()).toHaveLength(2);
    expect(services.sent('GetDeviceWatchListDetails')).toEqual(['5015=HTML5|1=1$7=12|1=1$7=11|1=1$7=14|']);
  });

  it('is rearranged and shortened on the device', async () => {
    onDevice('ALPHA', 'BETA', 'GAMMA');
    // GAMMA gets no record and is not on show, but stays stored. After the save it stands behind
    // the two that were swapped: 12, 11, 13.
    services.answer('GetDeviceWatchListDetails', answer(`${record('ALPHA')}|${record('BETA')}`));
    model.Activate();
    await settled(20);
    model.showReorder();
    model.edit!.ReorderItemTempMWScripList(0, 1);
    model.showReorder();
    await press(yes);
    expect(DeviceWatchList.read().map(({ Token }) => Token)).toEqual(['12', '11', '13']);
    model.deleteItem(0);
    // Row 0 is BETA after the swap, so token 12 goes, and the unseen GAMMA is still kept.
    expect(DeviceWatchList.read().map(({ Token }) => Token)).toEqual(['11', '13']);
    expect(ViewGlobal.LocalStorage.get('_DeviceWatchList')).toContain('"13"');
  });
});
