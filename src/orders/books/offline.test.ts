/*
 * Checks that the order and position screens send nothing while the device is offline. Each test
 * opens a real screen on one faked row while the network is there, then clears
 * `ViewGlobal.isNetworkAvailable` and acts. Three things are compared afterwards: the topics that
 * were heard, the screens that were opened and the alerts.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { C_S_TAG_SQUAREOFF } from '@/core/constants';
import { openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { orderRow, positionRow, startWithClient } from '@/testing/bookReplies';
import { settled } from '@/testing/fakeServices';
import { topicsHeard } from '@/testing/topics';
import { NetPositionCtrl } from './NetPositionCtrl';
import { OrderBookCtrl } from './OrderBookCtrl';

let session: ReturnType<typeof startWithClient>;
let sent: string[];

beforeEach(() => {
  session = startWithClient();
  sent = topicsHeard('OEREQ', 'MLOEREQ', 'POSCONVREQ');
});
afterEach(() => {
  // `ViewGlobal` and the list of dialogs outlive a test, so both are put back; otherwise the next
  // one could start offline or find an old dialog.
  ViewGlobal.isNetworkAvailable = true;
  openDialogs.length = 0;
});

const told = expect.stringContaining('Your device is offline, so nothing was sent.');

async function openOrders() {
  // Leg indicator 9 makes this the main leg of a bracket order, so that it stands in the list
  // itself and can be exited.
  const ResponseString = orderRow({ 2: 'True', 3: 'True', 11: 'BRACKET ORDER' }, { 32: 'B1', 33: 9 });
  session.services.answer('GetOrderBookEmberonApp', { ResponseString, OBTabStatus: '1' });
  const screen = new OrderBookCtrl();
  screen.entering();
  await settled();
  return { screen, order: screen.OrderBookData.FrontData[0]! };
}

async function openPositions() {
  session.services.answer('GetNetPositionEmberonApp', { ResponseString: positionRow() });
  const screen = new NetPositionCtrl();
  screen.entering();
  await settled();
  return { screen, position: screen.NetPoss.NpsList[0]! };
}

it('refuses every action on an order while the device is offline, and leaves the order open', async () => {
  const { screen, order } = await openOrders();
  screen.ViewOrdDetails(order);
  ViewGlobal.isNetworkAvailable = false;
  screen.CancelOrder(order);
  screen.ModifyOrder(order);
  screen.Exit(order);
  screen.PositionConversion(order);
  screen.Reorder(order);
  await settled();
  // One alert for each of the five actions, so none of them fails silently.
  expect(session.alerts).toEqual([told, told, told, told, told]);
  expect([sent, session.opened, openDialogs]).toEqual([[], [], []]);
  expect(screen.OrderBookData.details.row).toBe(order);
});

it('sends no cancellation that is confirmed after the network has gone', async () => {
  const { screen, order } = await openOrders();
  screen.CancelOrder(order);
  // The network goes between question and answer, so a check made only when the dialog opens would
  // not be enough.
  ViewGlobal.isNetworkAvailable = false;
  openDialogs.at(-1)!.buttons!.at(-1)!.onTap!();
  await settled();
  expect([sent, session.alerts]).toEqual([[], [told]]);
});

it('squares nothing off while the device is offline, and keeps a conversion as it was entered', async () => {
  const { screen, position } = await openPositions();
  screen.NetPositionConv('999', position);
  const conversion = screen.NetPoss.PosiConversion;
  conversion.ModifiedQuantity = '40';
  ViewGlobal.isNetworkAvailable = false;
  await conversion.OnSubmit();
  // The window stays open with the quantity typed in, which lets the same `OnSubmit` succeed
  // further down without new input.
  expect([screen.NetPoss.NetPositionWindowFlag, conversion.ModifiedQuantity]).toEqual([true, '40']);
  screen.NetPositionConv(C_S_TAG_SQUAREOFF, position);
  expect([sent, session.opened, session.alerts]).toEqual([[], [], [told, told]]);
  ViewGlobal.isNetworkAvailable = true;
  await conversion.OnSubmit();
  await settled();
  expect(sent).toEqual(['POSCONVREQ']);
});
