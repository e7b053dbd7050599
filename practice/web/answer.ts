import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Faults } from './faults';
import { type Reply, send } from './replies';

const longestBody = 1_000_000;

/**
 * Answers one request of the app as far as the faults planned for its name let it. `reply` gets what was posted, and
 * gives nothing when there is no such page or method.
 */
export async function answer(
  { faults, calls }: { faults: Faults; calls: string[] },
  name: string,
  request: IncomingMessage,
  response: ServerResponse,
  reply: (posted: string) => Promise<Reply | undefined>,
): Promise<void> {
  const fault = faults.next(name);
  if (fault) await fault.due();
  if (fault?.kind === 'dropped') return void request.socket.destroy();
  if (fault?.kind === 'refused') return void response.writeHead(500).end();
  if (fault?.kind === 'nonsense') return void response.end('<html>Gateway error');

  try {
    const posted = await readBody(request);
    calls.push(name);
    const found = await reply(posted);
    if (fault?.kind === 'unheard') request.socket.destroy();
    else if (fault?.kind === 'replaced') response.end('{"error":"Gateway timeout"}');
    else if (found) await send(request, response, found);
    else {
      console.warn(`Practice broker: nothing answers ${request.method} ${request.url}`);
      response.writeHead(404).end();
    }
  } catch (error) {
    // The page that asked was closed: nobody waits for the answer.
    if (request.errored) return;
    console.error(`Practice broker: ${name} failed`, error);
    response.writeHead(500).end();
  }
}

async function readBody(request: IncomingMessage): Promise<string> {
  const pieces: Buffer[] = [];
  let length = 0;
  for await (const piece of request as AsyncIterable<Buffer>) {
    length += piece.length;
    if (length > longestBody) throw new Error('The request is too long');
    pieces.push(piece);
  }
  return Buffer.concat(pieces).toString('utf8');
}
