import { fn_Scrip } from '@/core/fn_Scrip';

/** Subscribes to the market depth of a scrip, or releases it. */
export class fn_BestFiveRequest {
  Scrip = new fn_Scrip();
  /** 1 subscribe, 2 unsubscribe. */
  OperationType = 1;
  /** False: only the first subscriber and the last one leaving cause a request. */
  ByPassRequestStore = true;
}
