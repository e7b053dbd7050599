import { reactive } from 'vue';
import type { LiveData } from '@/channel/fn_Communicator';
import { Global } from '@/core/Global';
import { whenSessionEnds } from '@/core/session';

/** An interruption that is over sooner is nobody's concern. */
const noticeable = 3_000;

/** What the client has to know of the connection; empty while all is well. */
export const connection = reactive({ notice: '' });

let isOnline = true;
let live: LiveData = { prices: true, orders: true };
let later: ReturnType<typeof setTimeout> | undefined;

function notice(): string {
  if (!isOnline) return 'Offline: prices stand still';
  if (!live.prices && !Global.User.StreamingAllowed) return 'Not live: open again for new prices';
  if (!live.prices) return 'Connecting again: prices may be old';
  if (!live.orders) return 'Order updates are delayed';
  return '';
}

function changed(): void {
  const text = notice();
  if (text === '' || !isOnline || connection.notice) {
    clearTimeout(later);
    later = undefined;
    connection.notice = text;
  } else
    later ??= setTimeout(() => {
      later = undefined;
      connection.notice = notice();
    }, noticeable);
}

/** Follows the connection for as long as the app runs. */
export function watchConnection(): void {
  Global.pubsub.subscribe('NW:SWITCH', (_topic, online) => {
    isOnline = online;
    changed();
  });
  Global.pubsub.subscribe('LiveData', (_topic, now) => {
    live = now;
    changed();
  });
}

whenSessionEnds(() => {
  live = { prices: true, orders: true };
  changed();
});
