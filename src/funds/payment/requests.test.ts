/*
 * Exercises the screens that move or report money against a fake broker: pay-outs, allocations
 * between products, cancellations, reports and product priorities. A fresh set of services is
 * started before each test, with one bank and a default account. Tests then set the broker's
 * answers, drive a view model as a client would, and compare the requests sent with what the form
 * shows. Many hold an answer back to see what happens if the client types, leaves or logs off
 * meanwhile. Global outlives a test, so flags set on it are put back by hand.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { today, writeDay } from '@/core/days';
import { Global } from '@/core/Global';
import { isLocked } from '@/core/instruct';
import { endSession } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, type FakeServices, settled } from '@/testing/fakeServices';
import { lastAlert, lastQuestion, startTrading } from '@/testing/orderForm';
import { fn_FundAllocationWithdrawalViewModel } from './fn_FundAllocationWithdrawalViewModel';
import { fn_FundWithdrawalCancellationModel } from './fn_FundWithdrawalCancellationModel';
import { fn_LedgerReportViewModel } from './fn_LedgerReportViewModel';
import { fn_PGFundsReportViewModel } from './fn_PGFundsReportViewModel';
import { fn_PrioritySettings } from './fn_PrioritySettings';
import { fn_ToClientAccountViewModel } from './fn_ToClientAccountViewModel';
import { paymentPlace } from './lastPayment';
import { layOut } from './PaymentReport';
import { TFCtrl } from './TFCtrl';

/**
 * The broker packs its tables as JSON text inside ResponseString, so the content is turned into a
 * string here.
 */
const json = (content: object) => ({ ResponseStatus: true, ResponseString: JSON.stringify(content) });
/**
 * Requests are compared by position, one array per request, split at "|". services is read when
 * the helper is called, after beforeEach has set it.
 */
const fieldsOf = (method: string) => services.sent(method).map((text) => text.split('|'));

let services: FakeServices;
beforeEach(() => {
  services = startTrading({ UserId: 'AB1234', GroupId: 'HO' }, { PG_TOCLIENTACCOUNT_BANK_SELECTION: 'ON' });
  // The first entry of a list is a prompt, so the tests pick real rows from index 1.
  const banks = ['Select Bank', 'MERU'].map((name) => ({ sMasterBankId: name, sBankName: name }));
  services.answer(
    'GetBankListForSelectedProduct',
    json({ Table1: banks, Table2: [{ PGDefaultBank: 'MERU|A/2|C' }] }),
  );
  // The default "MERU|A/2|C" above names the third of these, so a form that applies it ends with
  // A/2 and not with A1.
  const accounts = ['Select Bank Account', 'A1', 'A/2'].map((sAccountNo) => ({ sAccountNo }));
  services.answer('GetBankAccountList', json({ Table1: accounts }));
});

/** Answers the question that a money request asks first. */
async function answering(yes: boolean, act: () => Promise<void>): Promise<void> {
  // Not awaited yet: act can't finish before its question is answered. One turn of the microtask
  // queue lets it get as far as asking.
  const done = act();
  await Promise.resolve();
  lastQuestion().answer(yes);
  await done;
}

/** Lets the broker say yes to a request only when the test does. */
function answerLater(method: string): () => void {
  // Does nothing until a request arrives and puts its own resolver here. Tests therefore wait for
  // the request to be sent before they answer.
  let answer = () => {};
  services.answer(
    method,
    () =>
      new Promise((resolve) => (answer = () => resolve({ ResponseStatus: true, ResponseString: 'Done' }))),
  );
  // Returning answer itself would hand out the empty function from the start; the wrapper looks it
  // up when it is called.
  return () => answer();
}

