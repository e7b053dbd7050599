import type { fn_ScripKey } from '@/core/fn_ScripKey';
import type { fn_BestFiveRequest } from '../records/fn_BestFiveRequest';
import type { fn_BestFiveResponse } from '../records/fn_BestFiveResponse';
import type { fn_IndexDetailsResponse } from '../records/fn_IndexDetailsResponse';
import type { fn_IndexInfoResponse } from '../records/fn_IndexInfoResponse';
import type { fn_MostActiveRequest } from '../records/fn_MostActiveRequest';
import type { fn_MostActiveResponse } from '../records/fn_MostActiveResponse';
import type { fn_MultiTouchLineResponse } from '../records/fn_MultiTouchLineResponse';
import type { fn_NewsResponse } from '../records/fn_NewsResponse';
import type { fn_OnlineResponse } from '../records/fn_OnlineResponse';
import type { fn_TERResponse } from '../records/fn_TERResponse';
import type { fn_TopGainerRequest } from '../records/fn_TopGainerRequest';
import type { fn_TopGainerResponse } from '../records/fn_TopGainerResponse';

const unbuilt = (): never => {
  throw new Error('Not built yet');
};

/** 2 an order's new state, 3 a trade, 6 a stop-loss order that was triggered. */
export type OrderUpdateKind = 2 | 3 | 6;

type SubscribedScrips = readonly Pick<fn_ScripKey, 'MktSegId' | 'Token'>[];

/**
 * Builds the requests of the connection server and reads its replies. An operation that fails is logged and
 * gives nothing: then there is nothing to send or to publish.
 */
export class fn_QCParser {
  CreateTouchLineRequest: (operation: number, scrips: SubscribedScrips) => string | undefined = unbuilt;
  CreateLTPTouchLineRequest: (operation: number, scrips: SubscribedScrips) => string | undefined = unbuilt;
  CreateMoreIndicesInfoRequest: (operation: number, scrips: SubscribedScrips) => string | undefined = unbuilt;
  CreateBestFiveRequest: (request: fn_BestFiveRequest) => string | undefined = unbuilt;
  CreateTopGainerRequest: (request: fn_TopGainerRequest) => string | undefined = unbuilt;
  CreateMostActiveRequest: (request: fn_MostActiveRequest) => string | undefined = unbuilt;
  CreateKeepAliveRequest: () => string | undefined = unbuilt;
  CreateAppSuspendRequest: () => string | undefined = unbuilt;
  CreateAppResumeRequest: () => string | undefined = unbuilt;

  ProcessLogonResponse: (reply: string, channelId: string) => fn_OnlineResponse | undefined = unbuilt;
  ProcessMultiTouchLineResponse: (reply: string) => fn_MultiTouchLineResponse | undefined = unbuilt;
  ProcessLTPMultiTouchLineResponse: (reply: string) => fn_MultiTouchLineResponse | undefined = unbuilt;
  ProcessBestFiveResponse: (reply: string) => fn_BestFiveResponse | undefined = unbuilt;
  /** The touchline that a depth reply holds. */
  ProcessBestFiveResponseForMW: (reply: string) => fn_MultiTouchLineResponse | undefined = unbuilt;
  ProcessIndexInfoResponse: (reply: string) => fn_IndexInfoResponse | undefined = unbuilt;
  ProcessIndexDetailsResponse: (reply: string) => fn_IndexDetailsResponse | undefined = unbuilt;
  ProcessTopGainerResponse: (reply: string) => fn_TopGainerResponse | undefined = unbuilt;
  ProcessMostActiveResponse: (reply: string) => fn_MostActiveResponse | undefined = unbuilt;
  ProcessTERResponse: (reply: string) => fn_TERResponse | undefined = unbuilt;
  ProcessOrdResp: (reply: string, kind: OrderUpdateKind) => fn_OnlineResponse | undefined = unbuilt;
  ProcessOrderAck: (reply: string) => fn_OnlineResponse | undefined = unbuilt;
  ProcessPosConvResp: (reply: string) => fn_OnlineResponse | undefined = unbuilt;
  ProcessMultiLegOrdResp: (reply: string) => fn_OnlineResponse | undefined = unbuilt;
  ProcessMultiLegAck: (reply: string) => fn_OnlineResponse | undefined = unbuilt;
  ProcessAlerts: (reply: string) => fn_OnlineResponse | undefined = unbuilt;
  ProcessNewsResponse: (reply: string) => fn_NewsResponse | undefined = unbuilt;
}
