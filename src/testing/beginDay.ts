import { Global } from '@/core/Global';
import { marketOpens, watchDay } from '@/core/newDay';

const someHours = 3 * 3600_000;

/** Lets the app hear of a new day, as for a client who logged in some hours ago. */
export function beginDay(): void {
  const { User } = Global;
  User.loggedInAt -= someHours;
  User.HarnMgrDate = new Date(User.HarnMgrDate.getTime() - someHours);
  watchDay();
  marketOpens();
  Global.pubsub.publish('APPRESUME');
}
