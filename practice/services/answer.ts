import type { IncomingMessage, ServerResponse } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';
import { readTagValues } from '@/core/records';
import type { Session } from '../accounts/Sessions';
import type { Broker } from '../broker';
import { decryptTripleDES } from '../keys';
import { sendJSON } from '../replies';
import type { Handler } from './load';

interface Envelope {
  strRequest?: string;
  strQCToken?: string;
}

const longestBody = 1_000_000;
const sessionGone = { ResponseStatus: false, ResponseCode: '109' };

/** Answers a POST to one of the JSON services. */
export async function answerService(
  broker: Broker,
  handlers: Map<string, Handler>,
  path: string,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const method = path.split('/').pop()!;
  const fault = broker.faults.next(method);
  if (fault?.kind === 'dropped') return void request.socket.destroy();
  if (fault?.kind === 'refused') return void response.writeHead(500).end();
  if (fault?.kind === 'nonsense') return void response.end('<html>Gateway error');
  if (fault?.kind === 'late') await wait(fault.milliseconds);

  const handler = handlers.get(path.slice(1));
  if (!handler) {
    console.warn(`Practice broker: nothing answers ${path}`);
    return void response.writeHead(404).end();
  }
  try {
    const content = await readBody(request);
    const envelope = content as Envelope;
    broker.calls.push(method);
    const session = sessionOf(broker, envelope);
    if (session === 'unknown') return sendJSON(response, sessionGone);
    const text = envelope.strRequest ?? '';
    const answer = await handler({ broker, text, fields: readTagValues(text), content, session });
    if (fault?.kind === 'unheard') request.socket.destroy();
    else sendJSON(response, answer);
  } catch (error) {
    // The page that asked was closed: nobody waits for the answer.
    if (request.destroyed && !request.complete) return;
    console.error(`Practice broker: ${method} failed`, error);
    response.writeHead(500).end();
  }
}

/** A token that no session has means that the session is gone; an empty one that nobody is logged in. */
function sessionOf(broker: Broker, envelope: Envelope): Session | undefined | 'unknown' {
  if (envelope.strQCToken === undefined) return undefined;
  const { KOVA_TDES_MODE = 'OFF', KOVA_API_KEY = '' } = broker.configuration;
  const token =
    KOVA_TDES_MODE === 'OFF'
      ? broker.keys.decryptToken(envelope.strQCToken)
      : decryptTripleDES(envelope.strQCToken, KOVA_API_KEY);
  return token === '' ? undefined : (broker.sessions.find(token) ?? 'unknown');
}

async function readBody(request: IncomingMessage): Promise<unknown> {
  const pieces: Buffer[] = [];
  let length = 0;
  for await (const piece of request as AsyncIterable<Buffer>) {
    length += piece.length;
    if (length > longestBody) throw new Error('The request is too long');
    pieces.push(piece);
  }
  return JSON.parse(Buffer.concat(pieces).toString('utf8'));
}