it('asks for a pay-out once, as the form said when the client was asked', async () => {
  // The index becomes the id, so "Trading" has id 1 and shows up as "1" in the request below.
  const products = ['Select Product', 'Trading'].map((sProductName, sProductId) => ({
    sProductId,
    sProductName,
  }));
  services.answer('GetPGProducts', json({ Table: products }));
  const form = new fn_ToClientAccountViewModel();
  await form.Initialize();
  form.PGProductId = form.ProductList[1];
  await form.ProductSelectionChanged();
  await form.SubmitRequest();
  // The bank isn't complained about because the default has filled it in; the amount is the first
  // thing missing.
  expect(form.error).toEqual({ field: 'amount', text: 'Please enter amount' });

  Object.assign(form, { Amount: '250.50', Narration: 'Fees 1/2 | school' });
  // After a no, nothing may have been sent, although the question was asked.
  await answering(false, () => form.SubmitRequest());
  expect(services.sent('SubmitToClientAccountRequest')).toEqual([]);
  expect(Global.Popup.ask).toHaveBeenCalledWith('To Client Account', expect.any(String), {
    about: '₹250.50 to MERU, A/2',
  });

  // With the request lost and a list that tells nothing, the result of the pay-out stays unknown.
  services.answer('SubmitToClientAccountRequest', new Error('no network'));
  services.answer('getFundWithdrawalCancellationTable', { ResponseObject: '' });
  await answering(true, async () => {
    // Three things happen before the yes: the first submit, a second one that must be ignored, and
    // a change of the amount that must not reach the request.
    const sent = form.SubmitRequest();
    void form.SubmitRequest();
    form.Amount = '999';
    await sent;
  });
  // One request with 250.50 and not 999. The narration loses "/" and "|", which leaves two spaces
  // between 12 and school.
  expect(fieldsOf('SubmitToClientAccountRequest')).toEqual([
    ['AB1234', 'HO', '', '1', '250.50', 'Fees 12  school', 'MERU', 'A/2'],
  ]);
  // The cleaning applies to what is sent; the field on the form keeps the text as typed.
  expect([lastAlert(), form.Narration]).toEqual([
    expect.stringContaining(
      'Look under “Funds Withdrawal Cancellation” at “PENDING” and “ACCEPTED”, and ask your broker before',
    ),
    'Fees 1/2 | school',
  ]);
});

it('keeps a pay-out while its lists come again, and no amount for a product that is gone', async () => {
  const offer = (...names: string[]) =>
    services.answer(
      'GetPGProducts',
      json({ Table: names.map((sProductName) => ({ sProductId: sProductName, sProductName })) }),
    );
  offer('Select Product', 'Trading', 'IPO');
  const form = new fn_ToClientAccountViewModel();
  await form.Initialize();
  form.PGProductId = form.ProductList[2];
  await form.ProductSelectionChanged();
  // A1 isn't the default account, so finding it after the retry shows that the choice was kept and
  // not merely chosen afresh.
  form.BankAccSelected = form.BankAccList[1];
  form.Amount = '70';
  const shown = () => [form.PGProductId?.sProductName, form.BankAccSelected?.sAccountNo, form.Amount];
  await form.retry();
  expect(shown()).toEqual(['IPO', 'A1', '70']);
  // IPO is no longer offered, so the form falls back to its prompts, and the amount meant for IPO
  // goes with it.
  offer('Select Product', 'Trading');
  await form.retry();
  expect(shown()).toEqual(['Select Product', 'Select Bank Account', '']);
});

it('names the broker where he offers no tab that shows a transfer', () => {
  // A function, so that both places are worked out again after the flags have changed.
  const places = () => [new fn_FundWithdrawalCancellationModel().place(), paymentPlace()];
  expect(places()).toEqual([
    'under “Funds Withdrawal Cancellation” at “PENDING” and “ACCEPTED”',
    'under “Funds Report” or at your bank',
  ]);
  // Registered before the flags are set, so that they are put back even if the expectation fails.
  onTestFinished(() => void Object.assign(Global, { FWCStatus: undefined, FRStatus: undefined }));
  // Only false hides a tab; the expectation above was met with the flags undefined.
  Object.assign(Global, { FWCStatus: false, FRStatus: false });
  expect(places()).toEqual([undefined, 'at your bank or ask your broker']);
});

it('tells at once of a pay-out whose answer the session does not live to see, and nothing later', async () => {
  const answer = answerLater('SubmitToClientAccountRequest');
  const form = new fn_ToClientAccountViewModel();
  // The fields are set directly instead of loading lists. With the bank hidden, product and amount
  // are enough to submit.
  Object.assign(form, { Amount: '250.50', isBankVisible: false, PGProductId: { sProductId: 1 } });
  const submitted = answering(true, () => form.SubmitRequest());
  await eventually(() => expect(services.sent('SubmitToClientAccountRequest')).toHaveLength(1));
  // The request is on its way at this point, so the money may or may not have moved. The alert has
  // to come at once, without waiting for the answer.
  endSession();
  expect(lastAlert()).toContain('so your withdrawal of ₹250.50 may have arrived. Look under');
  answer();
  await submitted;
  // The late answer must not add a second alert to the one given at the end of the session.
  expect(Global.Popup.showAlert).toHaveBeenCalledOnce();
});

