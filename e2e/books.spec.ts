import type { Page } from '@playwright/test';
import type { Broker } from '../practice/broker';
import type { Order, OrderTerms } from '../practice/orders/orders';
import { expect, test } from './app';

test.use({ brokerOptions: { updatesPerSecond: 0 } });
test.beforeEach(({ page }) => page.addInitScript(() => localStorage.setItem('Walkthrough', '1')));

let lastNumber = 0;

/** An order that reached the broker another way; without a price it trades at once. */
function place(broker: Broker, symbol: string, given: Partial<OrderTerms> = {}): Order {
  const quote = broker.market.find(symbol, 1);
  const terms = { quote, side: 'buy', quantity: 10, disclosed: 0, price: 0, trigger: 0, product: 'D' } as const;
  const client = broker.clients[0]!;
  return broker.desk.place(client, String(9000 + ++lastNumber), { ...terms, immediate: false, ...given }, {});
}

const below = (broker: Broker, symbol: string, rupees: number) =>
  broker.market.find(symbol, 1).last - rupees * 100;

async function open(app: Page, screen: string): Promise<void> {
  await app.getByLabel('User id').fill('AB1234');
  await app.getByLabel('Password', { exact: true }).fill('Practice1!');
  await app.getByLabel('Password', { exact: true }).press('Enter');
  await app.getByRole('button', { name: screen, exact: true }).click();
  await expect(app.getByRole('heading', { name: screen, exact: true })).toBeVisible();
}

const rows = (app: Page) => app.getByRole('main').or(app.locator('.screen')).getByRole('listitem');
const row = (app: Page, symbol: string) => rows(app).filter({ hasText: symbol });
const button = (app: Page, name: string) => app.getByRole('button', { name, exact: true });

test('an order moves from open to completed as it trades, without a touch', async ({ app, broker }) => {
  broker.desk.orders.length = 0;
  const order = place(broker, 'BRIGHTWAY', { price: below(broker, 'BRIGHTWAY', 5) });
  await open(app, 'Orders');
  await expect(row(app, 'BRIGHTWAY')).toContainText('0 of 10');
  await expect(row(app, 'BRIGHTWAY')).toContainText('Pending');
  broker.desk.modify(order, { price: 0 });
  await expect(app.getByText('No open orders.')).toBeVisible();
  await app.getByRole('tab', { name: /Completed 1/ }).click();
  await expect(row(app, 'BRIGHTWAY')).toContainText('Executed');
});
