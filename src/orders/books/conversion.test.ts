/*
 * Checks how a position is moved from one product to another, from the quantity typed in to the
 * request that goes out. `open` loads a book of one row into the model and hands back the
 * conversion that the model opened for it. The tests then change fields of that conversion, submit
 * it and look at `sent`, which collects what is published on POSCONVREQ. Held-back replies and
 * fake timers put the broker's answer, the client's answer and the closing of the window in a
 * chosen order.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { positionRow, startWithClient } from '@/testing/bookReplies';
import { settled } from '@/testing/fakeServices';
import { fn_NetPosModel } from './fn_NetPosModel';

let session: ReturnType<typeof startWithClient>;
let model: fn_NetPosModel;
let sent: unknown[];

beforeEach(() => {
  session = startWithClient();
  sent = [];
  Global.pubsub.subscribe('POSCONVREQ', (_topic, request) => sent.push(request));
  model = new fn_NetPosModel();
});
// Two tests switch to fake timers and leave them on, so a later test that waits in real time would
// hang without this.
afterEach(() => void vi.useRealTimers());

/**
 * The keys of `given` are positions in the row, and they are spread after the default so that a
 * test can replace MARGIN too. `record` changes the order record behind the row in the same way.
 */
async function open(given: Parameters<typeof positionRow>[0] = {}, record = {}) {
  const ResponseString = positionRow({ 5: 'MARGIN', ...given }, record);
  session.services.answer('GetNetPositionEmberonApp', { ResponseString });
  await model.Load();
  const row = model.NpsList[0]!;
  model.PositionConversion('999', row);
  return model.PosiConversion;
}

const future = { 0: 'NSE', 1: 'FUTIDX', 2: 'NIFTY', 4: '28JAN2027' };
/**
 * 150 held in lots of 75, so two whole lots: the refused quantities below are measured against
 * these numbers.
 */
const openFuture = () => open({ 5: 'INTRADAY', 1: 150, 15: 2, 17: 'FUTIDX', 18: 75 }, future);

it('offers every product but the one that the position is in, margin plus and bracket orders', async () => {
  const conversion = await open();
  expect(conversion.FromProductType).toBe('MARGIN');
  // The position carries the caption of its product and the choices carry codes, so the two must
  // be matched: MARGIN is M.
  const codes = conversion.ToProduct.map(({ ProductTypeID }) => ProductTypeID);
  expect(codes).toContain('D');
  for (const code of ['M', 'MP', 'B']) expect(codes).not.toContain(code);
});

it('moves a sold position by its net quantity, and any by what was bought', async () => {
  // 1,020 bought less 2,120 sold leaves -1,100. The conversion offers that without its sign and
  // sends it as side 2.
  const conversion = await open({ 1: -1100, 8: '1,020', 9: '2,120' });
  expect([conversion.ModifiedQuantity, model.NetPositionWindowFlag]).toEqual([1100, true]);
  conversion.ModifiedQuantity = '40';
  await conversion.OnSubmit();
  expect(model.NetPositionWindowFlag).toBe(false);
  // Submitting has closed the window, and a closed conversion sends nothing, so it is opened again
  // for the second round.
  model.NetPositionWindowFlag = true;
  conversion.NetPosSelQty = 'Buy Quantity';
  // Has to follow the new choice: it replaces the 40 typed before with the 1,020 bought, which go
  // out as side 1.
  conversion.OnChangeQty();
  await conversion.OnSubmit();
  await settled();
  const request = { MktSegID: 1, Token: '2002', ProductType: 'D', SourceProductType: 'M' };
  expect(sent).toEqual([
    expect.objectContaining({ ...request, Quantity: 40, BuySell: '2' }),
    expect.objectContaining({ ...request, Quantity: 1020, BuySell: '1' }),
  ]);
});

// The cases stand apart in what they break. 0x4B would be 75, one whole lot, if it were read as a
// hexadecimal number, and still it is refused. 7.5 is in range but not whole; 100 is whole and in
// range but leaves 25 over a lot of 75.
it.each([
  ['', 'Please enter Quantity between 0 and original quantity / Lot'],
  ['-5', 'Please enter Quantity between 0 and original quantity / Lot'],
  ['151', 'Value greater than original quantity / Lot'],
  ['12a', 'Value greater than original quantity / Lot'],
  ['0x4B', 'Value greater than original quantity / Lot'],
  ['7.5', 'Quantity value is invaild'],
  ['100', 'Entered quantity not in multiples of Market Lot'],
])('refuses a quantity of "%s"', async (quantity, text) => {
  const conversion = await openFuture();
  conversion.ModifiedQuantity = quantity;
  await conversion.OnSubmit();
  await settled();
  expect(conversion.error).toEqual({ field: 'Quantity', text });
  // The window stays open, so that the client can correct the quantity.
  expect([sent, model.NetPositionWindowFlag]).toEqual([[], true]);
});