it('leaves the next pay-out alone when the answer to the one before comes late', async () => {
  const answer = answerLater('SubmitToClientAccountRequest');
  const form = new fn_ToClientAccountViewModel();
  Object.assign(form, { Amount: '250.50', isBankVisible: false, PGProductId: { sProductId: 1 } });
  const submitted = answering(true, () => form.SubmitRequest());
  await eventually(() => expect(services.sent('SubmitToClientAccountRequest')).toHaveLength(1));
  // Stands for a client who leaves the screen and comes back to enter something new while the old
  // request is still open.
  form.release();
  await form.Initialize();
  form.Amount = '70';
  answer();
  await submitted;
  // The alert names ₹250.50, so it can't be mistaken for the 70 now in the field, which stays.
  expect([form.Amount, lastAlert()]).toEqual(['70', 'Your withdrawal of ₹250.50: Done']);
});

// An amount still equal to the one sent is cleared after success, so 250.50 goes. A different one
// was typed meanwhile, so 70 stays.
it.each([
  ['250.50', ''],
  ['70', '70'],
])('with %s in the field as a pay-out is answered, "%s" stays', async (entered, left) => {
  const answer = answerLater('SubmitToClientAccountRequest');
  const form = new fn_ToClientAccountViewModel();
  Object.assign(form, { Amount: '250.50', isBankVisible: false, PGProductId: { sProductId: 1 } });
  const submitted = answering(true, () => form.SubmitRequest());
  await eventually(() => expect(services.sent('SubmitToClientAccountRequest')).toHaveLength(1));
  form.Amount = entered;
  answer();
  await submitted;
  expect(form.Amount).toBe(left);
});

it('lets a client ask again after a pay-out without an answer once the broker says that none is there', async () => {
  // The request fails, but the list of pending withdrawals then says that there are none, which
  // settles that nothing arrived.
  services.answer('SubmitToClientAccountRequest', new Error('no network'));
  services.answer('getFundWithdrawalCancellationTable', {
    ResponseStatus: false,
    ResponseString: 'No records found',
  });
  const form = new fn_ToClientAccountViewModel();
  Object.assign(form, { Amount: '250.50', isBankVisible: false, PGProductId: { sProductId: 1 } });
  await answering(true, () => form.SubmitRequest());
  // The lock outlasts the submit itself, so no second pay-out can start while it is still open
  // whether the first arrived. It is let go once the list has been read.
  expect(isLocked('withdrawal')).toBe(true);
  await eventually(() => expect(isLocked('withdrawal')).toBe(false));
});

async function openAllocation(): Promise<fn_FundAllocationWithdrawalViewModel> {
  // Cells are split by "|" and rows end with "$". What follows "^" is a switch, here ON, that lets
  // a withdrawal name its bank.
  services.answer('GetProductBalanceTable', { ResponseStatus: true, ResponseObject: 'Trading|1,000.00$^ON' });
  // Digits are grouped the Indian way: 1,12,500.00 is 112500. The same product is offered for
  // allocating and for withdrawing.
  const trading = { sProductName: 'Trading', nFromProductId: 100, Balance: '1,12,500.00' };
  services.answer(
    'GetFundAllocationWithdrawalComboItems',
    json({ AllocateFundProductWiseFromList: [trading], WithdrawalFromProductWiseList: [trading] }),
  );
  services.answer(
    'GetFundAllocationWithdrawalToComboItems',
    json({ AllocateFundProductWiseToList: [{ sProductName: 'IPO', nToProductId: 7, Balance: '0' }] }),
  );
  const form = new fn_FundAllocationWithdrawalViewModel();
  await form.Initialize();
  return form;
}

