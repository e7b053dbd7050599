import type { fn_ScripKey } from '@/core/fn_ScripKey';

/** Subscribes to the live prices of scrips, or releases them. */
export class fn_MultiTouchLineRequest {
  /** 1 subscribe, 2 unsubscribe. */
  OperationType = 0;
  /** The channel keeps the keys that it counts: publish fresh ones. */
  ScripList: fn_ScripKey[] = [];
  /** True: the whole list is sent, and nobody counts it. */
  BypassRequestStore = false;
}
