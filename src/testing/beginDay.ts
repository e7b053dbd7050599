import { Global } from '@/core/Global';
import { marketOpens, watchDay } from '@/core/newDay';

/** Lets the app hear of a new day. */
export function beginDay(): void {
  watchDay();
  marketOpens();
  Global.pubsub.publish('APPRESUME');
}
