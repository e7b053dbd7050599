/*
 * Gathers the message builders and reply readers behind one class, which the codecs of the single
 * channels extend. A request takes its body from marketDataRequests and its frame from
 * streamingMessage, with the top gainer request as the exception. A reply goes to the reader for
 * its kind, and the record comes back to the caller; nothing is published here. The class keeps no
 * state, so its methods can be called in any order. Failures end in one of two ways: most methods
 * give nothing, while those that use filled give a partly filled record.
 */
import * as constants from '@/core/constants';
import { logChannelFailure, logFailures } from '@/core/logFailures';
import type { fn_BestFiveRequest } from '@/trading/fn_BestFiveRequest';
import type { fn_BestFiveResponse } from '../records/fn_BestFiveResponse';
import { fn_IndexDetailsResponse } from '../records/fn_IndexDetailsResponse';
import type { fn_IndexInfoResponse } from '../records/fn_IndexInfoResponse';
import type { fn_MostActiveRequest } from '../records/fn_MostActiveRequest';
import { fn_MostActiveResponse } from '../records/fn_MostActiveResponse';
import type { fn_MultiTouchLineResponse } from '../records/fn_MultiTouchLineResponse';
import type { fn_NewsResponse } from '../records/fn_NewsResponse';
import type { fn_OnlineResponse } from '../records/fn_OnlineResponse';
import type { fn_TERResponse } from '../records/fn_TERResponse';
import type { fn_TopGainerRequest } from '../records/fn_TopGainerRequest';
import { fn_TopGainerResponse } from '../records/fn_TopGainerResponse';
import { readMultiLegAcknowledgement, readOrderAcknowledgement } from './acknowledgements';
import { readAlert } from './alerts';
import { filled } from './filled';
import { readIndexDetails, readIndexInfo } from './indices';
import { readSocketLogon } from './logon';
import * as requests from './marketDataRequests';
import { readDepth, readDepthAsTouchline } from './marketDepth';
import { readMostActive, readTopMovers } from './marketMovers';
import { streamingHeader, streamingMessage, withLength } from './messageForm';
import { readMultiLegUpdate } from './multiLegUpdates';
import { readNews } from './news';
import { type OrderUpdateKind, readOrderUpdate } from './orderUpdates';
import { readPositionConversion } from './positionConversion';
import { numberOf, shownPrice, shownQuantity } from './priceText';
import { readExecutionRange, readLastPrice, readTouchline } from './touchlines';

/**
 * Passed on so that callers of ProcessOrdResp can name the kind without importing orderUpdates.
 */
export type { OrderUpdateKind };

/**
 * Builds the requests of the connection server and reads its replies. An operation that fails is logged and
 * gives nothing: then there is nothing to send or to publish.
 */
export class fn_QCParser {
  /**
   * The request builders of this class call streamingMessage directly and not this method or
   * CalculateMessageLength. Overriding these two in a subclass therefore leaves the inherited
   * requests as they are.
   */
  CreateRequestMessageHeader(code: string | number): string {
    return streamingHeader(code);
  }

  /**
   * Expects the complete message, header included, since the length is added to what is passed in.
   */
  CalculateMessageLength(message: string): string {
    return withLength(message);
  }

  /**
   * The operation and the scrips go into the body unchanged; this request and the last-price one
   * below differ only in their message code.
   */
  CreateTouchLineRequest(operation: number, scrips: requests.SubscribedScrips): string | undefined {
    return streamingMessage(
      constants.C_S_MSGCODE_MULTIPLE_TOUCHLINE_REQUEST,
      requests.subscription(operation, scrips),
    );
  }

  CreateLTPTouchLineRequest(operation: number, scrips: requests.SubscribedScrips): string | undefined {
    return streamingMessage(
      constants.C_S_MSGCODE_LTP_MULTIPLE_TOUCHLINE_REQUEST,
      requests.subscription(operation, scrips),
    );
  }

  /**
   * Unlike the two touchline requests above, this one also carries the template fields, joined to
   * the subscription by a "|".
   */
  CreateMoreIndicesInfoRequest(operation: number, scrips: requests.SubscribedScrips): string | undefined {
    return streamingMessage(
      constants.C_S_MSGCODE_MORE_INDICES_REQUEST,
      `${requests.subscription(operation, scrips)}|${requests.template()}`,
    );
  }

  /**
   * Takes the market segment straight from the scrip's details. fn_WCFParser overrides this
   * because it sends a mapped segment instead.
   */
  CreateBestFiveRequest(request: fn_BestFiveRequest): string | undefined {
    return streamingMessage(
      constants.C_S_MSGCODE_BESTFIVE_REQUEST,
      requests.depthSubscription(request, request.Scrip.ScripDet.MktSegId),
    );
  }

  /** Only the web service answers it. */
  CreateTopGainerRequest(request: fn_TopGainerRequest): string | undefined {
    // Put together by hand, with just the message code before the body: the streaming header and
    // the length are left out.
    return `${constants.C_S_TAG_MSGCODE}=${constants.C_S_MSGCODE_TOPGAINERSLOSERS_REQUEST}|${requests.topGainers(request)}`;
  }

