import { Global } from '@/core/Global';
import { fn_InitializeExchManager } from '@/trading/fn_InitializeExchManager';
import { fn_InitCom } from './fn_InitCom';
import { fn_MarketStatusModel } from './fn_MarketStatusModel';

/** Begins to trade after a login. The channel is made at the first one and connects again at each later one. */
export function fn_InitializeTrading(): void {
  if (Global.isSocketInitialized) {
    Global.IsWebSocketSupported = true;
    Global.Worker?.DoRequestRegister();
    Global.pubsub.publish('SocketReconnect');
  } else {
    Global.MarketStatus = new fn_MarketStatusModel();
    fn_InitCom();
    Global.isSocketInitialized = true;
  }
  fn_InitializeExchManager();
}