it('moves up to the whole balance, once, and keeps the form when that is refused', async () => {
  const form = await openAllocation();
  await form.SubmitClick();
  expect(form.error).toEqual({ field: 'from', text: 'Please select move from product' });
  form.FromSel = form.FromList[1]!;
  await form.FromSelected();
  // One paisa above the balance of 112500.00, the smallest amount that has to be refused.
  form.Amount = '112500.01';
  await form.SubmitClick();
  expect(form.error).toEqual({ field: 'amount', text: '[PG11]' });

  form.Amount = '112500';
  services.answer('SubmitFundAllocationProductRequest', { ResponseStatus: false, ResponseString: 'Closed' });
  // Both clicks come before any answer, and the expectation allows a single request. The amount
  // equals the whole balance, which is allowed.
  await Promise.all([form.SubmitClick(), form.SubmitClick()]);
  expect(fieldsOf('SubmitFundAllocationProductRequest').map((fields) => fields.slice(8))).toEqual([
    ['100', 'Trading', '7', 'IPO', '112500'],
  ]);
  // A refusal keeps the amount so that the client can try again without typing it anew.
  expect([form.ResponseMessage, form.isRefused, form.Amount]).toEqual(['Closed', true, '112500']);

  services.answer('SubmitFundAllocationProductRequest', { ResponseStatus: true, ResponseString: 'Moved' });
  await form.SubmitClick();
  expect([form.ResponseMessage, form.isRefused, form.Amount]).toEqual(['Moved', false, '']);
  // One read when the form was opened and one after the success; the refusal caused none.
  expect(services.sent('GetProductBalanceTable')).toHaveLength(2);
});

it('keeps what is entered for the next move while one is on its way', async () => {
  const form = await openAllocation();
  form.FromSel = form.FromList[1]!;
  await form.FromSelected();
  form.Amount = '5';
  const answer = answerLater('SubmitFundAllocationProductRequest');
  const submitted = form.SubmitClick();
  await eventually(() => expect(services.sent('SubmitFundAllocationProductRequest')).toHaveLength(1));
  // Typed after 5 was sent but before the answer. Success clears the field only if it still holds
  // what was sent, so 7 must survive.
  form.Amount = '7';
  answer();
  await submitted;
  expect([form.ResponseMessage, form.FromSel.Name, form.Amount]).toEqual(['Done', 'Trading', '7']);
});

it('withdraws to the account that the client uses, with the balance as the broker wrote it', async () => {
  const form = await openAllocation();
  form.chooseWay('withdrawal');
  form.FromSel = form.FromList[1]!;
  await form.FromSelected();
  form.Amount = '5';
  await form.SubmitClick();
  // The balance goes back with its separators as the broker wrote it, while the amount goes as
  // typed. Bank and account come from the defaults, not from a choice in the test.
  expect(fieldsOf('SubmitFundWithdrawalRequest')[0]!.slice(8)).toEqual([
    '100',
    'Trading',
    '1,12,500.00',
    '5',
    'MERU',
    'A/2',
  ]);
});

it('offers to read accounts for a withdrawal again that could not be had', async () => {
  const form = await openAllocation();
  form.chooseWay('withdrawal');
  form.FromSel = form.FromList[1]!;
  // Set after the form was opened, so the balances are there and only the reading of accounts
  // fails.
  services.answer('GetBankAccountList', new Error('no network'));
  await form.FromSelected();
  expect(form.hasFailed).toBe(true);
  // Without a prompt the list has a single row, and that row must still be picked as the account.
  services.answer('GetBankAccountList', json({ Table1: [{ sAccountNo: 'A/2' }] }));
  await form.RefreshClick();
  await eventually(() => expect([form.hasFailed, form.BankAccSelected?.sAccountNo]).toEqual([false, 'A/2']));
});

it('tells what became of a withdrawal by its name once the client is about to move money', async () => {
  const form = await openAllocation();
  form.chooseWay('withdrawal');
  form.FromSel = form.FromList[1]!;
  await form.FromSelected();
  form.Amount = '5';
  const answer = answerLater('SubmitFundWithdrawalRequest');
  const submitted = form.SubmitClick();
  await eventually(() => expect(services.sent('SubmitFundWithdrawalRequest')).toHaveLength(1));
  // The client turns to another way of moving money while the withdrawal is open. Its result must
  // not appear as the message of the new way, so it comes as an alert that names it.
  form.chooseWay('product');
  form.Amount = '7';
  answer();
  await submitted;
  expect([form.ResponseMessage, lastAlert()]).toEqual(['', 'Your withdrawal of ₹5.00: Done']);
  // The balances are read again, and what was typed meanwhile stays.
  expect([services.sent('GetProductBalanceTable').length, form.Amount]).toEqual([2, '7']);
});