  CreateMostActiveRequest(request: fn_MostActiveRequest): string | undefined {
    return streamingMessage(constants.C_S_MSGCODE_MOSTACTIVE_REQUEST, requests.mostActive(request));
  }

  CreateKeepAliveRequest(): string | undefined {
    return streamingMessage(constants.C_V_MSGCODES_KEEPALIVE_REQUEST, requests.session());
  }

  /**
   * Suspending and resuming share one message code; only the state in the body tells them apart.
   */
  CreateAppSuspendRequest(): string | undefined {
    return streamingMessage(constants.C_S_MSGCODE_PAUSERESUME_REQUEST, requests.appState('suspended'));
  }

  CreateAppResumeRequest(): string | undefined {
    return streamingMessage(constants.C_S_MSGCODE_PAUSERESUME_REQUEST, requests.appState('resumed'));
  }

  /**
   * The channel id is passed along because the reply is read for one particular channel; the
   * override in fn_WCFParser uses neither argument.
   */
  ProcessLogonResponse(reply: string, channelId: string): fn_OnlineResponse | undefined {
    return readSocketLogon(reply, channelId);
  }

  ProcessMultiTouchLineResponse(reply: string): fn_MultiTouchLineResponse | undefined {
    return readTouchline(reply);
  }

  /**
   * Gives the same type of record as the full touchline, so both can be handled by the same
   * receiver.
   */
  ProcessLTPMultiTouchLineResponse(reply: string): fn_MultiTouchLineResponse | undefined {
    return readLastPrice(reply);
  }

  /**
   * Converts the text to a number first, then formats it by the same shownPrice that MessageFields
   * uses, so prices look alike wherever they were read.
   */
  PriceFormatter(value: string, locator: number, decimals: number): string {
    return shownPrice(numberOf(value), locator, decimals);
  }

  /** `mode` 1 keeps decimals. */
  QtyFormatter(value: string, mode: 0 | 1): number | '' {
    // Truncation goes towards zero: in mode 0, 12.7 becomes 12 and -12.7 becomes -12, while mode 1
    // passes 12.7 on.
    return shownQuantity(mode === 1 ? numberOf(value) : Math.trunc(numberOf(value)));
  }

  ProcessBestFiveResponse(reply: string): fn_BestFiveResponse | undefined {
    return readDepth(reply);
  }

  /**
   * Reads the same kind of reply as ProcessBestFiveResponse, but into a touchline record.
   */
  ProcessBestFiveResponseForMW(reply: string): fn_MultiTouchLineResponse | undefined {
    return readDepthAsTouchline(reply);
  }

  ProcessIndexInfoResponse(reply: string): fn_IndexInfoResponse | undefined {
    return readIndexInfo(reply);
  }

  ProcessIndexDetailsResponse(reply: string): fn_IndexDetailsResponse {
    // The record is made before reading starts and filled catches what the reader throws. Fields
    // set before the failure are kept, and the caller gets a record where logFailures alone would
    // give nothing.
    return filled(
      new fn_IndexDetailsResponse(),
      (record) => readIndexDetails(reply, record),
      'ProcessIndexDetailsResponse',
      'QCParser',
    );
  }

  ProcessTopGainerResponse(reply: string): fn_TopGainerResponse {
    return filled(
      new fn_TopGainerResponse(),
      (record) => readTopMovers(reply, record),
      'ProcessTopGainerResponse',
      'QCParser',
    );
  }

  ProcessMostActiveResponse(reply: string): fn_MostActiveResponse {
    return filled(
      new fn_MostActiveResponse(),
      (record) => readMostActive(reply, record),
      'ProcessMostActiveResponse',
      'QCParser',
    );
  }

  ProcessTERResponse(reply: string): fn_TERResponse | undefined {
    return readExecutionRange(reply);
  }

  /**
   * The kind must come from the caller, who knows which update arrived; it is not worked out here.
   */
  ProcessOrdResp(reply: string, kind: OrderUpdateKind): fn_OnlineResponse | undefined {
    return readOrderUpdate(reply, kind);
  }

  ProcessOrderAck(reply: string): fn_OnlineResponse | undefined {
    return readOrderAcknowledgement(reply);
  }

  ProcessPosConvResp(reply: string): fn_OnlineResponse | undefined {
    return readPositionConversion(reply);
  }

  ProcessMultiLegOrdResp(reply: string): fn_OnlineResponse | undefined {
    return readMultiLegUpdate(reply);
  }

  ProcessMultiLegAck(reply: string): fn_OnlineResponse | undefined {
    return readMultiLegAcknowledgement(reply);
  }

  ProcessAlerts(reply: string): fn_OnlineResponse | undefined {
    return readAlert(reply);
  }

  ProcessNewsResponse(reply: string): fn_NewsResponse | undefined {
    return readNews(reply);
  }
}

// Runs once, when the module loads. The subclasses make the same call for themselves, under their
// own names.
logFailures(fn_QCParser, 'QCParser', {}, logChannelFailure);
