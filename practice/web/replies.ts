import type { IncomingMessage, ServerResponse } from 'node:http';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

/** What answers a request. */
export interface Reply {
  type: string;
  content: string | Buffer;
  /** 200 unless it says otherwise. */
  status?: number;
  /** What follows the status in its line, for who answers there. */
  reason?: string;
  headers?: Record<string, string>;
}

export const json = (value: unknown): Reply => ({
  type: 'application/json; charset=utf-8',
  content: JSON.stringify(value),
});
const html = (content: string): Reply => ({ type: 'text/html; charset=utf-8', content });
export const plain = (content: string): Reply => ({ type: 'text/plain; charset=utf-8', content });

/** A value from outside, as it may stand in a page. */
export const asText = (value: string): string =>
  value.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

/** A page of another site, in the looks that they share. */
export const page = (title: string, content: string): Reply =>
  html(`<!doctype html>
<html lang="en">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width" />
  <title>${title}</title>
  <link rel="stylesheet" href="/pages/page.css" />
  <h1>${title}</h1>
  ${content}
</html>`);

const isText = /^text\/|json|svg|xml/;
/** Less than this fits into one packet anyway. */
const leastCompressed = 1000;

const [toGzip, toBrotli] = [promisify(gzip), promisify(brotliCompress)];
const quality = { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } };

/** Files are the same buffer each time they are asked for, so each is compressed once. */
const compressedFiles = new WeakMap<Buffer, Map<string, Promise<Buffer>>>();

function compress(content: string | Buffer, accepted: string): [encoding: string, content: Promise<Buffer>] {
  if (typeof content === 'string') return ['gzip', toGzip(content)];
  const encoding = accepted.includes('br') ? 'br' : 'gzip';
  const known = compressedFiles.get(content) ?? new Map<string, Promise<Buffer>>();
  compressedFiles.set(content, known);
  const compressed =
    known.get(encoding) ?? (encoding === 'br' ? toBrotli(content, quality) : toGzip(content));
  known.set(encoding, compressed);
  return [encoding, compressed];
}

export async function send(
  request: IncomingMessage,
  response: ServerResponse,
  { type, content, status = 200, reason, headers = {} }: Reply,
): Promise<void> {
  const accepted = String(request.headers['accept-encoding'] ?? '');
  const head: Record<string, string> = { 'Content-Type': type, ...headers };
  let body = typeof content === 'string' ? Buffer.from(content) : content;
  if (body.length >= leastCompressed && isText.test(type) && accepted.includes('gzip')) {
    const [encoding, compressed] = compress(content, accepted);
    body = await compressed;
    Object.assign(head, { 'Content-Encoding': encoding, Vary: 'Accept-Encoding' });
  }
  response.statusCode = status;
  if (reason !== undefined) response.statusMessage = reason;
  response.writeHead(status, { ...head, 'Content-Length': body.length }).end(body);
}
