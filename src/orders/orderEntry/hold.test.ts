import { beforeEach, expect, it } from 'vitest';
import { openForm, startTrading } from '@/testing/orderForm';
import { eventually } from '@/testing/fakeServices';

let services: ReturnType<typeof startTrading>;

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

/** Sells shares of which `missing` are not free at the depository. */
async function sell(missing: number, quantity = 100, booked?: number) {
  const DPQtyTable = [{ PG_QuantityToHold: missing, sSecurityDesc: ' BRIGHTWAY ', ISIN: 'INE1' }];
  const details = JSON.stringify({ Table: banks, Table1: accounts, DPQtyTable });
  services.answer('GetDPAutoHoldStockDetails', { ResponseStatus: true, ResponseString: details });
  const order = { 9999: booked ? 3 : 1, 12: booked ?? '', 28: booked ? 'G1' : '' };
  const opened = openForm('SELL', { 368: 'DELIVERY', ...order });
  opened.form.SelQty = quantity;
  opened.form.SubmitOrder();
  const { openDPModal, openModal } = opened.screen;
  await eventually(() => expect([...openDPModal.mock.calls, ...openModal.mock.calls]).toHaveLength(1));
  return opened;
}

it.each([
  [0, 100, undefined, undefined],
  [40, 100, undefined, 40],
  [150, 150, 100, 50],
  [80, 80, 100, undefined],
])(
  'with %i shares missing, a sale of %i (booked: %s) asks to hold %s',
  async (missing, quantity, booked, asked) => {
    const { form, screen } = await sell(missing, quantity, booked);
    expect([screen.openDPModal.mock.calls.length, screen.openModal.mock.calls.length]).toEqual(
      asked ? [1, 0] : [0, 1],
    );
    if (asked) expect(form.PG_QuantityToHold).toBe(asked);
  },
);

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
  form.SubmitHoldRequest();
  await eventually(() => expect(screen.openModal).toHaveBeenCalledOnce());
  const [request = '', ...further] = services.sent('ProcessDPHoldRequest');
  expect(further).toEqual([]);
  const fields = decodeURIComponent(request).split('|');
  expect(fields.slice(9)).toEqual(['ABC', 'B2', 'C2', '1,8', 'BRIGHTWAY$INE1$41', 'KOVA']);
  expect(screen.closeDPModal).toHaveBeenCalledOnce();
});
