import { C_S_CLOSE_TEXT, C_S_OPEN_TEXT } from '@/core/constants';
import { ConvertFromMappedSegmentIdToNormal } from '@/core/segmentTable';
import type { Session } from '../accounts/Sessions';
import type { Call } from '../services/handlers';
import { clock, message } from './message';
import { mostActive, movers } from './moverMessages';
import { requested, subscriptionRequests } from './subscriptionRequests';

/** Answers one message of the web-service channel; `session` is the one that its token names. */
type WebRequest = (call: Call, session: Session | undefined) => string;

/** The same subscriptions as on a socket, answered once. */
const prices = (code: number): WebRequest => {
  const subscription = subscriptionRequests[code]!;
  return ({ broker: { market }, text }, session) => {
    // Depth is asked for with the segment's other number here.
    const asked =
      code === 127
        ? text.replace(/\|1=(\d+)/, (_field, id) => `|1=${ConvertFromMappedSegmentIdToNormal(Number(id))}`)
        : text;
    return requested(asked, subscription, market, session?.client)
      .map((quote) => subscription.reply(quote as never, market.now()))
      .join('#');
  };
};

/** Messages about the market, by code. */
export const webRequests: Record<string, WebRequest> = {
  255: ({ broker }) => message(102, clock(broker.market.now()), [[70, 1]]),
  110: ({ broker }, session) =>
    [
      '64=110',
      ...(session?.client.segments ?? []).map(
        (id) => `${id}=${broker.desk.open ? C_S_OPEN_TEXT : C_S_CLOSE_TEXT}`,
      ),
    ].join('|'),
  127: prices(127),
  206: prices(206),
  262: prices(262),
  347: prices(347),
  157: ({ broker, fields }) => movers(broker.market, fields),
  159: ({ broker, fields }) => mostActive(broker.market, fields),
};
