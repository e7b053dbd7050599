/*
 * Drives the pay-in form and SubmitClick together, with faked services and a faked page of the
 * bank. `offer` sets the answers for products, banks, carriers and accounts, `fill` brings a form
 * to the point where it can be submitted, and `pages` records each page opened so that a test can
 * show a result on it or close it. The tests then look at the address, the alerts, the lock and
 * `form.unknown`. The last payment and the lock live outside the form, so a payment left open
 * would reach into the next test if the session didn't end in between.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { C_S_BOM_BANKID } from '@/core/constants/payments';
import { inDaysFrom, today, writeDay } from '@/core/days';
import { Global } from '@/core/Global';
import { isLocked, reasonToWait } from '@/core/instruct';
import { endSession, showUser } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { isBusy } from '@/core/whileBusy';
import { eventually, type FakeServices, settled } from '@/testing/fakeServices';
import { lastAlert, lastQuestion, startTrading } from '@/testing/orderForm';
import { fn_ToBrokerAccountViewModel } from './fn_ToBrokerAccountViewModel';
import { lastPayment } from './lastPayment';
import { SubmitClick } from './payIn';
import { payInError } from './payInErrors';

/**
 * The parts come back in the address that the tests expect: "ATOM-123" as MappedBankId 123, "12 34
 * 56" as AgencyID "12,34 56", then BlockThirdParty and BankGroupId. With "1" for `own` the form
 * insists on an account.
 */
const key = (bankId: string, own = '1') => [bankId, bankId, 'ATOM-123', '12 34 56', own, 'G'].join('#^#');
/**
 * The tables travel as JSON text inside the reply, not as an object.
 */
const json = (content: object) => ({ ResponseStatus: true, ResponseString: JSON.stringify(content) });

/**
 * The form finds a setting by its position in this list, so an entry put in or taken out shifts
 * all that follow.
 */
const settings = [
  'ON',
  '30',
  '100',
  'Pay 100 or more',
  '10.10',
  'ON',
  'https://broker.test/',
  '',
  'ON',
  '',
  'ON',
];
const named = (...names: string[]) => names.map((name) => ({ sMasterBankId: name, sBankName: name }));

/** Each bank is carried by itself. */
function offer(services: FakeServices, ...banks: string[]): void {
  // The first row is only a prompt, so a new visit starts with the second, product 100. Its id is
  // a number here and a string in UPIDetails, which the form has to match all the same.
  services.answer(
    'GetToBrokerAccountProductList',
    json({
      Table: [
        { sProductId: 0, sProductName: 'Select Product' },
        { sProductId: 100, sProductName: 'Trading & more' },
        { sProductId: 7, sProductName: 'IPO' },
      ],
      Table1: settings.map((Value) => ({ Value })),
      UPIDetails: [{ sProductId: '100', sBankName: 'UPI - ATOM', sBankId: key('UPIATOM') }],
    }),
  );
  // Table2 names the usual bank and account. That is why a filled form has A2 chosen without any
  // test choosing it.
  services.answer(
    'GetBankListForSelectedProduct',
    json({
      Table1: named('Select Bank', 'UPIATOM', ...banks),
      Table2: [{ PGDefaultBank: `${banks[0]}|A2|C2` }],
    }),
  );
  // The bank is the last field of the request, so the carrier's key follows whichever bank was
  // asked about.
  services.answer('GetMappedBankListForSelectedBank', (text) => {
    const bank = text.split('|').pop()!;
    return json({ Table1: [{ sBankId: key(bank), sBankName: bank }] });
  });
  const accounts = ['Select Bank Account', 'A1', 'A2'].map((sAccountNo) => ({
    sAccountNo,
    sAccountNoCustId: `${sAccountNo}#^#C-${sAccountNo}`,
  }));
  services.answer('GetBankAccountList', json({ Table1: accounts }));
}

let services: FakeServices;
let form: fn_ToBrokerAccountViewModel;
let pages: { address: string; show: (markup: string) => void; close: () => void }[];

