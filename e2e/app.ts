import { test as base, expect, type Page } from '@playwright/test';
import { type Broker, type BrokerOptions, startBroker } from '../practice/broker';

export interface Fixtures {
  /** What the practice broker of this test does otherwise than usual. */
  brokerOptions: BrokerOptions;
  /** The broker answers as untidily as a real one. The journeys that matter most run against both. */
  isBrokerUntidy: boolean;
  /** The app loads all its screens while the first is on show, as a test needs that goes offline. */
  loadsAhead: boolean;
  broker: Broker;
  app: Page;
}

/** In which functions of the app a journey makes something fail. */
const failing = new Map<string, string[]>();

/** Any other failure that the app tells the broker's log of fails the journey. */
export const causesFailureIn = (...functions: string[]): unknown =>
  failing.set(base.info().testId, functions);

/** Each test has a practice broker of its own, and the app open against it. */
export const test = base.extend<Fixtures>({
  brokerOptions: [{}, { option: true }],
  isBrokerUntidy: [false, { option: true }],
  loadsAhead: [false, { option: true }],
  context: async ({ context, loadsAhead }, use) => {
    // The app first asks what there is to load, and here never learns it.
    if (!loadsAhead) {
      await context.addInitScript(() => {
        const { fetch } = window;
        window.fetch = (what, how) => (what === 'files.json' ? new Promise(() => {}) : fetch(what, how));
      });
    }
    await use(context);
  },
  broker: async ({ brokerOptions, isBrokerUntidy }, use) => {
    const broker = await startBroker({ untidy: isBrokerUntidy, ...brokerOptions });
    await use(broker);
    await broker.stop();
    const caused = failing.get(base.info().testId) ?? [];
    const failures = broker.log.filter(
      (line) => line.includes('MESSAGE=Exception') && !caused.some((name) => line.includes(`NAME=${name}|`)),
    );
    expect(failures, 'The app has logged failures').toEqual([]);
  },
  app: async ({ page, broker }, use) => {
    await page.goto(broker.address);
    await use(page);
  },
});

export { expect } from '@playwright/test';
