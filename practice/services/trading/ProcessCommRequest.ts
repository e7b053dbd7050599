import { webRequests } from '../../streaming/webRequests';
import type { Handler } from '../load';

/** Takes the streaming protocol's messages one by one; each names its session itself. */
export const ProcessCommRequest: Handler = (call) => {
  const token = call.fields['4'];
  const session = token ? call.broker.sessions.find(token) : undefined;
  if (token && !session) return { ResponseStatus: false, ResponseCode: '109' };
  const answer = webRequests[call.fields['64'] ?? ''];
  return { ResponseStatus: answer !== undefined, ResponseString: answer?.(call, session) ?? '' };
};