beforeEach(() => {
  services = startTrading({ UserId: 'AB1234', GroupId: 'HO', ManagerIP: '1' });
  pages = [];
  vi.spyOn(Device, 'openPageOverApp').mockImplementation((address) => {
    // The promise puts its own resolver into `close` at once, so the functions handed out below
    // call it through the variable. `show` only changes the text that markupOf gives from then on;
    // a page closed without it leaves an empty text.
    let [shown, close] = ['', () => {}];
    const closed = new Promise<void>((resolve) => (close = resolve));
    pages.push({ address, show: (markup) => (shown = markup), close: () => close() });
    return { markupOf: () => Promise.resolve(shown), close: () => close(), closed };
  });
  form = new fn_ToBrokerAccountViewModel();
});
// Payments that a test leaves open end with their session.
afterEach(endSession);

/**
 * The answers must be there before Initialize asks, and the amount is typed last because
 * Initialize empties it. The carrier's key shows that the bank has come; settled then leaves time
 * for the accounts.
 */
async function fill(bank: string, amount = '1000.50'): Promise<void> {
  offer(services, bank);
  await form.Initialize();
  await eventually(() => expect(form.key.bankId).toBe(bank));
  await settled();
  form.AmountEntered = amount;
}

it('keeps what the client types while products and banks are on their way', async () => {
  offer(services, 'BILL');
  // Initialize has already emptied the amount when it hands back its promise. What is typed next
  // may only be lost to an answer that arrives later, which is what must not happen.
  void form.Initialize();
  form.AmountEntered = '1000.50';
  await eventually(() => expect(form.key.bankId).toBe('BILL'));
  await settled();
  expect(form.AmountEntered).toBe('1000.50');
});

/** The client holds money for an IPO at his second bank; then all lists come again, as after "Retry". */
async function holdWhileListsCome(change: () => void): Promise<void> {
  offer(services, 'MERU', 'INGHOLD');
  await form.Initialize();
  // Product, bank, account and date all differ from what the form would pick by itself: 100, the
  // first bank, A2 and today. A choice that was lost and filled in again would therefore show.
  form.PGProductSel = form.PGProductList[2];
  await form.ProductSelectionChanged();
  form.PGBankSelected = form.PGBankList.at(-1);
  await form.BankSelectionChanged();
  form.BankAccSelected = form.BankAccList[1];
  form.ExpiryDate = inDaysFrom(today(), 7);
  form.AmountEntered = '5000';
  services.answer('GetToBrokerAccountProductList', new Error('no network'));
  await form.retry();
  expect(form.hasFailed).toBe(true);
  // The usual answers come first, since `change` replaces one of them.
  offer(services, 'MERU', 'INGHOLD');
  change();
  await form.retry();
  expect(form.hasFailed).toBe(false);
}

/**
 * Each answer lacks one thing chosen above: product 7, the second bank, that bank's carrier or
 * account A1.
 */
const lists = {
  GetToBrokerAccountProductList: { Table: [{ sProductId: 100, sProductName: 'Trading' }] },
  GetBankListForSelectedProduct: { Table1: named('Select Bank', 'MERU') },
  GetMappedBankListForSelectedBank: { Table1: [{ sBankId: key('LATE'), sBankName: 'Late' }] },
  GetBankAccountList: { Table1: [{ sAccountNo: 'A2', sAccountNoCustId: 'A2#^#C' }] },
};

it('keeps a whole payment while its lists come again', async () => {
  await holdWhileListsCome(() => {});
  expect([form.PGProductSel?.sProductName, form.key.bankId, form.BankAccSelected?.sAccountNo]).toEqual([
    'IPO',
    'INGHOLD',
    'A1',
  ]);
  expect([form.ExpiryDate, form.AmountEntered]).toEqual([inDaysFrom(today(), 7), '5000']);
});

it.each(Object.entries(lists))(
  'lets no amount stay that was meant for what %s lacks now',
  async (method, list) => {
    await holdWhileListsCome(() => services.answer(method, json(list)));
    expect(form.AmountEntered).toBe('');
  },
);

