import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import type { fn_MostActiveResponse } from '../records/fn_MostActiveResponse';
import type { fn_OnlineResponse } from '../records/fn_OnlineResponse';
import type { fn_TopGainerResponse } from '../records/fn_TopGainerResponse';
import type { PosConvRequest } from '../records/PosConvRequest';
import { fn_QCParser } from './fn_QCParser';

const unbuilt = (): never => {
  throw new Error('Not built yet');
};

/** The codec of the web-service channels. */
export class fn_WCFParser extends fn_QCParser {
  CreateLoginRequest: () => string | undefined = unbuilt;
  CreateMarketStatusRequest: () => string | undefined = unbuilt;
  CreateOrderEntryRequest: (request: fn_OrderEntryRequest) => string | undefined = unbuilt;
  CreateMultiLegOrderEntryRequest: (request: fn_MultiLegOrderRequest) => string | undefined = unbuilt;
  CreatePositionConvRequest: (request: PosConvRequest) => string | undefined = unbuilt;

  /** Here the arguments are not read. */
  override ProcessLogonResponse: (reply?: string, channelId?: string) => fn_OnlineResponse | undefined =
    unbuilt;
  HandleOrderResponse: (answer: string) => fn_OnlineResponse | undefined = unbuilt;
  /** These three publish each record of the answer themselves. */
  HandleTouchLineResponse: (answer: string) => void = unbuilt;
  HandleLTPTouchLineResponse: (answer: string) => void = unbuilt;
  HandleIndexInfoResponse: (answer: string) => void = unbuilt;
  ProcessTGLResponse: (answer: string) => fn_TopGainerResponse | undefined = unbuilt;
  ProcessMASResponse: (answer: string) => fn_MostActiveResponse | undefined = unbuilt;
}
