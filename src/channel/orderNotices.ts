import type { GivenOrder } from './givenOrders';
import type { fn_OnlineResponse } from './records/fn_OnlineResponse';

/** What an answer that refuses begins with. */
export const refusalMark = 'Gateway Error:';

/** Why the broker refused an order, its change or its cancellation; nothing if the message says of no refusal. */
export const refusalIn = ({ MsgData, Refusal }: fn_OnlineResponse): string | undefined =>
  MsgData.split(refusalMark)[1] || Refusal || undefined;

/** No answer came: the broker may have the order all the same. */
export const isLost = ({ SubMsgCategory }: fn_OnlineResponse): boolean =>
  ['NOTSENT', 'UNKNOWN'].includes(SubMsgCategory);

/** Ends a message with what it is about: several orders may be under way. */
export const withSubject = (text: string, { name, subject }: Partial<GivenOrder> = {}): string =>
  subject ? `${text}\n(${name}: ${subject})` : text;