it('offers to read accounts again that could not be had', async () => {
  offer(services, 'MERU');
  services.answer('GetBankAccountList', new Error('no network'));
  await form.Initialize();
  form.AmountEntered = '5000';
  expect([form.hasFailed, payInError(form)?.text]).toEqual([true, 'Please select the Bank Account No']);
  offer(services, 'MERU');
  await form.retry();
  // The account is filled in where there was none, which is no change of choice, so the amount
  // stays.
  expect([form.hasFailed, form.BankAccSelected?.sAccountNo, form.AmountEntered]).toEqual([
    false,
    'A2',
    '5000',
  ]);
});

it('begins a new visit with the usual product, by net banking, without an amount', async () => {
  await holdWhileListsCome(() => {});
  form.release();
  // It isn't awaited, so the check sees the form before any list has come again: the product is
  // from the list still held, and the bank is already gone.
  void form.Initialize();
  expect([form.PGProductSel?.sProductId, form.PGBankSelected, form.AmountEntered]).toEqual([
    100,
    undefined,
    '',
  ]);
});

it("opens no bank's page while the device is offline", async () => {
  await fill('BILL');
  // This is registered before the network goes, so that a failing check can't leave the later
  // tests offline.
  onTestFinished(() => void (ViewGlobal.isNetworkAvailable = true));
  ViewGlobal.isNetworkAvailable = false;
  await SubmitClick(form);
  expect([pages, lastAlert()]).toEqual([[], expect.stringContaining('offline')]);
  expect([form.AmountEntered, form.unknown]).toEqual(['1000.50', undefined]);
});

const parametersOf = (address: string) => Object.fromEntries(new URL(address).searchParams);

it('asks the page of the bank for exactly what the form says', async () => {
  await fill('BILL');
  // It isn't awaited, because it ends only when the page of the bank does.
  void SubmitClick(form);
  await eventually(() => expect(pages).toHaveLength(1));
  expect(pages[0]!.address).toMatch(
    /^https:\/\/broker\.test\/PaymentGateway\/ProcessSendData\.aspx\?BankID=BILL&/,
  );
  // The amount is 1000.50 plus the charge of 10.10, so 1010.6. The comparison is exact, so a
  // parameter too many fails as well, and "Trading & more" comes back whole only if it was
  // escaped.
  expect(parametersOf(pages[0]!.address)).toEqual({
    BankID: 'BILL',
    AgencyID: '12,34 56',
    ProductId: '100',
    ProductName: 'Trading & more',
    Amount: '1010.6',
    BankGroupId: 'G',
    UserID: 'AB1234',
    UserGroupID: 'HO',
    Product: 'KOVA',
    ManagerId: '1',
    BankAcctNo: 'A2',
    BlockThirdParty: '1',
    BankBrokerCode: '',
    AccCustid: 'C-A2',
    MappedBankId: '123',
    HoldRelease: 'HOLD',
  });
});

// Only the parameters named in a row are compared, and undefined means that the address must lack
// it. An amount of 0 goes to a bank that is told none, either always or only for a hold.
it.each<[bank: string, mode: 'HOLD' | 'RELEASE', parameters: Record<string, string | undefined>]>([
  ['PNBHOLD', 'RELEASE', { PNBHoldRelease: 'RELEASE', HoldRelease: 'RELEASE' }],
  ['ANDHRA', 'RELEASE', { HoldRelease: 'HOLD' }],
  ['CBIHOLD', 'HOLD', { Amount: '0' }],
  ['CBIHOLD', 'RELEASE', { Amount: '1000.5' }],
  ['UCOHOLDSYNC', 'RELEASE', { Amount: '0' }],
  ['INGHOLD', 'HOLD', { INGHoldRelease: 'HOLD', ExpiryDate: '5-1-2027', HoldRelease: undefined }],
])('tells the page of %s to %s', async (bank, mode, parameters) => {
  // This fixes the date alone, so that waiting still works with real timers. The month counts from
  // 0: 5 January, expected as 5-1-2027.
  vi.setSystemTime(new Date(2027, 0, 5));
  await fill(bank);
  // The mode is set after the form is filled, because a change of bank or carrier puts it back to
  // HOLD.
  form.ModeOption = mode;
  void SubmitClick(form);
  await eventually(() => expect(pages).toHaveLength(1));
  vi.useRealTimers();
  const sent = parametersOf(pages[0]!.address);
  expect(Object.fromEntries(Object.keys(parameters).map((name) => [name, sent[name]]))).toEqual(parameters);
});

