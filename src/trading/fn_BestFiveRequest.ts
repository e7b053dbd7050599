import { fn_Scrip } from '@/core/fn_Scrip';

/** Asks for the market depth of a scrip, or no longer for it. */
export class fn_BestFiveRequest {
  Scrip = new fn_Scrip();
  /** 1 subscribe, 2 unsubscribe. */
  OperationType = 1;
  /** False: subscriptions are counted, so that only the first and the last of a scrip reach the server. */
  ByPassRequestStore = true;
}
