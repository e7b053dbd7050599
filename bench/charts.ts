/*
 * Compares the chart code with two yardsticks and tells three ratios. First, without a browser,
 * ticks are added by the thousand to panels of 250 and of 2,500 days. Then the app's chart, fed by
 * a practice broker, and a page with the drawing library alone show ten years of daily bars with
 * the same three indicators. Round by round both draw the data and are scrolled, and the
 * main-thread time of their best rounds is compared. Browser and broker are closed even when a
 * step between fails.
 */
import { type CDPSession, chromium, type Page } from '@playwright/test';
import type * as library from 'lightweight-charts';
import { deepCopy } from '@/core/deepCopy';
import { ChartPanel } from '@/market/charts/layer/ChartPanel';
import { DataPeriodTypes, ChartDataTypes, ScripData } from '@/market/charts/layer';
import { indicatorCatalogue } from '@/market/charts/layer/indicatorCatalogue';
import { startBroker } from '../practice/broker';
import { findBrowser } from '../scripts/browser';
import { costsOf, slowDown, tell, timeSpent } from './measure';

declare const LightweightCharts: typeof library;
declare let framesShown: number;
/** Of the page that has the library alone. */
declare let drawn: { series: library.ISeriesApi<library.SeriesType>; data: never[] }[];

const rounds = 5;
const indicators = ['Bollinger Bands', 'Exponential Moving Average', 'Relative Strength Index'];
const [year, tenYears] = [250, 2500];

/** A chart of so many days, with the indicators. */
function panelWith(days: number): ChartPanel {
  const history = new ScripData(ChartDataTypes.Historical, DataPeriodTypes.Daily);
  const day = 24 * 60 * 60 * 1000;
  // Runs from the oldest day to yesterday, so that time only rises; the prices go round between
  // 100 and 116.
  for (let ago = days; ago > 0; ago--) history.addNextTick(Date.now() - ago * day, 1000, 100 + (ago % 17));
  const panel = new ChartPanel(0, false);
  panel.chartDataType = ChartDataTypes.Historical;
  panel.scripData.setDataTypePeriod(ChartDataTypes.Historical, DataPeriodTypes.Daily);
  panel.updateFullScripData(history);
  for (const { name, defaultParams } of indicatorCatalogue) {
    if (indicators.includes(name)) panel.addIndicator(deepCopy(defaultParams));
  }
  return panel;
}

/**
 * The count lives outside the returned function, so the second argument keeps rising from call to
 * call instead of starting over in each round.
 */
function thousandTicksOn(panel: ChartPanel): () => void {
  let tick = 0;
  return () => {
    for (let count = 0; count < 1000; count++) panel.addIntraDayTick(Date.now(), ++tick, 100 + (tick % 23));
  };
}

/** All that a chart draws, as its library takes it. */
function linesOf({ scripData, indicatorList, graphPanels }: ChartPanel) {
  const { TickTime, Open, High, Low, Close, Volume } = scripData;
  // The panel keeps one array per field and times in milliseconds; the library wants one object
  // per bar and whole seconds.
  const bars = (at: (bar: number) => object) =>
    TickTime.map((time, bar) => ({ time: Math.floor(time / 1000), ...at(bar) }));
  const prices = bars((bar) => ({ open: Open[bar], high: High[bar], low: Low[bar], close: Close[bar] }));
  const volumes = bars((bar) => ({ value: Volume[bar] }));
  // A bar for which an indicator has no number gets a time alone, which the library takes as a
  // gap. Each line goes to the pane with the index of its own panel.
  const indicatorLines = indicatorList.flatMap(({ indicatorParams, IndicatorData }) =>
    IndicatorData.map(({ data }) => ({
      type: 'LineSeries' as const,
      options: { lineWidth: 1 as const },
      place: graphPanels.indexOf(indicatorParams.panel),
      data: bars((bar) => (typeof data[bar] === 'number' ? { value: data[bar] } : {})),
    })),
  );
  return [
    { type: 'CandlestickSeries' as const, options: {}, place: 0, data: prices },
    { type: 'HistogramSeries' as const, options: { priceScaleId: 'volume' }, place: 0, data: volumes },
    ...indicatorLines,
  ];
}

/** Has these lines drawn by the library in a page that holds nothing else. */
async function openAlone(page: Page, lines: ReturnType<typeof linesOf>): Promise<void> {
  await page.goto('about:blank');
  await page.setContent('<!doctype html><body style="margin: 0; height: 100vh">');
  await page.addScriptTag({
    path: 'node_modules/lightweight-charts/dist/lightweight-charts.standalone.production.js',
  });
  // The function runs in the page and sees only what is passed to it, so the lines travel as plain
  // data. The series stay empty here; their data waits in `drawn` until a round sets it.
  await page.evaluate((given) => {
    const chart = LightweightCharts.createChart(document.body, {
      autoSize: true,
      timeScale: { barSpacing: 5 },
    });
    drawn = given.map(({ type, options, place, data }) => {
      return { series: chart.addSeries(LightweightCharts[type], options, place), data: data as never[] };
    });
  }, lines);
}

