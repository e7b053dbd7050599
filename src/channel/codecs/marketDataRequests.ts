/*
 * Builds the bodies of market data requests as delimited tag=value text. Session token and
 * template id are read from Global.User at the moment of the call, so a body should be built when
 * it is sent and not kept. The smaller pieces are exported too, so that a codec can send one alone
 * or append it to a longer body.
 */
import * as constants from '@/core/constants';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import type { fn_BestFiveRequest } from '@/trading/fn_BestFiveRequest';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import type { fn_MostActiveRequest } from '../records/fn_MostActiveRequest';
import type { fn_TopGainerRequest } from '../records/fn_TopGainerRequest';
import { field, fields, joined } from './messageForm';

/**
 * Only these two members are read, so plain objects serve as well as full scrip keys.
 */
export type SubscribedScrips = readonly Pick<fn_ScripKey, 'MktSegId' | 'Token'>[];

/** The body of a subscription; like those below without the header, which is the codec's concern. */
export function subscription(operation: number, scrips: SubscribedScrips): string {
  // Scrips 1/22 and 3/48 with operation 1 give 4=T|1=1$7=22|1=3$7=48|230=1 for session T: each
  // scrip is one field with its own inner delimiter. An empty list leaves just session and
  // operation.
  return [
    session(),
    ...scrips.map(({ MktSegId, Token }) =>
      joined([field(constants.C_S_TAG_MKTSEGID, MktSegId), field(constants.C_S_TAG_SCRIPTOKEN, Token)]),
    ),
    field(constants.C_S_TAG_OPERATIONTYPE, operation),
  ].join(constants.C_S_FIELD_DELIMITER);
}

/**
 * The segment is a parameter because callers number it differently: the same scrip of segment 3
 * goes out as 1=3 on the broadcast socket and as 1=8 to the web service.
 */
export function depthSubscription(
  { Scrip, OperationType }: fn_BestFiveRequest,
  segmentId: number | string,
): string {
  return fields([
    [constants.C_S_TAG_SESSIONID, Global.User.QCToken],
    [constants.C_S_TAG_SCRIPTOKEN, Scrip.ScripDet.Token],
    [constants.C_S_TAG_MKTSEGID, segmentId],
    [constants.C_S_TAG_OPERATIONTYPE, OperationType],
  ]);
}

/**
 * A BroadcastReqType of 1 asks for the ranking by volume, and any other value for the ranking by
 * value.
 */
export function mostActive(request: fn_MostActiveRequest): string {
  return fields([
    [constants.C_S_TAG_SESSIONID, Global.User.QCToken],
    [
      constants.C_S_TAG_BCASTREQTYPE,
      request.BroadcastReqType === 1 ? constants.C_S_BYVOLUME : constants.C_S_BYVALUE,
    ],
    [constants.C_S_TAG_MINVALUE, request.MinValue],
    [constants.C_S_TAG_MAXVALUE, request.MaxValue],
    [constants.C_S_TAG_MKTSEGID, request.SegmentId],
    [constants.C_S_TAG_MARKETTYPE, request.MarketType],
    [constants.C_S_TAG_SERIES, request.Series],
    [constants.C_S_TAG_NOOFRECORDS, request.NoOfRecords],
  ]);
}

/**
 * Carries no session field, unlike the most active request, and puts the value limits after the
 * series.
 */
export function topGainers(request: fn_TopGainerRequest): string {
  return fields([
    [
      constants.C_S_TAG_BCASTREQTYPE,
      request.BroadcastReqType === 1 ? constants.C_S_GAINERS : constants.C_S_LOSERS,
    ],
    [constants.C_S_TAG_MKTSEGID, request.SegmentId],
    [constants.C_S_TAG_MARKETTYPE, request.MarketType],
    [constants.C_S_TAG_SERIES, request.Series],
    [constants.C_S_TAG_MINVALUE, request.MinValue],
    [constants.C_S_TAG_MAXVALUE, request.MaxValue],
    [constants.C_S_TAG_NOOFRECORDS, request.NoOfRecords],
  ]);
}

/**
 * A function and not a constant, so that a token from a later login is picked up.
 */
export const session = (): string => field(constants.C_S_TAG_SESSIONID, Global.User.QCToken);

export const template = (): string => field(constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId);

const appStates = { suspended: '1', resumed: '2' };

/**
 * The state is looked up by name, so 'suspended' gives 230=1 and 'resumed' gives 230=2.
 */
export const appState = (state: keyof typeof appStates): string =>
  field(constants.C_S_TAG_OPERATIONTYPE, appStates[state]);

/** How the web service names the segment of a depth request. */
export const mappedSegmentOf = ({ Scrip }: fn_BestFiveRequest): number =>
  WWTradingMethods.GetMappedMarketSegmentId(Scrip.ScripDet.MktSegId);
