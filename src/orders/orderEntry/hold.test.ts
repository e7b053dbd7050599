/*
 * Exercises the way from a delivery sale to its confirmation when shares must first be held at the
 * depository. A faked service says how many are missing, the form is submitted, and the tests
 * watch which of two dialogs opens, what quantity is offered and which requests go out. Several
 * tests keep a reply back and release it by hand, to see what a late answer does to a form that
 * has moved on. The faked services are shared through `services`, and `lack` sets the answer for
 * the next question about missing shares.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { isLocked } from '@/core/instruct';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually } from '@/testing/fakeServices';
import { lastAlert, openForm, startTrading } from '@/testing/orderForm';
import type { OrderForm } from './form';
import { forgetMarket } from './reset';

let services: ReturnType<typeof startTrading>;

/**
 * The first bank is among banksThatHoldAtOnce and the second is not, so the choice of bank decides
 * whether a message comes before the confirmation.
 */
const banks = [
  { sDPBankId: 'HDFC', sDPBankName: 'First' },
  { sDPBankId: 'ABC', sDPBankName: 'Second' },
];
const accounts = [
  { sDPBankId: 'HDFC', ClientBeneficiaryId: 'C1', BeneficiaryId: 'B1' },
  { sDPBankId: 'ABC', ClientBeneficiaryId: 'C2', BeneficiaryId: 'B2' },
];

beforeEach(() => {
  services = startTrading(
    { isDPMapped: 'true', UserId: 'AB1234' },
    { DP_AUTO_HOLD_STOCK: 'ON', DISPLAY_MAPPED_DP_BANK: 'ON' },
  );
});

/** So many shares of a sale are not free at the depository. */
function lack(missing: number | string): void {
  // The blanks around the name are there to be trimmed: later tests expect it without them in
  // messages and in the request.
  const DPQtyTable = [{ PG_QuantityToHold: missing, sSecurityDesc: ' BRIGHTWAY ', ISIN: 'INE1' }];
  const details = JSON.stringify({ Table: banks, Table1: accounts, DPQtyTable });
  services.answer('GetDPAutoHoldStockDetails', { ResponseStatus: true, ResponseString: details });
}

/**
 * Submits a sale and resolves once a dialog is open. With `booked` the form modifies an order of
 * that quantity, so only shares beyond it can be missing.
 */
async function sell(missing: number | string, quantity = 100, booked?: number) {
  lack(missing);
  const order = { 9999: booked ? 3 : 1, 12: booked ?? '', 28: booked ? 'G1' : '' };
  const opened = openForm('SELL', { 368: 'DELIVERY', ...order });
  opened.form.SelQty = quantity;
  opened.form.SubmitOrder();
  const { openDPModal, openModal } = opened.screen;
  // Either dialog may open, but just one call in total is accepted, so a test starts from a known
  // state.
  await eventually(() => expect([...openDPModal.mock.calls, ...openModal.mock.calls]).toHaveLength(1));
  return opened;
}

// A modification subtracts what is booked: 150 missing less 100 booked leaves 50 to hold. Lowering
// 100 to 80 needs no new shares, so the confirmation opens directly. '1,000' arrives as text and
// must be read as the number 1000.
it.each([
  [0, 100, undefined, undefined],
  [40, 100, undefined, 40],
  [150, 150, 100, 50],
  [80, 80, 100, undefined],
  ['1,000', 1100, undefined, 1000],
])(
  'with %s shares missing, a sale of %i (booked: %s) asks to hold %s',
  async (missing, quantity, booked, asked) => {
    const { form, screen } = await sell(missing, quantity, booked);
    expect([screen.openDPModal.mock.calls.length, screen.openModal.mock.calls.length]).toEqual(
      asked ? [1, 0] : [0, 1],
    );
    if (asked) expect(form.PG_QuantityToHold).toBe(asked);
  },
);

// With 40 missing, 39 is the largest whole number that is refused; the message then names the
// least quantity allowed.
it.each([
  ['', 'Please enter shortfall quantity'],
  ['0', 'Please enter valid shortfall quantity'],
  ['12.5', 'Please enter valid shortfall quantity'],
  ['39', '[PG44] 40'],
])('refuses to hold "%s"', async (quantity, message) => {
  const { form } = await sell(40);
  form.PG_QuantityToHold = quantity;
  form.SubmitHoldRequest();
  expect([form.holdFault, services.sent('ProcessDPHoldRequest')]).toEqual([message, []]);
});

