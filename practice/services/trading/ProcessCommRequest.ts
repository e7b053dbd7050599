import { setTimeout as wait } from 'node:timers/promises';
import { C_V_TAG_CLIENTORDERNO } from '@/core/constants';
import { isOrderRequest, takeOrder } from '../../orders/requests';
import { webRequests } from '../../streaming/webRequests';
import type { Call, Handler } from '../handlers';

/** An untidy broker answers every other order so late that the next one may be on its way. */
const lateAnswer = 1_000;

const isLate = ({ broker, fields }: Call): boolean =>
  broker.isUntidy && Number.parseInt(fields[C_V_TAG_CLIENTORDERNO] ?? '', 10) % 2 === 0;

/** Takes the streaming protocol's messages one by one; each names its session itself. */
export const ProcessCommRequest: Handler = async (call) => {
  const token = call.fields['4'];
  const code = call.fields['64'] ?? '';
  const session = token ? call.broker.sessions.find(token) : undefined;
  if ((token || isOrderRequest(code)) && !session) return { ResponseStatus: false, ResponseCode: '109' };
  if (!isOrderRequest(code)) {
    const answer = webRequests[code]?.(call, session);
    return { ResponseStatus: answer !== undefined, ResponseString: answer ?? '' };
  }
  const answer = takeOrder(call, session!);
  if (isLate(call)) await wait(lateAnswer);
  return answer;
};
