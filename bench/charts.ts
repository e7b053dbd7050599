import { type CDPSession, chromium, type FrameLocator, type Page } from '@playwright/test';
import { deepCopy } from '@/core/deepCopy';
import { ChartPanel } from '@/market/charts/layer/ChartPanel';
import { DataPeriodTypes, ChartDataTypes, ScripData } from '@/market/charts/layer';
import { indicatorCatalogue } from '@/market/charts/layer/indicatorCatalogue';
import { startBroker } from '../practice/broker';
import { findBrowser } from '../scripts/browser';
import { costsOf } from './measure';

declare let framesShown: number;

const slowdown = 4;
const rounds = 5;
const indicators = ['Bollinger Bands', 'Exponential Moving Average', 'Relative Strength Index'];

/** What a thousand ticks cost on a chart that has so many days, with the same indicators. */
function ticksOn(days: number): () => void {
  const history = new ScripData(ChartDataTypes.Historical, DataPeriodTypes.Daily);
  const day = 24 * 60 * 60 * 1000;
  for (let ago = days; ago > 0; ago--) history.addNextTick(Date.now() - ago * day, 1000, 100 + (ago % 17));
  const panel = new ChartPanel(0, true);
  panel.chartDataType = ChartDataTypes.Historical;
  panel.scripData.setDataTypePeriod(ChartDataTypes.Historical, DataPeriodTypes.Daily);
  panel.updateFullScripData(history);
  for (const { name, defaultParams } of indicatorCatalogue) {
    if (indicators.includes(name)) panel.addIndicator(deepCopy(defaultParams));
  }
  let tick = 0;
  return () => {
    for (let count = 0; count < 1000; count++) panel.addIntraDayTick(Date.now(), ++tick, 100 + (tick % 23));
  };
}

/** A text, since the page lacks what runs this file. */
const countFrames = `
  framesShown = 0;
  requestAnimationFrame(function count() {
    framesShown++;
    requestAnimationFrame(count);
  });
`;

/** Milliseconds that the main thread has worked so far. */
async function timeSpent(devTools: CDPSession): Promise<number> {
  const { metrics } = await devTools.send('Performance.getMetrics');
  return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
}

/** What the main thread does from the arrival of a chart's data until all is drawn, in the best round. */
async function costOfArrival(page: Page, devTools: CDPSession, ask: () => Promise<void>): Promise<number> {
  let [best, idle] = [Infinity, Infinity];
  const nextSecond = async () => {
    const before = await timeSpent(devTools);
    await page.waitForTimeout(1000);
    return (await timeSpent(devTools)) - before;
  };
  for (let round = 0; round < rounds; round++) {
    let arrive!: () => void;
    const isDue = new Promise<void>((resolve) => (arrive = resolve));
    await page.route('**/GetChartDataApps', async (route) => {
      const response = await route.fetch();
      await isDue;
      await route.fulfill({ response });
    });
    await ask();
    await page.waitForTimeout(1500);
    idle = Math.min(idle, await nextSecond());
    arrive();
    best = Math.min(best, await nextSecond());
    await page.unroute('**/GetChartDataApps');
  }
  return best - idle;
}

async function slowDown(page: Page): Promise<CDPSession> {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  return devTools;
}

/** Milliseconds of the main thread for each frame while a finger moves the chart. */
async function frameCost(page: Page, devTools: CDPSession): Promise<number> {
  let best = Infinity;
  for (let round = 0; round < rounds; round++) {
    await page.evaluate(() => (framesShown = 0));
    const before = await timeSpent(devTools);
    for (const xDistance of [250, -250]) {
      await devTools.send('Input.synthesizeScrollGesture', { x: 180, y: 300, xDistance, speed: 800 });
    }
    const shown = await page.evaluate(() => framesShown);
    best = Math.min(best, ((await timeSpent(devTools)) - before) / shown);
  }
  return best;
}

async function addIndicators(page: Page | FrameLocator): Promise<void> {
  for (const name of indicators) {
    await page.getByRole('button', { name: 'Indicators' }).click();
    await page.getByLabel('Indicator', { exact: true }).selectOption(name);
    await page.getByRole('button', { name: 'Add', exact: true }).last().click();
    await page.getByRole('button', { name: new RegExp(`^${name} \\(`) }).waitFor();
  }
}

const { few, many } = costsOf({ few: ticksOn(250), many: ticksOn(2500) });
const broker = await startBroker({ updatesPerSecond: 0 });
const browser = await chromium.launch({ executablePath: findBrowser(), args: ['--no-sandbox'] });
try {
  const page = await browser.newPage({ viewport: { width: 390, height: 700 }, hasTouch: true });
  await page.addInitScript({ content: countFrames });
  const { instrument } = broker.market.find('ASTERA', 1);
  await page.goto(`${broker.site('charts')}?mktsegid=1&tkn=${instrument.token}&interval=DAY&uid=AB1234`);
  await page.getByText(/^C/).first().waitFor();
  await addIndicators(page);
  const devTools = await slowDown(page);
  const choose = async (name: string) => {
    await page.getByRole('button', { name: /^Period/ }).click();
    await page.getByRole('radio', { name, exact: true }).click();
    await page.keyboard.press('Escape');
  };
  await choose('Weekly');
  const drawn = await costOfArrival(page, devTools, async () => {
    await choose('Weekly');
    await page.waitForTimeout(1000);
    await choose('Daily');
  });
  const frame = await frameCost(page, devTools);

  console.log(`Ten years of days with ${indicators.length} indicators, processor slowed ${slowdown} times:`);
  console.log(
    `  main thread from the data's arrival to the end of the drawing: ${drawn.toFixed(0)} ms, 200 at most`,
  );
  console.log(`  main thread for a frame while it is moved: ${frame.toFixed(1)} ms, 16.7 at most`);
  console.log(`  cost of a tick with ten years, against one: ${(many / few).toFixed(1)} times, 1.5 at most`);
  if (drawn > 200 || frame > 16.7 || many / few > 1.5) process.exitCode = 1;
} finally {
  await browser.close();
  await broker.stop();
}