it('keeps the form and claims nothing when the page is closed half-way, and pays once for two taps', async () => {
  await fill('MERU');
  const first = SubmitClick(form);
  // The second tap can be awaited, since it returns at once while the first still holds the lock.
  await SubmitClick(form);
  expect(pages).toHaveLength(1);
  pages[0]!.close();
  await first;
  expect(form.unknown).toMatchObject({ amount: 1000.5, bankName: 'MERU' });
  expect([form.AmountEntered, form.PGBankSelected?.sBankName]).toEqual(['1000.50', 'MERU']);
  expect(lastAlert()).toBeUndefined();
});

it("shows the bank's own words once, and empties the form when they are read", async () => {
  await fill('MERU');
  let read = (_button: number) => {};
  // The answer to the message is held back, so the form can be looked at before and after the
  // client has read it.
  const show = vi
    .spyOn(ViewGlobal.Popup, 'show')
    .mockReturnValue(new Promise((answer) => (read = answer)) as never);
  const paid = SubmitClick(form);
  await eventually(() => expect(pages).toHaveLength(1));
  pages[0]!.show('Paid, <b>id 7</b>');
  await paid;
  expect(show).toHaveBeenCalledOnce();
  expect(show.mock.lastCall![0].scope).toEqual({ text: 'Paid, <b>id 7</b>' });
  expect([form.unknown, form.AmountEntered]).toEqual([undefined, '1000.50']);
  read(1);
  await settled();
  // "Select Product" is the first row, which clearing picks; a new visit would pick the second.
  expect([form.AmountEntered, form.PGProductSel?.sProductName]).toEqual(['', 'Select Product']);
});

it('tells nobody else what became of a payment', async () => {
  await fill('MERU');
  const show = vi.spyOn(ViewGlobal.Popup, 'show');
  const paid = SubmitClick(form);
  await eventually(() => expect(pages).toHaveLength(1));
  // The copy has the same values but is another object. The result must stay untold even though
  // the user's id is unchanged.
  Global.User = Object.assign(Object.create(Object.getPrototypeOf(Global.User)), Global.User);
  pages[0]!.show('Paid');
  await paid;
  expect(show).not.toHaveBeenCalled();
});

it.each([
  ['MERU', '₹1,000.50 was paid'],
  ['PNBHOLD', '₹1,000.50 was held'],
  ['UCOHOLDSYNC', 'your money was held'],
])('says at the end of a session what is open at %s: if %s', async (bank, what) => {
  await fill(bank);
  void SubmitClick(form);
  await eventually(() => expect(pages).toHaveLength(1));
  endSession();
  expect(lastAlert()).toContain(`It is not known if ${what}.`);
});

it('does not know what became of a hold that was never answered', async () => {
  // The balances are set before the form is filled, because this bank is asked for them as soon as
  // the account is known. The four parts are blocked, available, ledger and releasable.
  services.answer('GetBalanceForSelectedProduct', { ResponseStatus: true, ResponseString: '1|2|3|4' });
  services.answer('TBAVOSKTransaction', new Error('no network'));
  await fill('VOSK');
  expect(form.balances).toEqual({ blocked: '1', available: '2', ledger: '3', releasable: '4' });
  await SubmitClick(form);
  expect([form.unknown?.amount, pages]).toEqual([1000.5, []]);
});

it('takes nothing of a bank or a product that is no longer chosen', async () => {
  await fill('MERU');
  let answerLate = () => {};
  services.answer('GetMappedBankListForSelectedBank', async () => {
    await new Promise<void>((resolve) => (answerLate = resolve));
    return json({ Table1: [{ sBankId: key('LATE'), sBankName: 'Late' }] });
  });
  form.BankSelectionChanged();
  // One request came from filling the form, the second is the one held back. Only then is the
  // prompt row chosen, so the late answer belongs to a bank no longer selected.
  await eventually(() => expect(services.sent('GetMappedBankListForSelectedBank')).toHaveLength(2));
  form.PGBankSelected = form.PGBankList[0];
  form.BankSelectionChanged();
  answerLate();
  await settled();
  expect([form.PGMappedBankList, form.AmountEntered, form.key.bankId]).toEqual([[], '', '']);
});

