import * as constants from '@/core/constants';
import type { WebServiceResponse } from '@/core/request';
import type { Session } from '../../accounts/Sessions';
import { tagged } from '../../records';
import { answered, type Call } from '../../services/handlers';
import { type OrderRequest, Refusal, requestType } from './OrderRequest';
import { multiLegOrder, spreadInOneOrder } from './multiLegOrder';
import { bracketOrder } from './protectedOrder';
import { convertPosition } from './positionConversion';
import { singleOrder } from './singleOrder';
import { standingOrder } from './standingOrder';

/** Marks a single order that is for a spread. */
const spread = '3';

/** What takes orders, by message code. */
const orderRequests: Record<string, OrderRequest> = {
  [constants.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST]: (call, session) =>
    call.fields[constants.C_S_TAG_ISSPREADSCRIP] === spread
      ? spreadInOneOrder(call, session)
      : singleOrder(call, session),
  [constants.C_S_MSGCODES_MULTILEGORDER_REQUEST]: multiLegOrder,
  [constants.C_V_MSGCODES_BRACKETORDER_ORDER_REQUEST]: bracketOrder,
  [constants.C_V_MSGCODES_GTDORDER_ORDER_REQUEST]: standingOrder,
};

const conversion = constants.C_V_MSGCODES_POSITION_CONVERSION_REQUEST;

export const isOrderRequest = (code: string): boolean => code in orderRequests || code === conversion;

/**
 * Takes an order message and answers it; a refusal goes to the client's streaming connection as well. An untidy broker
 * gives the reason alone, and says by the status of his answer that it is one.
 */
export function takeOrder(call: Call, session: Session): WebServiceResponse {
  const { broker, fields } = call;
  if (fields[constants.C_S_TAG_MSGCODE] === conversion) return answered(convertPosition(call, session));
  // An order for several contracts repeats its number for each.
  const number = (fields[constants.C_V_TAG_CLIENTORDERNO] ?? '').split('$')[0]!;
  try {
    if (fields[constants.C_V_TAG_CLIENTID] !== session.client.userId)
      throw new Refusal('This is not your account');
    const status = orderRequests[fields[constants.C_S_TAG_MSGCODE]!]!(call, session);
    return answered(answer(call, status, number));
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    broker.streaming.tell(session.client, Number(constants.C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT), [
      [constants.C_V_TAG_CLIENTORDERNO, number],
      [constants.C_V_TAG_ORDREQUEST_TYPE, requestType(call)],
      [constants.C_V_TAG_ORDERRORSTRING, error.message],
    ]);
    if (!broker.isUntidy) return answered(answer(call, `Gateway Error:${error.message}`, number));
    return { ResponseStatus: false, ResponseString: answer(call, error.message, number) };
  }
}

/**
 * Not every broker repeats the order's number, and some answer an order for several contracts with a code of its own,
 * to which the app doesn't listen.
 */
function answer({ broker, fields }: Call, status: string, clientOrderNumber: string): string {
  const isSeveral = fields[constants.C_S_TAG_MSGCODE] === constants.C_S_MSGCODES_MULTILEGORDER_REQUEST;
  const usual = constants.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST;
  return tagged([
    [
      constants.C_S_TAG_MSGCODE,
      broker.isUntidy && isSeveral ? constants.C_S_MSGCODES_MULTILEGORDER_REQUEST : usual,
    ],
    ...(broker.isUntidy ? [] : ([[constants.C_V_TAG_CLIENTORDERNO, clientOrderNumber]] as const)),
    [constants.C_V_TAG_ORDERSUBMITSTATUS, status],
  ]);
}
