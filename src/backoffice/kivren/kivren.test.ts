/*
 * Plays the vendor through a stubbed fetch and drives the report screens against it, from
 * entering() to the rows or state of the report. Each test registers its replies with answer()
 * before a screen is entered, since entering asks at once. The lines that were sent are collected,
 * so that a test can check the request as well as what was made of the reply.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { settled, startWithFakeServices } from '@/testing/fakeServices';
import { readConfiguration } from '../configuration/readConfiguration';
import { KivrenBalanceCtrl, KivrenLedgerCtrl } from './screens';

/** The vendor answers in the status line; the line that he was sent says which report it is. */
type Answers = Record<string, () => Promise<string> | string>;

function answer(answers: Answers, status = 200): string[] {
  const lines: string[] = [];
  vi.stubGlobal('fetch', async (address: string, { body }: { body: string }) => {
    if (address !== 'http://vendor.test/') return new Response();
    lines.push(body);
    // The body is empty, as the app reads only the status text. A line such as 'LE-R1~AB1' is cut
    // at its first hyphen, which gives the key 'LE'.
    return new Response('', { status, statusText: await answers[body.split('-')[0]!]!() });
  });
  return lines;
}

const resultOf = (...elements: object[]) => JSON.stringify({ result: elements });

beforeEach(() => {
  startWithFakeServices();
  Global.User.UserId = 'AB1';
  Global.dConfigMaster.BACKOFFICE_VENDOR = 'KIVREN';
  // The prefixes here must match the keys that the tests hand to answer(), each with its hyphen.
  Global.BackOffice = readConfiguration('KIVREN', 'http://vendor.test/|FB-|MB-|LE-|OP-|DE-|R1');
});

async function openLedger() {
  const screen = new KivrenLedgerCtrl();
  screen.entering();
  await settled();
  return screen.report;
}

it('asks with a line of text and reads the status line', async () => {
  // A credit of '0.00' is shown as nothing, while the debit '1,250' loses its comma and gains two
  // decimals.
  const entry = { Narration: 'Bill', Date: '01/04/2026', Credit: '0.00', Debit: '1,250' };
  const lines = answer({ LE: () => resultOf(entry) });
  const ledger = await openLedger();
  expect(lines).toEqual(['LE-R1~AB1']);
  expect(ledger.rows).toMatchObject([{ Details: 'Bill', Credit: '', Debit: '1250.00' }]);
});

it.each([
  ['a plain phrase', () => 'OK', 'empty'],
  ['the words of a server that fails', () => 'Service Unavailable', 'failed', 503],
  ['a report from one that says it fails', () => resultOf({ Narration: 'Bill' }), 'filled', 500],
  ['nothing that a browser can read', () => '', 'failed'],
  ['no list', () => '{}', 'failed'],
  ['a broken line', () => Promise.reject(new TypeError('down')), 'failed'],
])('takes %s for what it is', async (_what, reply, state, status?: number) => {
  answer({ LE: reply }, status);
  expect((await openLedger()).state).toBe(state);
});

it('never shows one balance under the name of the other', async () => {
  // Replaced by the resolver once the first balance is asked for, which lets the test hold that
  // reply back until the tab has changed.
  let tell = (_text: string) => {};
  answer({
    FB: () => new Promise<string>((resolve) => (tell = resolve)),
    MB: () => resultOf({ Exchange: 'NFO', TotalMgn: '10' }),
  });
  const screen = new KivrenBalanceCtrl();
  screen.entering();
  await settled();
  screen.onSlideMove('Margin Balance');
  await settled();
  tell(resultOf({ Overall: '99' }));
  await settled();
  expect(screen.report.rows).toMatchObject([{ Exchange: 'NFO', TotalAmt: '10.00' }]);
});
