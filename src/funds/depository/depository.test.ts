import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { openDialogs } from '@/core/services/dialogs';
import { endSession } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import type { PageOverApp } from '@/platform/pageOverApp';
import { eventually, type FakeServices } from '@/testing/fakeServices';
import { lastAlert, lastQuestion, startTrading } from '@/testing/orderForm';
import { fn_HoldingViewViewModel } from './fn_HoldingViewViewModel';
import { errorOf, type HoldKind } from './holdRequest';
import { type DPHoldingRow, readDepositoryHoldings } from './holdingRow';
import { submitHold } from './sendHold';
import { BuySellClick } from './tradeShares';
import { openToConfirm, unconfirmed } from './unconfirmed';

const row = (name: string, blocked: number, available: number) =>
  [
    '',
    '',
    '',
    '',
    '',
    '',
    name,
    `INE${name}`,
    blocked + available,
    blocked,
    available,
    '',
    0,
    0,
    0,
    '0.004',
  ].join('|');

/** The same with the scrip that it is. */
const known = (name: string, segment: number) =>
  [row(name, 10, 0), 1, '', segment, `1^${name}^XX^^^EQ^EQUITIES`].join('|');

const bankIds = ['HDFC', 'SHCIL', 'UCOHOLDSYNC', 'ING', 'VOSK', 'PNB'];

const banks = {
  Table: bankIds.map((id) => ({ sDPBankId: id, sDPBankName: `${id} Bank` })),
  Table1: bankIds.map((id) => ({
    sDPBankId: id,
    BeneficiaryId: `b-${id}`,
    ClientBeneficiaryId: `c-${id}`,
  })),
  Table2: [{ NewZentraLink: 'https://broker.test/' }],
};

const answered = (ResponseString: string, more = {}) => ({ ResponseStatus: true, ResponseString, ...more });

let services: FakeServices;
let model: fn_HoldingViewViewModel;
beforeEach(async () => {
  services = startTrading({}, { DISPLAY_MAPPED_DP_BANK: 'ON' });
  services.answer('getDPBankAndClientBeneficiaryId', answered(JSON.stringify(banks)));
  services.answer('GetDPDetails', answered([row('ASTERA', 10, 80), row('CALDERA', 0, 5)].join('$')));
  model = new fn_HoldingViewViewModel();
  await model.Initialize();
});

const sentFields = (method: string) =>
  services.sent(method).map((text) => decodeURIComponent(text).split('|'));

async function submit(kind: HoldKind, all = false): Promise<void> {
  const submitted = submitHold(model, kind, all);
  await Promise.resolve();
  lastQuestion().answer(true);
  await submitted;
}

const entered = (Quantity: string, chkBoxHold = true, balance = 100) =>
  ({ Quantity, chkBoxHold, nAvailDPBalanceQty: balance, nBlockQty: balance }) as DPHoldingRow;

it.each<[string, DPHoldingRow, boolean, string]>([
  [
    'too much',
    entered('101'),
    false,
    'Quantity to Hold should not be greater than Available DP Balance Quantity',
  ],
  ['no number', entered('1.5'), false, 'Please enter valid quantity'],
  ['nothing', entered(''), false, 'Please enter quantity'],
  ['zero', entered('0'), false, 'Please enter valid quantity.'],
  ['what is not ticked', entered('5', false), false, 'Please check for hold request.'],
  ['all of nothing', entered('', true, 0), true, 'Quantity to Hold not available.'],
  ['all', entered(''), true, ''],
  ['a part', entered('100'), false, ''],
])('checks a hold of %s', (_what, holding, all, message) => {
  expect(errorOf(holding, 'hold', all)).toBe(message);
});

