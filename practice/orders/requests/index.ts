import * as tags from '@/core/constants';
import type { Session } from '../../accounts/Sessions';
import type { Call } from '../../services/load';
import { type OrderRequest, Refusal, requestType } from './OrderRequest';
import { singleOrder } from './singleOrder';

/** What takes orders, by message code. */
const orderRequests: Record<string, OrderRequest> = {
  [tags.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST]: singleOrder,
};

export const isOrderRequest = (code: string): boolean => code in orderRequests;

/** Takes an order message and answers it; a refusal goes to the client's streaming connection as well. */
export function takeOrder(call: Call, session: Session): string {
  const { broker, fields } = call;
  const number = fields[tags.C_V_TAG_CLIENTORDERNO] ?? '';
  try {
    if (fields[tags.C_V_TAG_CLIENTID] !== session.client.userId)
      throw new Refusal('This is not your account');
    return answer(orderRequests[fields[tags.C_S_TAG_MSGCODE]!]!(call, session), number);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    broker.streaming.tell(session.client, Number(tags.C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT), [
      [tags.C_V_TAG_CLIENTORDERNO, number],
      [tags.C_V_TAG_ORDREQUEST_TYPE, requestType(call)],
      [tags.C_V_TAG_ORDERRORSTRING, error.message],
    ]);
    return answer(`Gateway Error:${error.message}`, number);
  }
}

const answer = (status: string, clientOrderNumber: string): string =>
  [
    `${tags.C_S_TAG_MSGCODE}=${tags.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST}`,
    `${tags.C_V_TAG_CLIENTORDERNO}=${clientOrderNumber}`,
    `${tags.C_V_TAG_ORDERSUBMITSTATUS}=${status}`,
  ].join('|');
