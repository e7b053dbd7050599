import { type Browser, chromium, type Page } from '@playwright/test';
import { logIn, openMenu, skipTour } from '../e2e/users';
import { holdingsOf } from '../practice/accounts/holdings';
import { watchListsOf } from '../practice/accounts/watchLists';
import { type Broker, startBroker } from '../practice/broker';
import type { Quote } from '../practice/market/Market';
import { findBrowser } from '../scripts/browser';
import { slowDown, tell, timeSpent } from './measure';

const rows = 500;
const updatesPerSecond = 1000;
const beat = 50;
const perBeat = (updatesPerSecond * beat) / 1000;
const rounds = 5;
/** By the menu's names of their screens. The market's is the watch list; the others are to cost no more than it. */
const screens = ['Market', 'Positions', 'Holdings'] as const;
/** Times the cost of bare cells. */
const aim = 2.5;
/** A tablet: there the lists show most. */
const viewport = { width: 1024, height: 768 };

/** A client who watches, holds and has bought the same shares. */
function fillLists(broker: Broker): Quote[] {
  const client = broker.clients.find(({ userId }) => userId === 'AB1234')!;
  const quotes = broker.market.quotes.slice(-rows);
  const [list] = watchListsOf(client, broker.market);
  Object.assign(list!, { name: 'LONG', scrips: quotes.map(({ instrument }) => instrument) });
  const holdings = quotes.map(({ instrument: { symbol, previousClose } }) => {
    return { symbol, quantity: 10, held: 10, cost: previousClose / 100 };
  });
  holdingsOf(client).splice(0, Infinity, ...holdings);
  for (const quote of quotes) broker.desk.book.carry(client, quote, 'D', 10, quote.close);
  return quotes;
}

/** A table without any app, whose cells get as many prices and changes, each as soon as it is there. */
async function openBareCells(browser: Browser, prices: string[][]): Promise<Page> {
  const page = await browser.newPage({ viewport });
  await page.setContent(`<table>${'<tr><td width=200>-<td width=200>-'.repeat(rows)}</table>`);
  await page.evaluate(
    ([texts, count, pause]) => {
      const cells = [...document.querySelectorAll('td')].map(({ firstChild }) => firstChild as Text);
      let next = 0;
      setInterval(() => {
        for (const end = next + count; next < end; next++) {
          cells[next % cells.length]!.data = texts[next % texts.length]!;
        }
      }, pause);
    },
    [prices.flat(), 2 * perBeat, beat] as const,
  );
  return page;
}

const broker = await startBroker({ updatesPerSecond: 0, moreShares: rows });
const browser = await chromium.launch({ executablePath: findBrowser(), args: ['--no-sandbox'] });
try {
  const quotes = fillLists(broker);
  const prices = Array.from({ length: 20 }, () => {
    broker.market.stir(quotes);
    return quotes.map(({ last, close }) => [(last / 100).toFixed(2), ((last - close) / 100).toFixed(2)]);
  });
  const bareCells = await slowDown(await openBareCells(browser, prices.flat()));

  const page = await browser.newPage({ viewport, hasTouch: true });
  await skipTour(page);
  await page.goto(broker.address);
  await logIn(page);
  await page.getByRole('button', { name: /^Watchlist/ }).click();
  await page.getByRole('button', { name: 'LONG' }).click();
  // The app loads its other screens by and by.
  await page.waitForLoadState('networkidle');
  const app = await slowDown(page);
  let next = 0;
  const moving = setInterval(() => {
    broker.market.stir(Array.from({ length: perBeat }, () => quotes[next++ % rows]!));
  }, beat);

  const ratios: Record<(typeof screens)[number], number[]> = { Market: [], Positions: [], Holdings: [] };
  const both = [app, bareCells];
  const spent = () => Promise.all(both.map(timeSpent));
  for (let round = 0; round < rounds; round++) {
    for (const screen of screens) {
      // The holdings have no menu, but a way back to where it is.
      const back = page.getByRole('button', { name: 'Back', exact: true });
      if (await back.isVisible()) await back.click();
      await (await openMenu(page)).getByRole('button', { name: screen, exact: true }).click();
      await page.getByRole('listitem').filter({ hasText: 'SHARE1' }).first().waitFor();
      await page.waitForTimeout(1500);
      const before = await spent();
      await page.waitForTimeout(2000);
      for (const yDistance of [-2200, 2200]) {
        const scroll = { x: 500, y: 500, yDistance, speed: 1500 };
        await Promise.all(both.map((each) => each.send('Input.synthesizeScrollGesture', scroll)));
      }
      const [ofList, ofCells] = (await spent()).map((time, index) => time - before[index]!);
      ratios[screen].push(ofList! / ofCells!);
    }
  }
  clearInterval(moving);
  for (const screen of screens) {
    // Both are measured at the same time, and so under the same load; the median leaves out what met only one.
    const median = ratios[screen].sort((one, other) => one - other)[rounds >> 1]!;
    tell(`${rows} moving rows in ${screen}, against bare cells`, median, aim);
  }
} finally {
  await browser.close();
  await broker.stop();
}
