import { readTagValues } from '@/core/records';
import type { Session } from '../accounts/Sessions';
import type { Broker } from '../broker';
import { kept } from '../kept';
import { decryptTripleDES } from '../keys';
import { json, type Reply } from '../web/replies';
import type { Handler } from './handlers';

interface Envelope {
  strRequest?: string;
  strQCToken?: string;
}

const sessionGone = { ResponseStatus: false, ResponseCode: '109' };

const latestAnswers = kept((_broker: Broker) => new Map<string, Promise<Reply>>());
const mostKept = 100;

/**
 * Answers what was posted to one of the JSON services. A browser repeats a request by itself when its connection dies:
 * that is done once, and answered again. The app encrypts its token differently for each request of its own.
 */
export function answerCall(broker: Broker, handler: Handler, posted: string): Promise<Reply> {
  const content = JSON.parse(posted) as Envelope;
  if (!content.strQCToken || usesTripleDES(broker)) return carryOut(broker, handler, content);
  const answers = latestAnswers(broker);
  const answer = answers.get(posted) ?? carryOut(broker, handler, content);
  answers.set(posted, answer);
  if (answers.size > mostKept) answers.delete(answers.keys().next().value!);
  return answer;
}

async function carryOut(broker: Broker, handler: Handler, content: Envelope): Promise<Reply> {
  const session = sessionOf(broker, content);
  if (session === 'unknown') return json(sessionGone);
  const text = content.strRequest ?? '';
  return json(await handler({ broker, text, fields: readTagValues(text), content, session }));
}

const usesTripleDES = ({ configuration }: Broker): boolean =>
  (configuration.KOVA_TDES_MODE ?? 'OFF') !== 'OFF';

/** A token that no session has means that the session is gone; an empty one that nobody is logged in. */
function sessionOf(broker: Broker, envelope: Envelope): Session | undefined | 'unknown' {
  if (envelope.strQCToken === undefined) return undefined;
  const token = usesTripleDES(broker)
    ? decryptTripleDES(envelope.strQCToken, broker.configuration.KOVA_API_KEY ?? '')
    : broker.keys.decryptToken(envelope.strQCToken);
  return token === '' ? undefined : (broker.sessions.find(token) ?? 'unknown');
}