it('holds once at the chosen bank with its own account, and goes on to the confirmation', async () => {
  services.answer('ProcessDPHoldRequest', { ResponseStatus: true, ResponseString: '' });
  const { form, screen } = await sell(40);
  form.DPBankSel = form.DPBankList[1];
  form.offerAccounts();
  form.ShortfallQtyOnClick('add');
  form.SubmitHoldRequest();
  // The second submit finds the lock taken and returns, which is why one request is expected
  // below.
  form.SubmitHoldRequest();
  await eventually(() => expect(screen.openModal).toHaveBeenCalledOnce());
  const [request = '', ...further] = services.sent('ProcessDPHoldRequest');
  expect(further).toEqual([]);
  const fields = decodeURIComponent(request).split('|');
  // One click on "add" makes 41 out of the 40 offered. The account is the second bank's own, so
  // offerAccounts has to run after the bank is changed.
  expect(fields.slice(9)).toEqual(['ABC', 'B2', 'C2', '1,8', 'BRIGHTWAY$INE1$41', 'KOVA']);
  expect(screen.closeDPModal).toHaveBeenCalledOnce();
});

// The number in each row counts how often the confirmation opens in the whole test, not just after
// the late answer.
it.each([
  [
    'sent',
    (form) => {
      form.CloseAutoHoldClick();
      form.canConfirm = true;
      form.ConfirmOrder();
    },
    1,
  ],
  ['changed', (form) => form.AddQuantityOnClick('add'), 0],
  ['left', (form) => form.DestroyView(), 0],
] as [string, (form: OrderForm) => void, number][])(
  'tells of a hold by a message once its order was %s, and opens nothing',
  async (_what, goOn, confirmations) => {
    let answer = (_reply: object) => {};
    services.answer('ProcessDPHoldRequest', () => new Promise((resolve) => (answer = resolve)));
    const { form, screen } = await sell(40);
    form.SubmitHoldRequest();
    // The fake replaces `answer` only when the request reaches it; called sooner, it would still
    // be the empty function and the reply would be lost.
    await eventually(() => expect(services.sent('ProcessDPHoldRequest')).toHaveLength(1));
    goOn(form);
    answer({ ResponseStatus: true, ResponseString: 'rows|of|shares' });
    await eventually(() => expect(lastAlert()).toBe('Your hold of 40 BRIGHTWAY: The shares are held.'));
    // Reads the message away as the client would. If a callback came with it, it must not open the
    // confirmation of an order that has moved on.
    vi.mocked(Global.Popup.showAlert).mock.lastCall?.[2]?.();
    expect(screen.openModal).toHaveBeenCalledTimes(confirmations);
  },
);

it('asks anew what is missing once a hold has ended that was on its way, and holds nothing twice', async () => {
  let answer = (_reply: object) => {};
  services.answer('ProcessDPHoldRequest', () => new Promise((resolve) => (answer = resolve)));
  const { form, screen } = await sell(40);
  form.SubmitHoldRequest();
  await eventually(() => expect(services.sent('ProcessDPHoldRequest')).toHaveLength(1));
  // Back to the order, and to the dialog again.
  form.dropReview();
  // The first hold is still under way, so this review sets askedWhileHolding, and opening the
  // dialog starts askOnceSettled, which waits for that hold to end.
  form.SubmitOrder();
  await eventually(() => expect(screen.openDPModal).toHaveBeenCalledTimes(2));
  expect(form.PG_QuantityToHold).toBe(40);
  // Set before the hold is answered, because the question about missing shares goes out again as
  // soon as the hold has ended.
  lack(0);
  answer({ ResponseStatus: true, ResponseString: 'rows|of|shares' });
  await eventually(() => expect([form.HoldQty, form.IsAutoHoldPopupEnable]).toEqual([0, false]));
  // With nothing missing the quantity has become 0 as well, which faultOf refuses, so the count of
  // requests stays at one.
  form.SubmitHoldRequest();
  expect(services.sent('ProcessDPHoldRequest')).toHaveLength(1);
  expect(screen.openModal).not.toHaveBeenCalled();
});

// The field starts at the 50 offered. An entry of 90 covers 50 but not 120, so 120 replaces it. A
// half-typed 9 stays while no more than the earlier 50 are missing, and gives way at 60. An
// untouched 50 simply follows the new number down to 20.
it.each([
  ['90', 50, '90'],
  ['90', 120, 120],
  ['9', 50, '9'],
  ['9', 60, 60],
  [50, 20, 20],
])(
  'with %s in the field, %i still missing after another hold make it %s',
  async (entered, missing, expected) => {
    let answer = (_reply: object) => {};
    services.answer('ProcessDPHoldRequest', () => new Promise((resolve) => (answer = resolve)));
    const { form, screen } = await sell(50, 150);
    form.SubmitHoldRequest();
    await eventually(() => expect(services.sent('ProcessDPHoldRequest')).toHaveLength(1));
    form.dropReview();
    form.SubmitOrder();
    await eventually(() => expect(screen.openDPModal).toHaveBeenCalledTimes(2));
    form.PG_QuantityToHold = entered;
    lack(missing);
    // A refusal keeps SubmitHoldAjaxCall from resetting the quantity as it does after a hold that
    // was taken, so only the new shortfall acts on the field.
    answer({ ResponseStatus: false, ResponseString: 'No.' });
    // Where 50 remain missing, HoldQty is right from the start and proves nothing, so the lock
    // must be free as well.
    await eventually(() => expect([form.HoldQty, isLocked('hold')]).toEqual([missing, false]));
    expect(form.PG_QuantityToHold).toBe(expected);
  },
);