it.each([
  ['is lost', new Error('no network')],
  ['is made', { ResponseStatus: true, ResponseString: 'Moved' }],
])('keeps the withdrawal that is begun while an allocation %s', async (_name, reply) => {
  const form = await openAllocation();
  form.FromSel = form.FromList[1]!;
  await form.FromSelected();
  form.Amount = '5';
  let answer = () => {};
  // Holds the reply back by hand, because answerLater can only say yes and one of the two cases
  // has to fail after the wait.
  const late = new Promise<void>((resolve) => (answer = resolve));
  services.answer('SubmitFundAllocationProductRequest', async () => {
    await late;
    if (reply instanceof Error) throw reply;
    return reply;
  });
  const submitted = form.SubmitClick();
  await eventually(() => expect(services.sent('SubmitFundAllocationProductRequest')).toHaveLength(1));
  // From here on the form belongs to a new withdrawal; the allocation that is still open may not
  // reset any of it.
  form.chooseWay('withdrawal');
  form.FromSel = form.FromList[1]!;
  await form.FromSelected();
  form.Amount = '7';
  // The balance is 5 lower than before, so the form must show that it took the new list and yet
  // kept the chosen product.
  const withdrawals = [{ sProductName: 'Trading', nFromProductId: 100, Balance: '1,12,495.00' }];
  services.answer(
    'GetFundAllocationWithdrawalComboItems',
    json({ WithdrawalFromProductWiseList: withdrawals }),
  );
  answer();
  await submitted;
  // Holds for both cases: the lock is let go in the end, whether the allocation was made or lost.
  await eventually(() => expect(isLocked('allocation')).toBe(false));
  expect(form.FromSel.Balance).toBe('1,12,495.00');
  expect([form.FromSel.Name, form.BankAccSelected?.sAccountNo, form.Amount]).toEqual(['Trading', 'A/2', '7']);
  expect(services.sent('GetProductBalanceTable')).toHaveLength(2);
});

it('keeps the allocation that is begun while the balances have to tell of a lost one', async () => {
  const form = await openAllocation();
  form.FromSel = form.FromList[1]!;
  await form.FromSelected();
  form.Amount = '5';
  services.answer('SubmitFundAllocationProductRequest', new Error('no network'));
  const submitted = form.SubmitClick();
  // Waits for the message and not for submitted, because the new amount has to be typed while the
  // submit is still running.
  await eventually(() => expect(form.ResponseMessage).toContain('may have arrived'));
  form.Amount = '7';
  await submitted;
  await eventually(() => expect(isLocked('allocation')).toBe(false));
  // Lets reads that were started in the background finish, so that a late reset of the form would
  // be noticed.
  await settled();
  expect([form.FromSel.Name, form.ToSel.Name, form.Amount]).toEqual(['Trading', 'IPO', '7']);
});

it('keeps what is to be moved when the balances are read again, as long as it can be', async () => {
  const form = await openAllocation();
  form.FromSel = form.FromList[1]!;
  await form.FromSelected();
  form.Amount = '5';
  await form.RefreshClick();
  await settled();
  expect([form.FromSel.Name, form.ToSel.Name, form.Amount]).toEqual(['Trading', 'IPO', '5']);
  // A reply without lists leaves nothing to choose from, so both products go back to the prompt
  // and the amount is cleared.
  services.answer('GetFundAllocationWithdrawalComboItems', json({}));
  await form.RefreshClick();
  expect([form.FromSel.Name, form.ToSel.Name, form.Amount]).toEqual(['Select', 'Select', '']);
});

it('lets a withdrawal name its bank also where there are no balances to show', async () => {
  const form = await openAllocation();
  for (const [ResponseObject, names] of [
    ['^', false],
    ['^ON', true],
    ['', true],
  ] as const) {
    // "^" carries no switch and "^ON" turns it on; neither has a row in front. The switch must be
    // read even when no balances come with it.
    services.answer('GetProductBalanceTable', { ResponseStatus: true, ResponseObject });
    await form.RefreshClick();
    expect([form.PGBankSelectionInFW, form.dtRows]).toEqual([names, []]);
  }
});

it('lets a client choose who is refused the balances, and knows that it does not know them', async () => {
  const form = await openAllocation();
  services.answer('GetProductBalanceTable', { ResponseStatus: false, ResponseString: 'Not allowed' });
  // Initialised again with the refusal in place. The product lists come from other requests and
  // must stay usable.
  await form.Initialize();
  form.FromSel = form.FromList[1]!;
  await form.FromSelected();
  expect([form.FromSel.Name, form.ToSel.Name]).toEqual(['Trading', 'IPO']);
  // A refusal is not a failure, so no retry is offered, and the one row read before stays on show.
  expect([form.areBalancesRefused, form.hasFailed, form.dtRows.length]).toEqual([true, false, 1]);
  // Of money that may have been moved they tell nothing.
  expect(await form.RefreshClick(true)).toBe(false);
  // Called for the answers it sets, which make the balances readable again; the form it returns is
  // not used.
  await openAllocation();
  await form.RefreshClick();
  expect(form.areBalancesRefused).toBe(false);
});