it('holds the ticked shares of the account on show, whatever the filter names by then', async () => {
  services.answer('ProcessDPHoldRequest', answered(row('ASTERA', 90, 0)));
  Object.assign(model.rowsOnShow[0]!, { chkBoxHold: true, Quantity: '50' });
  model.DPBankSel = model.DPBankList[1];
  model.DPBankSelectionChanged();
  await submit('hold');
  const [fields] = sentFields('ProcessDPHoldRequest');
  expect(fields!.slice(9)).toEqual(['HDFC', 'b-HDFC', 'c-HDFC', '1,8', 'ASTERA$INEASTERA$50', 'KOVA']);
  expect(model.rowsOnShow.map(({ nBlockQty }) => nBlockQty)).toEqual([90]);
  expect(lastAlert()).toBe('[PG32]');
});

it.each([
  ['in words', 'Hold request accepted', 'Hold request accepted'],
  ['with rows that nobody can read', 'ASTERA|90', '[PG32]'],
])('shows the shares as they are after a hold that is answered %s', async (_how, answer, told) => {
  services.answer('ProcessDPHoldRequest', answered(answer));
  services.answer('GetDPDetails', answered(row('ASTERA', 90, 0)));
  Object.assign(model.rowsOnShow[0]!, { chkBoxHold: true, Quantity: '80' });
  await submit('hold');
  expect(lastAlert()).toBe(told);
  await eventually(() => expect(model.rowsOnShow.map(({ nBlockQty }) => nBlockQty)).toEqual([90]));
});

it('says that the shares could not be read where no row of the answer can', async () => {
  await choose('SHCIL', 'ASTERA|90');
  expect(model.state).toBe('failed');
});

it('tells why the shares could not be read only who has asked for them', async () => {
  services.answer('GetDPDetails', { ResponseStatus: false, ResponseString: 'Closed at night' });
  Global.pubsub.publish('NewDay');
  await eventually(() => expect([model.isOld, model.refusal]).toEqual([true, 'Closed at night']));
  expect([model.rowsOnShow.length, vi.mocked(Global.Popup.showAlert).mock.calls]).toEqual([2, []]);
  await model.doRefresh();
  expect(lastAlert()).toBe('Closed at night');
});

it('keeps the account that was chosen while the banks were read again', async () => {
  const Table1 = banks.Table1.filter(({ sDPBankId }) => sDPBankId !== 'HDFC');
  services.answer('getDPBankAndClientBeneficiaryId', answered(JSON.stringify({ ...banks, Table1 })));
  model = new fn_HoldingViewViewModel();
  await model.Initialize();
  expect(model.account).toBeUndefined();
  const reading = model.doRefresh();
  model.DPBankSel = model.DPBankList[1];
  model.DPBankSelectionChanged();
  await reading;
  expect(sentFields('GetDPDetails').at(-1)!.slice(9, 12)).toEqual(['SHCIL', 'b-SHCIL', 'c-SHCIL']);
});

it('keeps what was entered since a hold was sent when the shares are read again, and nothing of that hold', async () => {
  const rows = (held: number) => [row('ASTERA', held, 90 - held), row('CALDERA', 0, 5), row('CALDERA', 0, 9)];
  await choose('HDFC', rows(10).join('$'));
  let answer = (_reply: object) => {};
  services.answer('ProcessDPHoldRequest', () => new Promise((resolve) => (answer = resolve)));
  const entries = () => model.rowsOnShow.map(({ chkBoxHold, Quantity }) => (chkBoxHold ? Quantity : '–'));
  Object.assign(model.rowsOnShow[0]!, { chkBoxHold: true, Quantity: '50' });
  const submitted = submit('hold');
  await eventually(() => expect(services.sent('ProcessDPHoldRequest')).toHaveLength(1));
  Object.assign(model.rowsOnShow[2]!, { chkBoxHold: true, Quantity: '7' });
  await model.doRefresh();
  expect(entries()).toEqual(['50', '–', '7']);
  answer(answered(rows(60).join('$')));
  await submitted;
  expect([entries(), model.rowsOnShow[0]!.nBlockQty]).toEqual([['–', '–', '7'], 60]);
});

