import { test as base, type Page } from '@playwright/test';
import { type Broker, type BrokerOptions, startBroker } from '../practice/broker';

interface Fixtures {
  /** What the practice broker of this test does otherwise than usual. */
  brokerOptions: BrokerOptions;
  broker: Broker;
  app: Page;
}

/** Each test has a practice broker of its own, and the app open against it. */
export const test = base.extend<Fixtures>({
  brokerOptions: [{}, { option: true }],
  broker: async ({ brokerOptions }, use) => {
    const broker = await startBroker(brokerOptions);
    await use(broker);
    await broker.stop();
  },
  app: async ({ page, broker }, use) => {
    await page.goto(broker.address);
    await use(page);
  },
});

export { expect } from '@playwright/test';
