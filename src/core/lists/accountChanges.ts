import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import * as codes from '../constants/messageCodes';
import { Global } from '../Global';

/** What makes a list of the client's out of date. */
export type AccountChange = 'order' | 'trade' | 'conversion' | 'reconnection';

const messages: Record<Exclude<AccountChange, 'reconnection'>, readonly string[]> = {
  order: [
    codes.C_V_MSGCODES_ORDER_RESPONSE,
    codes.C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT,
    codes.C_V_MSGCODES_BRACKETORDER_ORDER_RESPONSE,
    codes.C_V_MSGCODES_BRACKETORDER_ORDER_ACKNOWLEDGEMENT,
    codes.C_V_MSGCODES_GTDORDER_ORDER_RESPONSE,
    codes.C_V_MSGCODES_GTDORDER_ORDER_ACKNOWLEDGEMENT,
    codes.C_S_MSGCODES_MULTILEGORDER_RESPONSE,
    codes.C_S_MSGCODES_MULTILEGORDER_ACK,
    codes.C_V_MSGCODES_SLTRIGGER_RESPONSE,
  ],
  trade: [codes.C_V_MSGCODES_TRADE_RESPONSE],
  conversion: [codes.C_V_MSGCODES_POSITION_CONVERSION_RESPONSE],
};

/** Tells of each change of these kinds as it is heard of, until the returned function is called. */
export function onAccountChange(changes: readonly AccountChange[], tell: () => void): () => void {
  const expected = changes.flatMap((change) => (change === 'reconnection' ? [] : messages[change]));
  const tokens = [
    Global.pubsub.subscribe<fn_OnlineResponse>('OLRES', (_topic, { MsgCode }) => {
      if (expected.includes(MsgCode)) tell();
    }),
  ];
  // What happened while the connection was gone is not told any more.
  if (changes.includes('reconnection')) tokens.push(Global.pubsub.subscribe('OrderUpdatesOn', tell));
  return () => tokens.forEach((token) => Global.pubsub.unsubscribe(token));
}