/**
 * The cancellation request takes cells 2, 1, 0 and 8 of this row: the sum, the reference, the
 * product and its id.
 */
const withdrawal = ['Trading', 'FW/7', '50,000.00', 'today', 'PENDING', 'Meru Bank', '', '', '100'];

it('cancels a withdrawal after a yes only, with its values as they came, and reads the list again', async () => {
  // The status is false, yet the rows count. After them come the closing time, which fills {0} in
  // PG02, and a switch.
  services.answer('getFundWithdrawalCancellationTable', {
    ResponseStatus: false,
    ResponseObject: `${withdrawal.join('|')}^17:00^ON`,
  });
  services.answer('SubmitFundWithdrawalCancellationRequest', { ResponseStatus: true });
  Global.dMsgMaster = { PG02: 'Until {0}.' };
  const list = new fn_FundWithdrawalCancellationModel();
  Object.assign(list, { FromDate: '2023-12-28', ToDate: '2024-01-03' });
  await list.Initialize();
  // Dates are kept year first on the form but go to the broker day first: 2023-12-28 becomes
  // 28-12-2023.
  expect(fieldsOf('getFundWithdrawalCancellationTable')[0]!.slice(6)).toEqual([
    'P',
    '28-12-2023',
    '03-01-2024',
  ]);
  expect(list.withdrawalWindow).toBe('Until 17:00.');
  const [row] = list.rowsOnShow;
  // Empty cells are dropped from the extra lines, and the id in the last cell isn't shown to the
  // client.
  expect(layOut(row!)).toEqual({
    headline: 'Trading',
    sum: '50,000.00',
    note: 'FW/7 · today',
    state: 'PENDING',
    more: ['Meru Bank'],
  });
  // A sum that comes without separators is grouped for display, while one that has them is left
  // alone.
  expect(layOut({ ...row!, dtCells: withdrawal.with(2, '1500') }).sum).toBe('1,500');
  await answering(false, () => list.CancelFundWithdrawClicked(row!));
  await answering(true, () => list.CancelFundWithdrawClicked(row!));
  // One request for two clicks, because the first question got a no. The sum keeps its separators,
  // as cell 2 is sent unformatted.
  expect(fieldsOf('SubmitFundWithdrawalCancellationRequest').map((fields) => fields.slice(8))).toEqual([
    ['50,000.00', 'FW/7', 'Trading', '100'],
  ]);
  // The list was read at the start and again after the cancellation; the no caused no read.
  expect(services.sent('getFundWithdrawalCancellationTable')).toHaveLength(2);
});

it('moves no money while the device is offline, says so, and keeps the form', async () => {
  const form = await openAllocation();
  form.FromSel = form.FromList[1]!;
  await form.FromSelected();
  form.Amount = '5';
  // Registered before the switch is turned off, so a failing expectation can't leave the following
  // tests offline.
  onTestFinished(() => void (ViewGlobal.isNetworkAvailable = true));
  ViewGlobal.isNetworkAvailable = false;
  await form.SubmitClick();
  expect([lastAlert(), form.Amount]).toEqual([expect.stringContaining('offline'), '5']);
  await new fn_FundWithdrawalCancellationModel().CancelFundWithdrawClicked({ dtCells: withdrawal });
  // The client isn't even asked: the offline check comes before the question.
  expect(Global.Popup.ask).not.toHaveBeenCalled();
  const money = /^Submit/;
  // Looks at the methods of all requests, so it covers the allocation and the cancellation
  // together.
  expect(services.requests.filter(({ method }) => money.test(method))).toEqual([]);
});

// In floating point 0.29 * 100 is 28.999999999999996 and 19.99 * 100 is 1998.9999999999998.
// Cutting off the decimals would send 28 and 1998, so the amount has to be rounded.
it.each([
  ['', '0'],
  ['0.29', '29'],
  ['19.99', '1999'],
  ['1500.50', '150050'],
])('compares the ledger with an amount of "%s" in whole paise', async (amount, paise) => {
  services.answer('GetLedgerReport', { ResponseObject: '' });
  const report = new fn_LedgerReportViewModel();
  Object.assign(report, { SelAmount: amount, FromDate: '2024-03-01', ToDate: '2024-03-15' });
  await report.Initialize();
  // The ledger wants the month first and colons between the parts: 2024-03-15 becomes 03:15:2024.
  expect(fieldsOf('GetLedgerReport')[0]!.slice(2)).toEqual([
    'B',
    '0',
    paise,
    '03:01:2024',
    '03:15:2024',
    '0',
  ]);
  expect(report.state).toBe('empty');
});

