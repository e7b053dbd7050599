import { isOrderRequest, takeOrder } from '../../orders/requests';
import { webRequests } from '../../streaming/webRequests';
import type { Handler } from '../handlers';

/** Takes the streaming protocol's messages one by one; each names its session itself. */
export const ProcessCommRequest: Handler = (call) => {
  const token = call.fields['4'];
  const code = call.fields['64'] ?? '';
  const session = token ? call.broker.sessions.find(token) : undefined;
  if ((token || isOrderRequest(code)) && !session) return { ResponseStatus: false, ResponseCode: '109' };
  const answer = isOrderRequest(code) ? takeOrder(call, session!) : webRequests[code]?.(call, session);
  return { ResponseStatus: answer !== undefined, ResponseString: answer ?? '' };
};
