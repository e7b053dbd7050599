import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { C_V_NETPOSITION_PAGENO } from '@/core/constants';
import { Global } from '@/core/Global';
import { positionRow } from '@/testing/bookReplies';
import { lastAlert, openForm, startTrading } from '@/testing/orderForm';

let services: ReturnType<typeof startTrading>;

beforeEach(() => {
  services = startTrading();
  vi.useFakeTimers();
});
afterEach(() => vi.useRealTimers());

/** The order that closes a position of 100 shares, and what the broker says of that once something has traded. */
async function squareOffWhile(held: Record<'0' | '1', number | undefined>) {
  const rows = (type: '0' | '1') =>
    held[type] === undefined ? '' : positionRow({ 1: held[type], 16: 11002 });
  services.answer('GetNetPositionEmberonApp', (text) => ({
    ResponseStatus: true,
    ResponseString: rows(text.includes('|5023=1|') ? '1' : '0'),
  }));
  const given = { 12: 100, 368: 'DELIVERY', 9999: C_V_NETPOSITION_PAGENO };
  const { form, screen } = openForm('SELL', given);
  form.SubmitOrder();
  form.canConfirm = true;
  Global.pubsub.publish('OLRES', { MsgCode: '124', MsgData: '' });
  await vi.advanceTimersByTimeAsync(1_000);
  return { form, screen };
}

it.each([
  ['a part of it', 30, '30', '30 are left'],
  ['all of it', 0, '100', 'Nothing is left'],
  ['more than all of it', -20, '100', 'Nothing is left'],
])('closes no position that has been closed meanwhile: %s', async (_case, held, quantity, text) => {
  const { form, screen } = await squareOffWhile({ '0': held, '1': undefined });
  expect(lastAlert()).toContain(text);
  expect(screen.closeModal).toHaveBeenCalled();
  // Behind that of the hold, the order would go out as it was.
  expect(screen.closeDPModal).toHaveBeenCalled();
  expect([form.canConfirm, String(form.SelQty)]).toEqual([false, quantity]);
  form.DestroyView();
});

it('goes on while the position stands, in whichever view it does', async () => {
  const { form, screen } = await squareOffWhile({ '0': undefined, '1': 100 });
  expect(screen.closeModal).not.toHaveBeenCalled();
  expect(form.canConfirm).toBe(true);
  form.DestroyView();
});
