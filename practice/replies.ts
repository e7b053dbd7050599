/*
 * Ends an HTTP response with either an HTML page or a value turned into JSON, both declared as
 * UTF-8.
 */
import type { ServerResponse } from 'node:http';

export function sendPage(response: ServerResponse, page: string): void {
  response.setHeader('Content-Type', 'text/html; charset=utf-8');
  response.end(page);
}

export function sendJSON(response: ServerResponse, value: unknown): void {
  response.setHeader('Content-Type', 'application/json; charset=utf-8');
  response.end(JSON.stringify(value));
}
