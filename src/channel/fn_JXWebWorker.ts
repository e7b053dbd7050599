import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import type { Topic } from '@/core/TopicBus';
import { fn_EstablishSocket, objCommunicator } from './fn_EstablishSocket';
import { requestTopics } from './requestTopics';

/** The bridge from the topics on which screens ask to the streaming channel. */
export class fn_JXWebWorker {
  private ArrTokens: string[] = [];

  InitJXWorker(): void {
    Global.IsWebSocketSupported = true;
    fn_EstablishSocket();
    this.DoRequestRegister();
  }

  DoRequestRegister(): void {
    // Registered twice, every subscription would be counted twice and never end.
    this.DoRequestUnRegister();
    this.ArrTokens = Object.entries(requestTopics).map(([topic, HandlerName]) =>
      Global.pubsub.subscribe(topic as Topic, (_topic, Request) =>
        objCommunicator?.MessageCom({ HandlerName, Request }),
      ),
    );
  }

  DoRequestUnRegister(): void {
    for (const token of this.ArrTokens) Global.pubsub.unsubscribe(token);
    this.ArrTokens = [];
  }
}

logFailures(fn_JXWebWorker, 'tr_JXComWebWorker');