it('reads quantities with parts of a unit, and holds whole ones', async () => {
  await choose('HDFC', row('FUND', 0, 0).replace('|0|0|0|', '|1,50,012.500|0|1,50,012.500|'));
  expect(model.rowsOnShow[0]!.nFreeDPBalanceQty).toBe(150012.5);
  services.answer('ProcessDPHoldRequest', answered(''));
  model.chkBoxAllHold = true;
  await submit('hold', true);
  expect(sentFields('ProcessDPHoldRequest')[0]![13]).toBe('FUND$INEFUND$150012');
});

it('sends nothing after a no, and nothing twice', async () => {
  model.chkBoxAllHold = true;
  const first = submitHold(model, 'hold', true);
  await submitHold(model, 'hold', true);
  lastQuestion().answer(false);
  await first;
  expect(services.sent('ProcessDPHoldRequest')).toEqual([]);
});

it('sends nothing when the network is lost while the client is asked', async () => {
  onTestFinished(() => void (ViewGlobal.isNetworkAvailable = true));
  model.chkBoxAllHold = true;
  const submitted = submitHold(model, 'hold', true);
  ViewGlobal.isNetworkAvailable = false;
  lastQuestion().answer(true);
  await submitted;
  expect(services.sent('ProcessDPHoldRequest')).toEqual([]);
  expect(lastAlert()).toContain('offline');
});

/** Shows what the bank with this id answers with. */
async function choose(bankId: string, text: string): Promise<void> {
  services.answer('GetDPDetails', answered(text));
  model.DPBankSel = model.DPBankList.find(({ sDPBankId }) => sDPBankId === bankId);
  model.DPBankSelectionChanged();
  await model.GetDPDetails();
}

it('gives the first of two rows with the same scrip live prices', async () => {
  await choose('VOSK', [known('ASTERA', 1), known('ASTERA', 1)].join('$'));
  const Scrip = Object.assign(new fn_ScripKey(), { MktSegId: 1, Token: '1' });
  Global.pubsub.publish('MTLRES', Object.assign(new fn_MultiTouchLineResponse(), { Scrip, LTP: '110.00' }));
  await eventually(() => expect(model.rowsOnShow.map(({ LTP }) => LTP)).toEqual([110, 0]));
});

it('trades no share of an exchange that it does not know', async () => {
  await choose('VOSK', [known('ASTERA', 8), known('ELSEWHERE', 7)].join('$'));
  const [onBSE, elsewhere] = model.rowsOnShow;
  BuySellClick('SELL', elsewhere!);
  expect(lastAlert()).toBe('LTP details not available');
  expect(ViewGlobal.State.go).not.toHaveBeenCalled();
  BuySellClick('SELL', onBSE!);
  await eventually(() => expect(ViewGlobal.SharedObject).toContain('200=BSE'));
});

it('takes the answer of a bank that it does not know for no page', async () => {
  const open = vi.spyOn(Device, 'openPageOverApp').mockReturnValue(undefined);
  model.DPBankSel = model.DPBankList[3];
  model.DPBankSelectionChanged();
  await model.GetDPDetails();
  expect([open.mock.calls, model.rowsOnShow, model.isUnknownBank]).toEqual([[], [], true]);
});

it('goes on with a release after a warning, once at most', async () => {
  const warning = answered('data|of|warning', { ResponseObject: 'Take care' });
  services.answer('ProcessDPReleaseRequest', warning);
  Object.assign(model.rowsOnShow[0]!, { chkBoxHold: true });
  await submit('release', true);
  const ends = sentFields('ProcessDPReleaseRequest').map((fields) => fields.slice(13).join('|'));
  expect(ends).toEqual(['ASTERA$INEASTERA$10|KOVA|false|', '|KOVA|true|data*#*of|warning']);
});

it('says that it is not known what became of a hold without an answer, and reads again', async () => {
  services.answer('ProcessDPHoldRequest', new Error('no network'));
  model.chkBoxAllHold = true;
  await submit('hold', true);
  expect(lastAlert()).toContain(
    'your hold of shares of 2 companies may have arrived. Look under “Transaction Report”',
  );
  await eventually(() => expect(services.sent('GetDPDetails')).toHaveLength(2));
});

