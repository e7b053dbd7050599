import { readFile, stat } from 'node:fs/promises';
import { extname, join, normalize } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { Reply } from './replies';

const types: Record<string, string | undefined> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.woff2': 'font/woff2',
};

const read = new Map<string, { changedAt: number; content: Promise<Buffer> }>();

/** A file of a folder that is served, from memory while it stays the same; sources and others are not served. */
export async function fileIn(folder: URL, path: string): Promise<Reply | undefined> {
  const type = types[extname(path)];
  const file = join(fileURLToPath(folder), normalize(`/${path}`));
  const changedAt = type && (await stat(file).catch(() => undefined))?.mtimeMs;
  if (!type || !changedAt) return undefined;
  let known = read.get(file);
  if (known?.changedAt !== changedAt) read.set(file, (known = { changedAt, content: readFile(file) }));
  return { type, content: await known.content, headers: { 'Cache-Control': 'no-cache' } };
}

const built = new URL('../../dist/', import.meta.url);

/** A file of the built app. */
export async function appFile(path: string): Promise<Reply | undefined> {
  const file = await fileIn(built, path || 'index.html');
  // File names of scripts and styles carry their content's digest.
  if (file && path.startsWith('assets/')) file.headers!['Cache-Control'] = 'max-age=31536000, immutable';
  return file;
}