/** A text, since the page lacks what runs this file. */
const globals = `
  drawn = [];
  framesShown = 0;
  requestAnimationFrame(function count() {
    framesShown++;
    requestAnimationFrame(count);
  });
`;

/** What the main thread does until all is drawn. */
async function costOfDrawing(page: Page, devTools: CDPSession, begin: () => Promise<unknown>) {
  const before = await timeSpent(devTools);
  await begin();
  // Drawing may go on in later frames, so it gets a fixed time. Only processor time is counted, so
  // the idle part of the two seconds adds next to nothing.
  await page.waitForTimeout(2000);
  return (await timeSpent(devTools)) - before;
}

/** What the main thread does for each frame while a finger moves the chart. */
async function costOfFrame(page: Page, devTools: CDPSession): Promise<number> {
  await page.evaluate(() => (framesShown = 0));
  const before = await timeSpent(devTools);
  // There and back, so that the chart ends about where it began and the next round meets the same
  // view.
  for (const xDistance of [250, -250]) {
    await devTools.send('Input.synthesizeScrollGesture', { x: 180, y: 300, xDistance, speed: 800 });
  }
  return ((await timeSpent(devTools)) - before) / (await page.evaluate(() => framesShown));
}

async function choosePeriod(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: /^Period/ }).click();
  await page.getByRole('radio', { name, exact: true }).click();
  await page.keyboard.press('Escape');
}

/** Asks for ten years of days. They arrive when the result is called. */
async function askForDays(page: Page): Promise<() => Promise<void>> {
  // After Weekly, the later choice of Daily is a change that asks the server again. The pause lets
  // Weekly's own request pass before the route below is set, which holds just one.
  await choosePeriod(page, 'Weekly');
  await page.waitForTimeout(1000);
  const answer = new Promise<() => Promise<void>>((resolve) => {
    void page.route(
      '**/GetChartDataApps',
      async (route) => {
        const response = await route.fetch();
        // Hands out the function uncalled: the answer has come from the broker, but the page gets
        // it only when the caller says so.
        resolve(() => route.fulfill({ response }));
      },
      { times: 1 },
    );
  });
  await choosePeriod(page, 'Daily');
  await page.waitForTimeout(1000);
  return answer;
}

/**
 * The panels are built before the clock starts. Ten times as many bars may make a tick at most
 * three times as dear.
 */
const { few, many } = costsOf({
  few: thousandTicksOn(panelWith(year)),
  many: thousandTicksOn(panelWith(tenYears)),
});
tell('Cost of a tick in a chart of ten years, against one of a year', many / few, 3);

const broker = await startBroker({ updatesPerSecond: 0 });
const browser = await chromium.launch({ executablePath: findBrowser(), args: ['--no-sandbox'] });
try {
  const open = async () => {
    const page = await browser.newPage({ viewport: { width: 390, height: 700 }, hasTouch: true });
    // Must come before any navigation, since it runs only in documents opened later.
    await page.addInitScript({ content: globals });
    return page;
  };
  const alone = await open();
  await openAlone(alone, linesOf(panelWith(tenYears)));

  const page = await open();
  const { instrument } = broker.market.find('ASTERA', 1);
  await page.goto(`${broker.site('charts')}?mktsegid=1&tkn=${instrument.token}&interval=DAY&uid=AB1234`);
  await page.getByText(/^C/).first().waitFor();
  for (const name of indicators) {
    await page.getByRole('button', { name: 'Indicators' }).click();
    await page.getByLabel('Indicator', { exact: true }).selectOption(name);
    await page.getByRole('button', { name: 'Add', exact: true }).last().click();
    await page.getByRole('button', { name: new RegExp(`^${name} \\(`) }).waitFor();
  }
  // Slowed only now, so that setting up runs at full speed; both pages get the same brake.
  const [app, yardstick] = [await slowDown(page), await slowDown(alone)];

  const [drawing, moving, drawingAlone, movingAlone]: number[][] = [[], [], [], []];
  for (let round = 0; round < rounds; round++) {
    // The inner call is awaited first: choosing the period and fetching the days lie outside the
    // measurement, which begins when the held answer is let go.
    drawing!.push(await costOfDrawing(page, app, await askForDays(page)));
    // Emptied and left alone for a second, so that the measured call draws all bars afresh and
    // bears none of the clearing.
    await alone.evaluate(() => drawn.forEach(({ series }) => series.setData([])));
    await alone.waitForTimeout(1000);
    const drawAlone = () => alone.evaluate(() => drawn.forEach(({ series, data }) => series.setData(data)));
    drawingAlone!.push(await costOfDrawing(alone, yardstick, drawAlone));
    moving!.push(await costOfFrame(page, app));
    movingAlone!.push(await costOfFrame(alone, yardstick));
  }
  // Whatever else the machine does makes a round slower, never faster.
  const ratio = (one: number[], other: number[]) => Math.min(...one) / Math.min(...other);
  tell('Ten years of days read and drawn, against the library alone', ratio(drawing!, drawingAlone!), 2.5);
  tell('A frame while they are moved, against the library alone', ratio(moving!, movingAlone!), 1.5);
} finally {
  await browser.close();
  await broker.stop();
}