it('shows a ledger that comes with a no, and takes words alone for a refusal', async () => {
  // A false status that brings rows is still a report. Only an answer with words and no rows, as
  // further down, is a refusal.
  services.answer('GetLedgerReport', { ResponseStatus: false, ResponseObject: 'Deposit|1000.50$' });
  const report = new fn_LedgerReportViewModel();
  await report.Initialize();
  expect([report.rowsOnShow.map((row) => layOut(row).sum), report.isCurrent]).toEqual([['1,000.50'], true]);
  services.answer('GetLedgerReport', { ResponseStatus: false, ResponseString: 'Server is busy' });
  await report.submit();
  // The refusal is shown beside the row that was read before, which isn't thrown away.
  expect([report.refusal, report.rowsOnShow.length]).toEqual(['Server is busy', 1]);
});

// Cell 1 is what has gone and cell 2 what has come. The one that isn't zero becomes the sum, and
// the zero goes into the note with the balance, if there is one.
it.each([
  ['what has come', ['5 Jan', '0.00', '500.00', '500.00'], '500.00', '0.00 · 500.00'],
  ['what has gone', ['5 Jan', '1,500.00', '0.00', '1,500.00'], '1,500.00', '0.00 · 1,500.00'],
  ['nothing', ['5 Jan', '0.00', '0.00'], '0.00', '0.00'],
])('shows %s as the amount of a ledger entry, and the balance beside it', (_name, dtCells, sum, note) => {
  expect(layOut({ dtCells })).toMatchObject({ headline: '5 Jan', sum, note });
});

it('keeps its rows, and what they were read with, when the next report is refused', async () => {
  services.answer('GetAllBankMappedToProduct', {
    ResponseStatus: true,
    ResponseDictionary: [{ Key: 'Meru Bank', Value: 'MERU' }],
  });
  services.answer('GetFundsReport', { ResponseStatus: true, ResponseObject: 'Meru Bank|1000.5$' });
  const report = new fn_PGFundsReportViewModel();
  await report.Initialize();
  // The sum is grouped but not padded: 1000.5 becomes 1,000.5, with one decimal as it came.
  expect(report.rowsOnShow.map((row) => layOut(row).sum)).toEqual(['1,000.5']);
  report.RadCondition = 1;
  services.answer('GetFundsReport', { ResponseStatus: false, ResponseString: 'Closed' });
  await report.submit();
  // Index 1 is the second request, the one that is refused.
  expect(fieldsOf('GetFundsReport')[1]).toEqual(['AB1234', '0', '0', '2', 'HO', 'MERU', '']);
  // The row and its day are still those of the first report, so the heading goes on matching what
  // is on show.
  expect([report.refusal, report.rowsOnShow.length, report.shownDays]).toEqual([
    'Closed',
    1,
    writeDay(today()),
  ]);
});

it('reads nothing by itself with filters that the client has not sent yet', async () => {
  services.answer('GetLedgerReport', { ResponseObject: 'Deposit|1000.50$' });
  const report = new fn_LedgerReportViewModel();
  await report.Initialize();
  // The filters are still those of the last report, so a new day may read it again without being
  // asked.
  Global.pubsub.publish('NewDay');
  await eventually(() => expect(services.sent('GetLedgerReport')).toHaveLength(2));
  // Changed but not submitted. Reading now would show a report for filters that the client hasn't
  // confirmed.
  report.SelectedTransactionType = 'D';
  Global.pubsub.publish('NewDay');
  // Gives an unwanted third request time to show up before the count is compared.
  await settled();
  expect(services.sent('GetLedgerReport')).toHaveLength(2);
  // Submitting makes the changed filter the current one, which the text for the shown filters then
  // reflects.
  await report.submit();
  expect(report.shownFilters).toBe('Debit · All');
  report.release();
});