// The upper limit is itself refused, so 9999999.98 is the highest amount that passes. The lower
// limit of 100 and its message come from the settings above.
it.each([
  ['9999999.99', 'Please enter Amount between 0 to 9999999.99'],
  ['9999999.98', undefined],
  ['.', 'Please enter valid Amount'],
  ['', 'Please enter valid Amount'],
  ['0', 'Please enter valid Amount'],
  ['99.99', 'Pay 100 or more'],
])('says of an amount of "%s": %s', async (amount, text) => {
  await fill('ATOMPG', amount);
  expect(payInError(form)?.text).toBe(text);
});

it('wants an id and fifty rupees for a payment by UPI, and sends the id as it was typed', async () => {
  await fill('MERU');
  form.BankingOption = 'UP';
  form.BankingOptionClicked();
  await eventually(() => expect(form.BankAccSelected?.sAccountNo).toBe('A2'));
  form.AmountEntered = '49.99';
  // Both fields are wrong here, and the id is reported first. With an id, 49.99 is refused and 50
  // passes.
  expect(payInError(form)).toEqual({ field: 'upiId', text: 'Please Enter UPI ID' });
  form.UPIID = 'asha@bank&Amount=1';
  expect(payInError(form)).toEqual({ field: 'amount', text: '[PG43]' });
  form.AmountEntered = '50';
  void SubmitClick(form);
  await eventually(() => expect(pages).toHaveLength(1));
  // Unescaped, the id would add a second Amount to the address, and the last one wins when the
  // parameters are read here.
  expect(parametersOf(pages[0]!.address)).toMatchObject({ UPIID: 'asha@bank&Amount=1', Amount: '50' });
});

it('opens no page over another screen when the bank is asked first, and says so', async () => {
  let answer = () => {};
  services.answer(
    'ValidateReleaseTransaction',
    () => new Promise((resolve) => (answer = () => resolve({ ResponseStatus: true }))),
  );
  await fill('INDIAN');
  const paid = SubmitClick(form);
  await eventually(() => expect(services.sent('ValidateReleaseTransaction')).toHaveLength(1));
  expect([reasonToWait('payment'), isBusy.value]).toEqual([
    expect.stringContaining('INDIAN is being'),
    false,
  ]);
  // The client leaves while the bank is still being asked. The answer then allows the payment, but
  // its page would cover another screen.
  form.release();
  answer();
  await paid;
  expect([pages, lastAlert(), form.unknown]).toEqual([
    [],
    expect.stringContaining('Nothing was paid'),
    undefined,
  ]);
});

it("opens a bank's page with a tap of its own where the browser holds it back", async () => {
  await fill('MERU');
  for (const agrees of [false, true]) {
    // Undefined means that the browser let no page open. It holds for one call only, so after a
    // yes the second attempt reaches the usual fake: one page and the lock kept. After a no there
    // is neither.
    vi.mocked(Device.openPageOverApp).mockReturnValueOnce(undefined);
    void SubmitClick(form);
    await eventually(() => expect(isLocked('payment')).toBe(true));
    lastQuestion().answer(agrees);
    await eventually(() => expect([pages.length, isLocked('payment')]).toEqual([Number(agrees), agrees]));
  }
  expect([form.unknown, lastAlert()]).toEqual([undefined, undefined]);
});

it('keeps saying that a payment is open while the next one fails before it has begun', async () => {
  await fill('INDIAN');
  services.answer('ValidateReleaseTransaction', { ResponseStatus: true });
  const first = SubmitClick(form);
  await eventually(() => expect(pages).toHaveLength(1));
  pages[0]!.close();
  await first;
  services.answer('ValidateReleaseTransaction', new Error('no network'));
  await SubmitClick(form);
  // The amount is that of the first payment. The second failed before a page was opened and must
  // not wipe out what is still open.
  expect([pages.length, form.unknown?.amount]).toEqual([1, 1000.5]);
});

