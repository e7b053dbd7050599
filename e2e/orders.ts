import type { Page } from '@playwright/test';
import * as segments from '@/core/constants/segments';
import type { Broker } from '../practice/broker';
import { expiryText } from '../practice/market/scripRecords';
import type { Order, OrderTerms } from '../practice/orders/orders';
import { button, choice, field } from './controls';

type Fields = Record<number, string | number>;

/** A new order for a share of the NSE, as the watch list hands it over. */
export function share(broker: Broker, side: 'BUY' | 'SELL', symbol: string, more: Fields = {}): string {
  const { instrument } = broker.market.find(symbol, segments.C_V_NSE_CASH);
  const { series, lot, tick, locator, token } = instrument;
  const scrip = { 200: 'NSE', 43: 'EQUITIES', 31: symbol, 32: series, 33: 'NA', 34: 'NA', 35: 'NA' };
  // The side stands first.
  const fields = Object.entries({ ...scrip, 47: lot, 48: tick, 399: locator, 7: token, 9999: 1, ...more });
  return [`11=${side}`, ...fields.map(([tag, value]) => `${tag}=${value}`)].join('|');
}

interface View {
  SharedObject: string;
  State: { go(screen: string): void };
  Popup: { show(options: object): { close(): void } };
  ModalDialog: { fromTemplateUrl(template: string): { show(): void; hide(): void } };
}

/** The app's `ViewGlobal`, for what no control of a screen leads to. */
export const viewOf = (page: Page) =>
  page.evaluateHandle(async () => {
    const start = document.querySelector<HTMLLinkElement>('link[rel=modulepreload][href*="/start-"]')!.href;
    const shared = Object.values((await import(start)) as Record<string, unknown>);
    return shared.find((value) => typeof value === 'object' && value && 'SharedObject' in value) as View;
  });

/** Opens the order form, or that for several contracts, with a hand-over, as the app's other screens do. */
export async function openOrderForm(page: Page, order: string, screen = 'Main.OrderEntry'): Promise<void> {
  const view = await viewOf(page);
  await view.evaluate(
    (it, [text, name]) => {
      it.SharedObject = text!;
      it.State.go(name!);
    },
    [order, screen],
  );
}

/** An order for a future, the nearest of its symbol, as the watch list hands it over. */
export function future(broker: Broker, exchange: string, segment: number, symbol: string): string {
  const { instrument } = broker.market.find(symbol, segment);
  const { kind, lot, tick, locator, token } = instrument;
  return share(broker, 'BUY', 'ASTERA', {
    200: exchange,
    43: kind,
    31: symbol,
    32: 'XX',
    33: expiryText(instrument.expiry),
    47: lot,
    48: tick,
    399: locator,
    7: token,
  });
}

/** Trades a share so many rupees above its last price, and returns the new one as the screens write it. */
export function trade({ market }: Broker, symbol: string, rupees: number): string {
  const quote = market.find(symbol, segments.C_V_NSE_CASH);
  market.trade(quote, quote.last + rupees * 100);
  return (quote.last / 100).toLocaleString('en-IN', { minimumFractionDigits: 2 });
}

let lastNumber = 0;

/** An order that reached the broker another way; without a price it trades at once. */
export function place(broker: Broker, symbol: string, given: Partial<OrderTerms> = {}): Order {
  const quote = broker.market.find(symbol, segments.C_V_NSE_CASH);
  const terms = {
    quote,
    side: 'buy',
    quantity: 10,
    disclosed: 0,
    price: 0,
    trigger: 0,
    product: 'D',
  } as const;
  const client = broker.clients[0]!;
  return broker.desk.place(client, String(9000 + ++lastNumber), { ...terms, immediate: false, ...given }, {});
}

/** Fills in a new plan, as far as "Submit": three shares of CALDERA, so many times a week. */
export async function enterPlan(app: Page, installments: number): Promise<void> {
  await app.getByRole('combobox', { name: 'Scrip' }).fill('calder');
  await app.getByRole('option', { name: /CALDERA/ }).click();
  await field(app, 'Quantity').fill('3');
  await button(app, 'Next').click();
  await choice(app, 'Weekly').click();
  await field(app, 'No. of Installments').fill(String(installments));
}
