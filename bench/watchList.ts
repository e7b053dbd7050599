import { chromium, type CDPSession, type Page } from '@playwright/test';
import { watchListsOf } from '../practice/accounts/watchLists';
import { type Broker, startBroker } from '../practice/broker';
import { findBrowser } from '../scripts/browser';

const rows = 50;
const updatesPerSecond = 1000;
const slowdown = 4;
const seconds = 10;
const beat = 50;

/** A client whose watch list has so many scrips, and a market in which only they move. */
function fillWatchList(broker: Broker) {
  const client = broker.clients.find(({ userId }) => userId === 'AB1234')!;
  const quotes = broker.market.quotes
    .filter(({ instrument }) => client.segments.includes(instrument.segment))
    .slice(0, rows);
  const [list] = watchListsOf(client, broker.market);
  Object.assign(list!, { name: 'LONG', scrips: quotes.map(({ instrument }) => instrument) });
  return quotes;
}

async function openWatchList(page: Page, address: string): Promise<void> {
  await page.addInitScript(() => localStorage.setItem('Walkthrough', '1'));
  await page.goto(address);
  await page.getByLabel('User id').fill('AB1234');
  await page.getByLabel('Password', { exact: true }).fill('Practice1!');
  await page.getByLabel('Password', { exact: true }).press('Enter');
  await page.getByRole('button', { name: /^Watch list/ }).click();
  await page.getByRole('button', { name: 'LONG' }).click();
  await page
    .getByRole('list', { name: 'Watch list' })
    .getByRole('listitem')
    .nth(rows - 1)
    .waitFor();
}

/** Seconds that the page's main thread has spent so far. */
async function timeSpent(devTools: CDPSession) {
  const { metrics } = await devTools.send('Performance.getMetrics');
  const value = (name: string) => metrics.find((metric) => metric.name === name)!.value;
  return {
    clock: value('Timestamp'),
    script: value('ScriptDuration'),
    style: value('RecalcStyleDuration'),
    layout: value('LayoutDuration'),
    all: value('TaskDuration'),
  };
}

const broker = await startBroker({ updatesPerSecond: 0 });
const browser = await chromium.launch({ executablePath: findBrowser(), args: ['--no-sandbox'] });
try {
  const quotes = fillWatchList(broker);
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, hasTouch: true });
  await openWatchList(page, broker.address);

  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Performance.enable');
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  let next = 0;
  const perBeat = (updatesPerSecond * beat) / 1000;
  const moving = setInterval(() => {
    broker.market.stir(Array.from({ length: perBeat }, () => quotes[next++ % rows]!));
  }, beat);
  await page.waitForTimeout(2000);

  const before = await timeSpent(devTools);
  await page.waitForTimeout(seconds * 1000);
  const after = await timeSpent(devTools);
  const share = (...kinds: (keyof typeof after)[]) =>
    (100 * kinds.reduce((sum, kind) => sum + after[kind] - before[kind], 0)) / (after.clock - before.clock);

  await page.evaluate(() => {
    const tasks: number[] = [];
    Object.assign(globalThis, { tasks });
    new PerformanceObserver((list) =>
      tasks.push(...list.getEntries().map(({ duration }) => duration)),
    ).observe({
      type: 'longtask',
    });
  });
  for (const yDistance of [-2200, 2200, -2200, 2200]) {
    await devTools.send('Input.synthesizeScrollGesture', { x: 195, y: 500, yDistance, speed: 1500 });
  }
  const longTasks = await page.evaluate(() => (globalThis as unknown as { tasks: number[] }).tasks);
  clearInterval(moving);

  const percent = (value: number) => `${value.toFixed(1)}%`;
  console.log(
    `Watch list of ${rows} rows, ${updatesPerSecond} prices a second, processor slowed ${slowdown} times:`,
  );
  console.log(
    `  script, style and layout: ${percent(share('script', 'style', 'layout'))} of the main thread, 15% at most`,
    `(script ${percent(share('script'))}, style ${percent(share('style'))}, layout ${percent(share('layout'))},`,
    `all tasks ${percent(share('all'))})`,
  );
  console.log(
    `  tasks over 50 ms while it scrolls: ${longTasks.length}, 0 at most`,
    longTasks.map(Math.round),
  );
  if (share('script', 'style', 'layout') > 15 || longTasks.length > 0) process.exitCode = 1;
} finally {
  await browser.close();
  await broker.stop();
}