it('opens no second page from a new form, and lets the client go on without the first', async () => {
  await fill('MERU');
  const paid = SubmitClick(form);
  await eventually(() => expect(pages).toHaveLength(1));
  form.release();
  form = new fn_ToBrokerAccountViewModel();
  await fill('MERU');
  await SubmitClick(form);
  expect([pages.length, reasonToWait('payment')]).toEqual([
    1,
    expect.stringContaining('page of MERU is open'),
  ]);

  // The page belongs to the first form, yet the new one tells of it, because both read the same
  // last payment. Once no form is on show, as further below, an alert has to say it.
  lastPayment.page!.close();
  await paid;
  // The form tells it, and no message beside it.
  expect([form.unknown?.amount, lastAlert()]).toEqual([1000.5, undefined]);
  const again = SubmitClick(form);
  await eventually(() => expect(pages).toHaveLength(2));
  form.release();
  pages[1]!.close();
  await again;
  expect(lastAlert()).toBe(
    'It is not known if ₹1,000.50 was paid. Look under “Funds Report” or at your bank.',
  );
});

it.each(['MERU', 'VOSK'])(
  'reads the funds report again for a client who looks there when a payment at %s ends, also after “Clear”',
  async (bank) => {
    await fill(bank);
    let answer = () => {};
    const answered = new Promise<void>((resolve) => (answer = resolve));
    services.answer('TBAVOSKTransaction', () => answered.then(() => ({ ResponseStatus: true })));
    services.answer('GetAllBankMappedToProduct', {
      ResponseStatus: true,
      ResponseDictionary: [{ Key: 'Another bank', Value: 'OTHER' }],
    });
    const paid = SubmitClick(form);
    // One of the two banks opens a page and the other is sent a request, so exactly one of either
    // is expected.
    await eventually(() => expect([...pages, ...services.sent('TBAVOSKTransaction')]).toHaveLength(1));
    form.ClearClick();
    form.release();
    await form.report.Initialize();
    pages[0]?.show('Paid');
    answer();
    await paid;
    await settled();
    const asked = services.sent('GetFundsReport');
    // The report is read once when it opens and once when the payment ends, both times with the
    // same filters.
    expect([asked.length, asked[0]]).toEqual([2, asked[1]]);
    expect(asked[0]).not.toContain('OTHER');
  },
);

it('shows who looks for an open payment the transfers of all banks since then, whatever he chose before', async () => {
  await fill('MERU');
  const paid = SubmitClick(form);
  await eventually(() => expect(pages).toHaveLength(1));
  // Also in the next session: banks take their time.
  endSession();
  showUser({ loggedIn: true, guest: false, id: 'AB1234' });
  pages[0]!.close();
  await paid;
  const ResponseDictionary = [{ Key: 'Another bank', Value: 'OTHER' }];
  services.answer('GetAllBankMappedToProduct', { ResponseStatus: true, ResponseDictionary });
  const { report } = form;
  Object.assign(report, { FromDate: '2024-03-01', ToDate: '2024-03-15', RadStatus: 1 });
  await report.Initialize();
  const day = writeDay(today(), 'mm:dd:yyyy');
  // Today replaces the dates of March 2024, the status is no longer the 1 chosen before, and no
  // bank narrows the list.
  expect(services.sent('GetFundsReport')).toEqual([`|${day}|${day}|2|||`]);
});

it('takes a double tap for one where the page goes to the browser, and can pay again a second later', async () => {
  const open = vi.spyOn(Device, 'openBrowser').mockReturnValue();
  await fill(C_S_BOM_BANKID);
  // Time is faked only now, since filling the form waits in real time. The second tap comes after
  // 900 ms and is ignored; 200 ms later, at 1100, a new one counts.
  vi.useFakeTimers();
  void SubmitClick(form);
  await vi.advanceTimersByTimeAsync(900);
  await SubmitClick(form);
  expect([open.mock.calls.length, form.unknown?.where]).toEqual([1, 'browser']);
  await vi.advanceTimersByTimeAsync(200);
  void SubmitClick(form);
  // The second payment's wait runs out here too, before real time returns, so no lock is left
  // behind.
  await vi.advanceTimersByTimeAsync(1_100);
  vi.useRealTimers();
  expect(open).toHaveBeenCalledTimes(2);
});
