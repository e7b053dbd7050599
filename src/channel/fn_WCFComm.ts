import { C_S_MSGCAT_ACK } from '@/core/constants';
import * as codes from '@/core/constants/messageCodes';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import type { OnFailure, RequestFailure, WebServiceResponse } from '@/core/gateway';
import { logFailures } from '@/core/logFailures';
import { readTagValues } from '@/core/records';
import { fn_WCFParser } from './codecs/fn_WCFParser';
import { fn_Comm, sends } from './fn_Comm';
import { fn_MarketStatusResponse } from './records/fn_MarketStatusResponse';
import { fn_OnlineResponse } from './records/fn_OnlineResponse';
import type { fn_TopGainerRequest } from './records/fn_TopGainerRequest';
import type { PosConvRequest } from './records/PosConvRequest';
import { ResponseStore } from './ResponseStore';
import { WorkerHelper } from './WorkerHelper';

/**
 * The channel that posts each message to the trading web service: all orders, and the prices of whoever has no
 * streaming connection. It holds no connection; every call stands alone.
 */
export class fn_WCFComm extends fn_Comm {
  readonly QCParser = new fn_WCFParser();

  readonly HandleTopGainerRequest = sends(
    'HandleTopGainerRequest',
    (codec: fn_WCFParser, request: fn_TopGainerRequest) => codec.CreateTopGainerRequest(request),
  );

  Initilize(channelId: string): void {
    this.SocketChannelId = channelId;
    this.HandleLoginRequest();
  }

  HandleLoginRequest(): void {
    this.SendMessage(this.QCParser.CreateLoginRequest());
  }

  SendMessage(message: string | undefined, onFailure?: OnFailure): void {
    if (!message) return onFailure?.('not sent');
    WorkerHelper.ServiceCall('ProcessCommRequest', message, (reply) => this.CallBack(reply), onFailure);
  }

  HandleOrderEntryRequest(request: fn_OrderEntryRequest): void {
    this.SendMessage(this.QCParser.CreateOrderEntryRequest(request), tellFailure(orders));
  }

  HandleMultiLegOrderEntryRequest(request: fn_MultiLegOrderRequest): void {
    this.SendMessage(this.QCParser.CreateMultiLegOrderEntryRequest(request), tellFailure(orders));
  }

  HandlePositionConversionRequest(request: PosConvRequest): void {
    this.SendMessage(this.QCParser.CreatePositionConvRequest(request), tellFailure(conversions));
  }

  ManualMarketStatusRequest(): void {
    this.SendMessage(this.QCParser.CreateMarketStatusRequest());
  }
