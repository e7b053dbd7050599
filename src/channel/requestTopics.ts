/*
 * Ties each request topic to the name of the method that serves it, and gives topics their payload
 * types. The names are checked against the methods of fn_WCFComm when the code is compiled, so a
 * handler renamed there must be renamed in the table too. HandleLoginRequest is excluded, so no
 * topic can lead to it. The imports are types only and load nothing at run time.
 */
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import type { fn_BestFiveRequest } from '@/trading/fn_BestFiveRequest';
import type { fn_WCFComm } from './fn_WCFComm';
import type { fn_MostActiveRequest } from './records/fn_MostActiveRequest';
import type { fn_MultiTouchLineRequest } from './records/fn_MultiTouchLineRequest';
import type { fn_TopGainerRequest } from './records/fn_TopGainerRequest';
import type { PosConvRequest } from './records/PosConvRequest';

/** What the communicator does itself. */
export type Command = 'ManualRefresh' | 'HandleSocketDisconnect';

/** Names of the handlers that some channel has. */
export type HandlerName = Exclude<
  Extract<keyof fn_WCFComm, `Handle${string}` | 'ManualMarketStatusRequest'>,
  'HandleLoginRequest'
>;

/** The topics on which screens ask, and who serves them. */
export const requestTopics = {
  OEREQ: 'HandleOrderEntryRequest',
  MTLREQ: 'HandleTouchLineRequest',
  B5REQ: 'HandleBestFiveRequest',
  INDEXINFOREQ: 'HandleMoreIndicesInfoRequest',
  TGLREQ: 'HandleTopGainerRequest',
  MASREQ: 'HandleMostActiveRequest',
  POSCONVREQ: 'HandlePositionConversionRequest',
  MR: 'ManualRefresh',
  MKTSTATUSREQ: 'ManualMarketStatusRequest',
  SOCKETDISCONNECT: 'HandleSocketDisconnect',
  LTLREQ: 'HandleLTPTouchLineRequest',
  MLOEREQ: 'HandleMultiLegOrderEntryRequest',
  APPSUSPEND: 'HandleAppSuspendRequest',
  APPRESUME: 'HandleAppResumeRequest',
} satisfies Record<string, HandlerName | Command>;

/**
 * Merges these entries into the bus's own Topics interface. A payload of undefined means that the
 * topic carries no data. MTLREQ, LTLREQ and INDEXINFOREQ share one request type, so the topic
 * alone decides which handler gets it.
 */
declare module '@/core/TopicBus' {
  interface Topics {
    OEREQ: fn_OrderEntryRequest;
    MLOEREQ: fn_MultiLegOrderRequest;
    POSCONVREQ: PosConvRequest;
    MTLREQ: fn_MultiTouchLineRequest;
    LTLREQ: fn_MultiTouchLineRequest;
    B5REQ: fn_BestFiveRequest;
    INDEXINFOREQ: fn_MultiTouchLineRequest;
    TGLREQ: fn_TopGainerRequest;
    MASREQ: fn_MostActiveRequest;
    MR: undefined;
    MKTSTATUSREQ: undefined;
    SOCKETDISCONNECT: undefined;
  }
}