it.each([
  ['at the shares', () => {}],
  ['elsewhere', () => model.release()],
])(
  'says %s that a hold is to be confirmed on the page of a bank, and opens it with a tap',
  async (_where, go) => {
    vi.spyOn(Device, 'on').mockReturnValue();
    const open = vi.spyOn(Device, 'openBrowser').mockReturnValue();
    const popup = vi.spyOn(ViewGlobal.Popup, 'show');
    await choose('PNB', 'data of the page');
    model.show(readDepositoryHoldings(row('ASTERA', 0, 50), ''));
    open.mockClear();
    services.answer('ProcessDPHoldRequest', answered('data of the hold'));
    model.chkBoxAllHold = true;
    const submitted = submit('hold', true);
    go();
    await eventually(() => expect(popup).toHaveBeenCalledOnce());
    expect(popup.mock.lastCall![0].text).toContain(
      'Your hold of 50 ASTERA is to be confirmed on the page of PNB Bank.',
    );
    expect([open.mock.calls, vi.mocked(Global.Popup.showAlert).mock.calls]).toEqual([[], []]);
    openDialogs.at(-1)!.close(2);
    await submitted;
    expect(open.mock.lastCall?.[0]).toContain('dpreq=data%20of%20the%20hold');
    expect(unconfirmed.size).toBe(0);
  },
);

it('keeps the way to the page of a bank for a client who wants to confirm later, in his session only', async () => {
  vi.spyOn(Device, 'on').mockReturnValue();
  const open = vi.spyOn(Device, 'openBrowser').mockReturnValue();
  await choose('PNB', 'data of the page');
  services.answer('ProcessDPHoldRequest', answered('data of the hold'));
  for (const isEnded of [false, true]) {
    model.show(readDepositoryHoldings(row('ASTERA', 0, 50), ''));
    model.chkBoxAllHold = true;
    const submitted = submit('hold', true);
    await eventually(() => expect(unconfirmed.size).toBe(1));
    openDialogs.at(-1)!.close(1);
    await submitted;
    open.mockClear();
    if (isEnded) endSession();
    for (const one of unconfirmed) await openToConfirm(model, one);
    expect([open.mock.calls.length, unconfirmed.size]).toEqual([isEnded ? 0 : 1, 0]);
  }
});

it('reads the balances again once a hold has ended that was begun on an earlier visit', async () => {
  let answer = (_reply: object) => {};
  services.answer('ProcessDPHoldRequest', () => new Promise((resolve) => (answer = resolve)));
  model.chkBoxAllHold = true;
  const submitted = submit('hold', true);
  model.release();
  model = new fn_HoldingViewViewModel();
  await model.Initialize();
  services.answer('GetDPDetails', answered(row('ASTERA', 90, 0)));
  answer(answered(row('ASTERA', 90, 0)));
  await submitted;
  await eventually(() => expect(model.rowsOnShow.map(({ nBlockQty }) => nBlockQty)).toEqual([90]));
});

it("reads what a bank's page has shown as soon as that is over, and shows nothing of another account", async () => {
  let close = () => {};
  const page: PageOverApp = {
    markupOf: () => Promise.resolve('EMBERON_LOADING_COMPLETED'),
    close: () => close(),
    closed: new Promise((resolve) => (close = resolve)),
  };
  const open = vi.spyOn(Device, 'openPageOverApp').mockReturnValue(page);
  services.answer('GetDPDetails', answered('page?of=bank'));
  services.answer('GetUsersDPDetailsFromDB', answered(row('JALTECH', 0, 1)));
  model.DPBankSel = model.DPBankList[2];
  model.DPBankSelectionChanged();
  await model.GetDPDetails();
  expect([model.rowsOnShow, model.isOnBankPage]).toEqual([[], true]);
  expect(open.mock.lastCall?.[0]).toBe('https://broker.test/DPGateway/page?of=bank');
  await eventually(() => expect(model.rowsOnShow.map(({ ScripName }) => ScripName)).toEqual(['JALTECH']));
  expect(Global.Popup.showAlert).not.toHaveBeenCalled();
});
