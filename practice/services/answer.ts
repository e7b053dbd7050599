import { readTagValues } from '@/core/records';
import type { Session } from '../accounts/Sessions';
import type { Broker } from '../broker';
import { decryptTripleDES } from '../keys';
import { json, type Reply } from '../web/replies';
import type { Handler } from './handlers';

interface Envelope {
  strRequest?: string;
  strQCToken?: string;
}

const sessionGone = { ResponseStatus: false, ResponseCode: '109' };

/** Opens what was posted to one of the JSON services, and answers it. */
export async function answerCall(broker: Broker, handler: Handler, posted: string): Promise<Reply> {
  const content = JSON.parse(posted) as Envelope;
  const session = sessionOf(broker, content);
  if (session === 'unknown') return json(sessionGone);
  const text = content.strRequest ?? '';
  return json(await handler({ broker, text, fields: readTagValues(text), content, session }));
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