it('asks for the transfers of the bank that was chosen while the banks were on their way', async () => {
  const ResponseDictionary = ['MERU', 'VALE'].map((Value) => ({ Key: Value, Value }));
  services.answer('GetAllBankMappedToProduct', { ResponseStatus: true, ResponseDictionary });
  const report = new fn_PGFundsReportViewModel();
  await report.Initialize();
  // Left running on purpose, so that the bank can be chosen before the list of banks arrives.
  const opened = report.Initialize();
  report.SelectedBank = report.BankList[1];
  await opened;
  await report.Initialize();
  // The choice made during the second start wins over the first bank. The third start, with nobody
  // choosing meanwhile, begins at MERU again.
  expect(fieldsOf('GetFundsReport').map((fields) => fields[5])).toEqual(['MERU', 'VALE', 'MERU']);
});

it('saves the order of the products as it was dragged, and none that was never read', async () => {
  const list = new fn_PrioritySettings();
  // No order has been read yet, so there is nothing to save; the single request expected at the
  // end proves that this call sent none.
  await list.SavePrioritySettings();
  services.answer('GetUsersPrioritySettings', {
    ResponseStatus: true,
    ResponseString: 'Trading$100|IPO$7|MF$8',
  });
  await list.Initialize();
  // Moves the row at index 2 to the top, so the order becomes MF, Trading, IPO.
  list.PriorityListReorder(2, 0);
  await list.SavePrioritySettings();
  // The order is sent as one run of digits: 8 for MF, 1 for Trading, whose id came as 100, and 7
  // for IPO.
  expect(fieldsOf('SetUsersPrioritySettings')).toEqual([['AB1234', 'HO', '817']]);
});

it('shows a withdrawal of today in a report that was opened yesterday', async () => {
  // Only Date is faked, so timers and the waiting for answers go on as usual. Months count from 0,
  // which makes this 28 January at 22:00.
  vi.useFakeTimers({ now: new Date(2027, 0, 28, 22), toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  const list = new fn_FundWithdrawalCancellationModel();
  await list.Initialize();
  vi.setSystemTime(new Date(2027, 0, 29, 8));
  // Read ten hours later, on the next day. The end of the period moves on to the 29th, while its
  // start stays where it was.
  await list.isReadAgain();
  const days = fieldsOf('getFundWithdrawalCancellationTable').map((fields) => fields.slice(7));
  expect(days).toEqual([
    ['28-01-2027', '28-01-2027'],
    ['28-01-2027', '29-01-2027'],
  ]);
});

it('shows the balances of a new day beside what the client has typed', async () => {
  await openAllocation();
  const screen = new TFCtrl();
  screen.entering();
  screen.onSlideMove('FAW');
  const { FAW } = screen.models;
  // The slide starts loading by itself, so the test waits until the prompt and one product are
  // listed.
  await eventually(() => expect(FAW.FromList).toHaveLength(2));
  FAW.FromSel = FAW.FromList[1]!;
  FAW.Amount = '500';
  // The new balance differs from the old 1,000.00, so its appearance proves the second read.
  services.answer('GetProductBalanceTable', { ResponseStatus: true, ResponseObject: 'Trading|7.00$^ON' });
  Global.pubsub.publish('NewDay');
  await eventually(() => expect(FAW.dtRows[0]?.dtCells).toEqual(['Trading', '7.00']));
  await settled();
  // 500 stays in the field although the balance shown is now 7.00; a new day doesn't touch what is
  // typed.
  expect([FAW.FromSel.Name, FAW.Amount]).toEqual(['Trading', '500']);
  screen.leaving();
});

it("opens the tab that the menu's entry names, and none that the broker hides", async () => {
  // Hides the tab for transfers to the client and gives the ledger a menu entry of its own name.
  Object.assign(Global, { TCAStatus: false, LRMenuStateName: 'Main.Ledger' });
  const opened = (name: string) => {
    // A new state for each name, so that every screen starts as if it had been reached by that
    // menu entry.
    ViewGlobal.State = { go: vi.fn(), reenter: vi.fn(), current: { name } };
    const screen = new TFCtrl();
    screen.entering();
    screen.leaving();
    return screen.tab;
  };
  const names = ['Main.TransferFunds', 'Main.FundsReport', 'Main.ToClientAccount', 'Main.Ledger'];
  // The third name leads to the hidden tab, so the screen falls back to TBA, the same as for the
  // general entry.
  expect(names.map(opened)).toEqual(['TBA', 'FR', 'TBA', 'LR']);
  Object.assign(Global, { TCAStatus: undefined, LRMenuStateName: undefined });
  // Waits until the loading set off by the four screens is over, so that it doesn't run on after
  // the test.
  await eventually(() => expect(ViewGlobal.Progress.visible.value).toBe(false));
});
