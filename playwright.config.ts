import { availableParallelism } from 'node:os';
import { defineConfig } from '@playwright/test';
import type { Fixtures } from './e2e/app.ts';
import { findBrowser } from './scripts/browser.ts';

/** The journeys that matter most, which have to end well with any broker. */
const untidyJourneys =
  /(alerts|charts|failures|funds|market|marketWatch|month|multiLeg|plans|positions|tradingDay)\.spec\.ts/;

export default defineConfig<Fixtures>({
  testDir: 'e2e',
  globalSetup: './e2e/build.ts',
  // A slow machine takes its time, and may stumble once over a phone, a broker and a browser at work together.
  timeout: 120_000,
  expect: { timeout: 15_000 },
  retries: 1,
  fullyParallel: true,
  // "100%" would count the cores that this process may not use, too.
  workers: availableParallelism(),
  // Where so much fails, it is one fault that all of them meet.
  maxFailures: 10,
  forbidOnly: !!process.env.CI,
  reporter: 'list',
  projects: [
    { name: 'tidy broker' },
    { name: 'untidy broker', testMatch: untidyJourneys, use: { isBrokerUntidy: true } },
  ],
  use: {
    // What never comes need not be waited for as long as a whole journey.
    actionTimeout: 30_000,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
    trace: 'on-first-retry',
    launchOptions: { executablePath: findBrowser() },
  },
});
