import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { answered, awaitAnswer, conversionInstruction } from '@/channel/instructions';
import type { PosConvRequest } from '@/channel/records/PosConvRequest';
import { C_V_NETPOSITION_PAGENO } from '@/core/constants';
import { Global } from '@/core/Global';
import { positionRow } from '@/testing/bookReplies';
import { lastAlert, lastQuestion, openForm, startTrading } from '@/testing/orderForm';

let services: ReturnType<typeof startTrading>;

beforeEach(() => {
  services = startTrading();
  vi.useFakeTimers();
});
afterEach(() => vi.useRealTimers());

/** What the broker says of the position from now on, in each of its two views. */
function hold(held: Record<'0' | '1', number | undefined> | 'not known'): void {
  const rows = (type: '0' | '1') =>
    held === 'not known' || held[type] === undefined ? '' : positionRow({ 1: held[type], 16: 11002 });
  services.answer('GetNetPositionEmberonApp', (text) =>
    held === 'not known'
      ? { ResponseStatus: false }
      : { ResponseStatus: true, ResponseString: rows(text.includes('|5023=1|') ? '1' : '0') },
  );
}
const today = (held: number) => ({ '0': held, '1': undefined });

/** The form of the order that closes a position of 100 shares. */
async function squareOff() {
  const { form, screen } = openForm('SELL', { 12: 100, 368: 'DELIVERY', 9999: C_V_NETPOSITION_PAGENO });
  await vi.advanceTimersByTimeAsync(10);
  screen.openModal.mockImplementation(() => (form.canConfirm = true));
  return { form, screen };
}

it.each([
  ['a part of it', 30, '30', '30 are left'],
  ['all of it', 0, '100', 'Nothing is left'],
  ['more than all of it', -20, '100', 'Nothing is left'],
])('closes no position that is closed while the client reads: %s', async (_case, held, quantity, text) => {
  hold(today(100));
  const { form, screen } = await squareOff();
  await form.SubmitOrder();
  expect([form.canConfirm, lastAlert()]).toEqual([true, undefined]);
  hold(today(held));
  for (let count = 0; count < 2; count++) {
    Global.pubsub.publish('AccountChanged', 'news');
    await vi.advanceTimersByTimeAsync(1_000);
  }
  expect(vi.mocked(Global.Popup.showAlert)).toHaveBeenCalledOnce();
  expect(lastAlert()).toContain(text);
  expect(screen.closeModal).toHaveBeenCalled();
  // Behind that of the hold, the order would go out as it was.
  expect(screen.closeDPModal).toHaveBeenCalled();
  expect([form.canConfirm, String(form.SelQty)]).toEqual([false, quantity]);
  form.DestroyView();
});

it('goes on while the position stands, in whichever view it does', async () => {
  hold({ '0': undefined, '1': 100 });
  const { form, screen } = await squareOff();
  await form.SubmitOrder();
  expect([screen.openModal.mock.calls.length, lastAlert()]).toEqual([1, undefined]);
  form.DestroyView();
});

it('asks for the position when the form opens and again at the review, though no news has come', async () => {
  hold(today(80));
  const { form, screen } = await squareOff();
  expect([lastAlert(), form.SelQty]).toEqual([expect.stringContaining('80 are left'), 80]);
  hold(today(0));
  await form.SubmitOrder();
  await form.SubmitOrder();
  expect(screen.openModal).not.toHaveBeenCalled();
  hold(today(90));
  await form.SubmitOrder();
  expect(screen.openModal).toHaveBeenCalledOnce();
  form.DestroyView();
});

const conversion = conversionInstruction({ MktSegID: 1, Token: 11002 } as PosConvRequest);
afterEach(() => answered(conversion, { ResponseStatus: true }));

it.each([
  ['is not known', true, () => hold('not known'), 'does not say what is left'],
  ['is not known', false, () => hold('not known'), 'does not say what is left'],
  ['is being converted', false, () => awaitAnswer(conversion), 'still being converted'],
])('lets the client decide when the position %s: %s', async (_case, agrees, happen, text) => {
  hold(today(100));
  happen();
  const { form, screen } = await squareOff();
  const review = form.SubmitOrder();
  await vi.advanceTimersByTimeAsync(10);
  expect(lastQuestion().text).toContain(text);
  expect(screen.openModal).not.toHaveBeenCalled();
  lastQuestion().answer(agrees);
  await review;
  expect(screen.openModal).toHaveBeenCalledTimes(agrees ? 1 : 0);
  form.DestroyView();
});

it('says nothing of what the order itself has closed', async () => {
  hold(today(100));
  const { form } = await squareOff();
  await form.SubmitOrder();
  Global.pubsub.subscribe('OEREQ', () => undefined);
  form.ConfirmOrder();
  hold(today(0));
  Global.pubsub.publish('AccountChanged', 'news');
  await vi.advanceTimersByTimeAsync(3_000);
  expect(lastAlert()).toBeUndefined();
  form.DestroyView();
});