it.each([
  ['D_-1_1', true],
  ['D_3_1', true],
  ['D_1_1', false],
  ['C', false],
  ['', false],
  [undefined, true],
])('after the settlement "%s", asks before a contract goes on to delivery: %s', async (settlement, asks) => {
  const loggedInAt = Date.now() - 2 * 24 * 3600_000;
  // Month 0 is January. Counted on from a login two days back, this date falls three days before
  // the future expires; with that, D_3_1 asks and D_1_1 does not.
  Object.assign(Global.User, { HarnMgrDate: new Date(2027, 0, 23, 12), loggedInAt });
  const conversion = await openFuture();
  let reply = (_yes: boolean) => {};
  // Each question puts its own resolver into `reply`, so the test decides when the client answers,
  // and a second question needs a second reply.
  const asked = () => new Promise<boolean>((resolve) => (reply = resolve));
  const confirm = vi.spyOn(Global.Popup, 'ask').mockImplementation(asked);
  let answer = () => {};
  session.services.answer('GetSettlementTypeStatus', async () => {
    await new Promise<void>((resolve) => (answer = resolve));
    if (settlement === undefined) throw new Error('no network');
    return { ResponseString: settlement };
  });
  model.PhysicalSettlementRequest(2, '2002');
  const submitted = conversion.OnSubmit();
  await settled();
  // While the settlement is unknown the submission waits: it neither sends nor asks.
  expect([sent.length, confirm.mock.calls.length]).toEqual([0, 0]);
  answer();
  // Where the client is asked, `submitted` stays pending until `reply` is called, and awaiting it
  // here would block the test.
  if (!asks) await submitted;
  await settled();
  expect([sent.length, confirm.mock.calls.length]).toEqual(asks ? [0, 1] : [1, 0]);
  if (!asks) return;
  reply(false);
  await settled();
  expect(sent).toHaveLength(0);
  // A refusal does not end the conversion: submitting again asks again, and only the yes to that
  // second question sends.
  void conversion.OnSubmit();
  await settled();
  reply(true);
  await settled();
  expect(sent).toHaveLength(1);
});

it('asks after 3 seconds where nobody says how a contract is settled', async () => {
  const conversion = await openFuture();
  const ask = vi.spyOn(Global.Popup, 'ask').mockResolvedValue(false);
  session.services.answer('GetSettlementTypeStatus', () => new Promise(() => {}));
  model.PhysicalSettlementRequest(2, '2002');
  // Switched on only now, so that loading the book above still runs on real timers.
  vi.useFakeTimers();
  const submitted = conversion.OnSubmit();
  // 2,900 ms is just short of the limit, and the next 200 ms pass it.
  await vi.advanceTimersByTimeAsync(2_900);
  expect(ask).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  expect(ask).toHaveBeenCalledOnce();
  await submitted;
});

it('sends nothing for a conversion that was closed before the settlement was known', async () => {
  const conversion = await openFuture();
  // This settlement alone would send without a question, as the table above shows, so an empty
  // `sent` is due to the closed window.
  session.services.answer('GetSettlementTypeStatus', { ResponseString: 'C' });
  model.PhysicalSettlementRequest(2, '2002');
  const submitted = conversion.OnSubmit();
  model.NetPositionWindowFlag = false;
  await submitted;
  await settled();
  expect(sent).toEqual([]);
});

it('does not send what the broker says is gone, though he says so only after the client was asked', async () => {
  const conversion = await open();
  let answer = (_reply: object) => {};
  const late = new Promise<object>((resolve) => (answer = resolve));
  // Replaced after `open`, so the book has loaded already and the late reply meets the question
  // that submitting asks.
  session.services.answer('GetNetPositionEmberonApp', () => late);
  let reply = (_yes: boolean) => {};
  const asked = () => new Promise<boolean>((resolve) => (reply = resolve));
  const ask = vi.spyOn(Global.Popup, 'ask').mockImplementation(asked);
  vi.useFakeTimers();
  const submitted = conversion.OnSubmit();
  await vi.advanceTimersByTimeAsync(2_900);
  expect(ask).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  expect(ask.mock.lastCall?.[1]).toContain('does not say what is left');
  // The order matters: the broker's 30 arrives while the client's question is still open, and the
  // yes that follows must not send the older quantity.
  answer({ ResponseString: positionRow({ 1: 30, 5: 'MARGIN' }) });
  await vi.advanceTimersByTimeAsync(10);
  reply(true);
  await submitted;
  await vi.advanceTimersByTimeAsync(10);
  expect([sent, conversion.positionQuantity]).toEqual([[], 30]);
  expect(conversion.error?.text).toContain('30 are left');
});
