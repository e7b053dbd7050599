/*
 * Checks over real HTTP how the practice sites answer: with planned faults, with compression, and
 * with paths outside their pages. Most cases run against a broker started anew for each test,
 * while the compression cases call `send` from a small server of their own.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { type Broker, startBroker } from '../broker';
import { plain, send } from './replies';

let broker: Broker;

// A new broker for each test keeps the faults planned in one from reaching the next.
beforeEach(async () => {
  broker = await startBroker({ updatesPerSecond: 0 });
});
afterEach(() => broker.stop());

const page = (path = 'charges.html', init?: RequestInit) => fetch(broker.site('pages') + path, init);

describe('faults planned for a site', () => {
  it.each(['pages', 'pages/charges.html', '*'])('reach it under the name %s', async (name) => {
    // The fault is used up by the first request, so the second one succeeds. This also leaves
    // nothing planned before the next kind is tried.
    broker.faults.plan(name, 'refused', { times: 1 });
    expect((await page()).status).toBe(500);
    expect((await page()).status).toBe(200);
    broker.faults.plan(name, 'dropped', { times: 1 });
    // A dropped request has its socket destroyed, so `fetch` rejects instead of giving a status.
    await expect(page()).rejects.toThrow();
    broker.faults.plan(name, 'nonsense', { times: 1 });
    expect(await (await page()).text()).toBe('<html>Gateway error');
  });

  it('leave other pages and sites alone', async () => {
    broker.faults.plan('pages/holidays.html', 'refused');
    broker.faults.plan('vendor', 'refused');
    expect((await page()).status).toBe(200);
  });
});

// The last two columns are the encodings expected for a file and for a text reply. Replies held as
// strings are compressed with gzip even when the reader takes brotli.
it.each([
  ['gzip, deflate', 'gzip', 'gzip'],
  ['gzip, deflate, br', 'br', 'gzip'],
  ['identity', null, null],
])('sends files and replies as a reader takes them: %s', async (accepted, ofFile, ofReply) => {
  // At 6500 characters this is well above the 1000 bytes below which `send` leaves content
  // uncompressed.
  const text = 'Prices move. '.repeat(500);
  const file = { type: 'text/css', content: Buffer.from(text) };
  const server = createServer((request, response) => {
    void send(request, response, request.url === '/file' ? file : plain(text));
  }).listen(0);
  const address = `http://localhost:${(server.address() as AddressInfo).port}`;
  for (const [path, encoding] of Object.entries({ file: ofFile, reply: ofReply })) {
    // `fetch` unpacks the body itself, so the text must match whatever the encoding.
    const reply = await fetch(`${address}/${path}`, { headers: { 'Accept-Encoding': accepted } });
    expect([reply.headers.get('Content-Encoding'), await reply.text()]).toEqual([encoding, text]);
  }
  server.close();
});

it('serves nothing but the pages of a site', async () => {
  // Each 404 makes the broker warn; the mock keeps that out of the test output.
  vi.spyOn(console, 'warn').mockReturnValue();
  // Encoded slashes stop `fetch` from resolving the `..` parts before the request is sent, so the
  // server gets to see them.
  for (const path of ['partnerPages.ts', '..%2f..%2f..%2fpackage.json', '%2e%2e/index.ts', 'nothing.html']) {
    expect((await page(path)).status).toBe(404);
  }
});
