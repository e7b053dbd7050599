/*
 * Reads a requested file from one of two folders and sends it with its content type and a caching
 * rule. A file that cannot be read, for whatever reason, is answered with 404.
 */
import { readFile } from 'node:fs/promises';
import type { ServerResponse } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { fileURLToPath } from 'node:url';

const built = fileURLToPath(new URL('../dist/', import.meta.url));
/**
 * The folder of this module; "/pages/" stays in the path, so those files lie in its `pages`
 * folder.
 */
const own = fileURLToPath(new URL('./', import.meta.url));

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.woff2': 'font/woff2',
};

/** Serves the built app and, under "/pages/", the broker's own pages. */
export async function serveFile(path: string, response: ServerResponse): Promise<void> {
  // Normalised before the folder is chosen: "/pages/../index.html" becomes "/index.html" and is
  // sought in the built app.
  const wanted = normalize(path === '/' ? '/index.html' : path);
  const file = join(wanted.startsWith('/pages/') ? own : built, wanted);
  try {
    const content = await readFile(file);
    response.setHeader('Content-Type', types[extname(file)] ?? 'application/octet-stream');
    // File names of scripts and styles carry their content's digest.
    response.setHeader(
      'Cache-Control',
      path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-cache',
    );
    response.end(content);
  } catch {
    response.writeHead(404).end('Not found');
  }
}
