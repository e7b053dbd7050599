/*
 * Measures how much of the main thread the home screen needs while the prices of a 50-row watch
 * list move. A practice broker with no updates of its own gets a client with such a list, a timer
 * stirs just those quotes, and a slowed browser shows the page. Each round takes the shares of
 * script, style and layout while nobody scrolls, then the long tasks of a scroll. The exit code is
 * 1 if the best share exceeds the limit or no round scrolled without a long task.
 */
import { chromium, type CDPSession, type Page } from '@playwright/test';
import { watchListsOf } from '../practice/accounts/watchLists';
import { type Broker, startBroker } from '../practice/broker';
import { findBrowser } from '../scripts/browser';

/**
 * Lives in the page, where the observer set up below fills it.
 */
declare const tasks: number[];

const rows = 50;
const updatesPerSecond = 1000;
const slowdown = 4;
/** Percent of the main thread's time. */
const limit = 9;
const rounds = 4;
const seconds = 4;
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
  await page.getByLabel('User ID').fill('AB1234');
  await page.getByLabel('Password', { exact: true }).fill('Practice1!');
  await page.getByLabel('Password', { exact: true }).press('Enter');
  await page.getByRole('button', { name: /^Watchlist/ }).click();
  await page.getByRole('button', { name: 'LONG' }).click();
  // Waits for the last of the rows: once it is there, the whole list is.
  await page
    .getByRole('list', { name: 'Watchlist' })
    .getByRole('listitem')
    .nth(rows - 1)
    .waitFor();
}

interface Measured {
  /** Percent of the main thread's time. */
  script: number;
  style: number;
  layout: number;
  all: number;
  /** Milliseconds of each task over 50 ms. */
  longTasks: number[];
}

/**
 * Leaves out `all`, which is printed for information but not held against the limit.
 */
const shareOf = ({ script, style, layout }: Measured) => script + style + layout;

/** Processor time that the page's main thread has spent so far, in seconds. */
async function timeSpent(devTools: CDPSession) {
  const { metrics } = await devTools.send('Performance.getMetrics');
  const value = (name: string) => metrics.find((metric) => metric.name === name)!.value;
  return {
    script: value('ScriptDuration'),
    style: value('RecalcStyleDuration'),
    layout: value('LayoutDuration'),
    all: value('TaskDuration'),
  };
}

async function measure(page: Page, devTools: CDPSession): Promise<Measured> {
  const start = performance.now();
  const before = await timeSpent(devTools);
  await page.waitForTimeout(seconds * 1000);
  const after = await timeSpent(devTools);
  // The time that really passed, since the wait and the readings take a little more than four
  // seconds. With 0.36 s of script in 4 s the share is 9 percent.
  const elapsed = (performance.now() - start) / 1000;
  const share = (kind: keyof typeof after) => (100 * (after[kind] - before[kind])) / elapsed;

  // The shares are already read, so the scroll does not count in them. Clearing the list leaves
  // only the tasks reported from here on.
  await page.evaluate(() => tasks.splice(0));
  for (const yDistance of [-2200, 2200]) {
    await devTools.send('Input.synthesizeScrollGesture', { x: 195, y: 500, yDistance, speed: 1500 });
  }
  const longTasks = await page.evaluate(() => tasks);
  return {
    script: share('script'),
    style: share('style'),
    layout: share('layout'),
    all: share('all'),
    longTasks,
  };
}

const broker = await startBroker({ updatesPerSecond: 0 });
const browser = await chromium.launch({ executablePath: findBrowser(), args: ['--no-sandbox'] });
try {
  const quotes = fillWatchList(broker);
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, hasTouch: true });
  await openWatchList(page, broker.address);

  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  await page.evaluate(() => {
    Object.assign(globalThis, { tasks: [] });
    new PerformanceObserver((list) =>
      tasks.push(...list.getEntries().map(({ duration }) => duration)),
    ).observe({
      type: 'longtask',
    });
  });
  let next = 0;
  // Makes 50 quotes every 50 ms: `next` goes round the rows, so with 50 rows each one moves at
  // every beat, 20 times a second.
  const perBeat = (updatesPerSecond * beat) / 1000;
  const moving = setInterval(() => {
    broker.market.stir(Array.from({ length: perBeat }, () => quotes[next++ % rows]!));
  }, beat);
  // The first round shall meet a steady stream of prices, not the work of opening the page.
  await page.waitForTimeout(2000);

  // Whatever else the machine does makes a round slower, never faster.
  const measured: Measured[] = [];
  for (let round = 0; round < rounds; round++) measured.push(await measure(page, devTools));
  clearInterval(moving);
  const best = measured.sort((one, other) => shareOf(one) - shareOf(other))[0]!;
  // The lowest share and the fewest long tasks may come from different rounds; one round without a
  // long task is enough to meet that aim.
  const longTasks = Math.min(...measured.map((round) => round.longTasks.length));

  const percent = (value: number) => `${value.toFixed(1)}%`;
  console.log(
    `Home screen with a watch list of ${rows} rows, ${updatesPerSecond} prices a second, processor slowed ${slowdown} times:`,
  );
  console.log(
    `  script, style and layout: ${percent(shareOf(best))} of the main thread, ${limit}% at most`,
    `(script ${percent(best.script)}, style ${percent(best.style)}, layout ${percent(best.layout)},`,
    `all tasks ${percent(best.all)})`,
  );
  console.log(`  tasks over 50 ms while it scrolls: ${longTasks}, 0 at most`);
  if (shareOf(best) > limit || longTasks > 0) process.exitCode = 1;
} finally {
  await browser.close();
  await broker.stop();
}
