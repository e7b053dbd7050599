/*
 * Publishes requests to start or end live prices for a list of scrips, and tells whether two keys
 * mean the same scrip.
 */
import { fn_MultiTouchLineRequest } from '@/channel/records/fn_MultiTouchLineRequest';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';

type Key = Pick<fn_ScripKey, 'MktSegId' | 'Token'>;

const operations = { subscribe: 1, release: 2 };

/** Whole price lines come on "MTLREQ", last prices alone on "LTLREQ". Each subscription has to be released. */
export function changePriceSubscription(
  topic: 'MTLREQ' | 'LTLREQ',
  operation: keyof typeof operations,
  scrips: readonly Key[],
): void {
  // An empty list publishes nothing, so callers need not check.
  if (scrips.length === 0) return;
  const request = new fn_MultiTouchLineRequest();
  request.OperationType = operations[operation];
  request.ScripList = scrips.map(({ MktSegId, Token }) =>
    Object.assign(new fn_ScripKey(), { MktSegId: Number(MktSegId), Token }),
  );
  Global.pubsub.publish(topic, request);
}

/**
 * The segment may come as text or number: "1" and 1 both give "1:2885" for token 2885.
 */
export const keyOf = ({ MktSegId, Token }: Key): string => `${Number(MktSegId)}:${Token}`;

export const isSameScrip = (one: Key | undefined, other: Key): boolean =>
  one !== undefined && keyOf(one) === keyOf(other);
