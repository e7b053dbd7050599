import type { fn_WCFComm } from './fn_WCFComm';

/** What the communicator does itself. */
export type Command = 'ManualRefresh' | 'HandleSocketDisconnect';

/** Names of the handlers that some channel has. */
export type HandlerName = Exclude<
  Extract<keyof fn_WCFComm, `Handle${string}` | 'ManualMarketStatusRequest'>,
  'HandleLoginRequest'
>;

/** The topics on which screens ask, and who serves them. */
export const requestTopics: Record<string, HandlerName | Command> = {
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
};