it('keeps bank, account and quantity for the next look at the dialog, but no quantity that was held', async () => {
  services.answer('ProcessDPHoldRequest', { ResponseStatus: true, ResponseString: '' });
  const { form, screen } = await sell(50, 150);
  const reviewAgain = async () => {
    // Counts the openings so far, so that the wait is for a new one and not satisfied by an
    // earlier one.
    const { length } = screen.openDPModal.mock.calls;
    form.SubmitOrder();
    await eventually(() => expect(screen.openDPModal).toHaveBeenCalledTimes(length + 1));
    return [form.DPBankSel?.sDPBankId, form.ClientBenifSel?.BeneficiaryId, form.PG_QuantityToHold];
  };
  form.DPBankSel = form.DPBankList[1];
  form.offerAccounts();
  form.PG_QuantityToHold = '90';
  expect(await reviewAgain()).toEqual(['ABC', 'B2', '90']);
  form.SubmitHoldRequest();
  await eventually(() => expect(screen.openModal).toHaveBeenCalledOnce());
  // Once 90 are held, the field falls back to the 50 last known as missing. That counts as
  // offered, not entered, so it follows to 10; a leftover 90 would have covered 10 and stayed.
  lack(10);
  expect(await reviewAgain()).toEqual(['ABC', 'B2', 10]);
});

it('holds nothing of the contract that stood on the form before', async () => {
  const { form, screen } = await sell(40);
  form.dropReview();
  forgetMarket(form);
  // An answer without tables leaves HoldQty as it is. Had forgetMarket kept the 40, the hold
  // dialog would open a second time.
  services.answer('GetDPAutoHoldStockDetails', { ResponseStatus: true, ResponseString: '{}' });
  void form.GetDPBankClientBeneficiaryList();
  await eventually(() => expect(screen.openModal).toHaveBeenCalledOnce());
  expect(screen.openDPModal).toHaveBeenCalledOnce();
});

it('goes on with an order whose shares a bank holds on its own page only, and says so', async () => {
  services.answer('ProcessDPHoldRequest', { ResponseStatus: true, ResponseString: 'data of its page' });
  const { form, screen } = await sell(40);
  // Put straight on the form, as this bank is not among those offered. Its yes does not mean that
  // shares are held, so the client is told before he goes on.
  form.DPBankSel = { sDPBankId: 'PNB', sDPBankName: 'Third' };
  form.SubmitHoldRequest();
  await eventually(() => expect(lastAlert()).toMatch(/^Third has not held the shares yet/));
  vi.mocked(Global.Popup.showAlert).mock.lastCall?.[2]?.();
  expect(screen.openModal).toHaveBeenCalledOnce();
});

it('sends no other hold before it is known what became of one, and leaves the client at the dialog', async () => {
  services.answer('ProcessDPHoldRequest', new Error('no network'));
  let answer = (_reply: object) => {};
  services.answer('getDPTransactionReportTable', () => new Promise((resolve) => (answer = resolve)));
  const { form, screen } = await sell(40);
  form.SubmitHoldRequest();
  await eventually(() => expect(lastAlert()).toContain('so your hold of 40 BRIGHTWAY may have arrived'));
  // The outcome is still unknown and the lock is kept while the report is read, so this submit
  // sends nothing.
  form.SubmitHoldRequest();
  await eventually(() => expect(services.sent('getDPTransactionReportTable')).toHaveLength(1));
  expect(services.sent('ProcessDPHoldRequest')).toHaveLength(1);
  lack(10);
  answer({ ResponseStatus: true, ResponseObject: '' });
  // Once the lock is free, the new shortfall has replaced the untouched 40. No dialog was closed
  // or opened on the way.
  await eventually(() => expect([isLocked('hold'), form.PG_QuantityToHold]).toEqual([false, 10]));
  expect([screen.closeDPModal, screen.openModal].map(({ mock }) => mock.calls)).toEqual([[], []]);
});

it('leaves no busy sign behind when the client goes before the depository has answered', async () => {
  services.answer('GetDPAutoHoldStockDetails', () => new Promise(() => {}));
  // Opened without `sell`, which would wait for a dialog that cannot open while the depository is
  // silent.
  const { form } = openForm('SELL', { 368: 'DELIVERY', 9999: 1 });
  form.SelQty = 100;
  form.SubmitOrder();
  await eventually(() => expect(services.sent('GetDPAutoHoldStockDetails')).toHaveLength(1));
  expect(ViewGlobal.Progress.visible.value).toBe(true);
  // Leaving drops the open questions, and that must end the wait, since this reply never comes.
  form.DestroyView();
  await eventually(() => expect(ViewGlobal.Progress.visible.value).toBe(false));
});
