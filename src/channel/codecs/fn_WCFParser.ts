/*
 * Adapts the base codec to a web service that answers each call with one text, which may hold
 * several replies. Requests built here pass through serviceMessage, which asks the codec for a
 * header, appends the body and lets the codec decide about the length. On the way back, the Handle
 * methods for prices and indices split the answer, read each reply with an inherited reader and
 * send the records to the UI themselves. The other methods return their record to the caller. The
 * one shared state is the user's client order number, which position conversions advance.
 */
import * as constants from '@/core/constants';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { logChannelFailure, logFailures } from '@/core/logFailures';
import type { fn_BestFiveRequest } from '@/trading/fn_BestFiveRequest';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import { fn_MostActiveResponse } from '../records/fn_MostActiveResponse';
import { fn_OnlineResponse } from '../records/fn_OnlineResponse';
import { fn_TopGainerResponse } from '../records/fn_TopGainerResponse';
import type { PosConvRequest } from '../records/PosConvRequest';
import { WorkerHelper } from '../WorkerHelper';
import { filled } from './filled';
import { fn_QCParser } from './fn_QCParser';
import { serviceLogonRecord } from './logon';
import * as requests from './marketDataRequests';
import { readMostActiveAnswer, readTopMoversAnswer } from './marketMovers';
import { multiLegOrderFields } from './multiLegOrderRequest';
import { orderMessage } from './orderRequest';
import { positionConversionFields } from './positionConversion';

const positionConversion = constants.C_V_MSGCODES_POSITION_CONVERSION_REQUEST;

/**
 * The codec of the web-service channels. Its own requests have a short header without length, but for position
 * conversions; those of the base class go to the web service as they go to a socket.
 */
export class fn_WCFParser extends fn_QCParser {
  override CreateRequestMessageHeader(code: string | number): string {
    // The code may arrive as a number, and a strict comparison with the string constant would then
    // fail without String.
    return String(code) === positionConversion
      ? super.CreateRequestMessageHeader(code)
      : `${constants.C_S_TAG_MSGCODE}=${code}|`;
  }

  override CalculateMessageLength(message: string): string {
    // Recognises a position conversion by its code inside the finished message. The leading "|"
    // matters: a short header begins with the tag itself, so it can't match here.
    const hasLength = message.includes(`|${constants.C_S_TAG_MSGCODE}=${positionConversion}|`);
    return hasLength ? super.CalculateMessageLength(message) : message;
  }

  CreateLoginRequest(): string | undefined {
    // The body is empty, so the message is nothing but the short header.
    return serviceMessage(this, constants.C_S_MSGCODE_SOCKETLOGINREQUEST, '');
  }

  /**
   * Differs from the base request in two ways: the header is short and the template fields follow
   * the subscription.
   */
  override CreateTouchLineRequest(operation: number, scrips: requests.SubscribedScrips): string | undefined {
    return serviceMessage(
      this,
      constants.C_S_MSGCODE_MULTIPLE_TOUCHLINE_REQUEST,
      `${requests.subscription(operation, scrips)}|${requests.template()}`,
    );
  }

  override CreateLTPTouchLineRequest(
    operation: number,
    scrips: requests.SubscribedScrips,
  ): string | undefined {
    return serviceMessage(
      this,
      constants.C_S_MSGCODE_LTP_MULTIPLE_TOUCHLINE_REQUEST,
      `${requests.subscription(operation, scrips)}|${requests.template()}`,
    );
  }

  /**
   * Uses the mapped segment where the base class uses the scrip's own MktSegId, and adds the
   * template fields.
   */
  override CreateBestFiveRequest(request: fn_BestFiveRequest): string | undefined {
    return serviceMessage(
      this,
      constants.C_S_MSGCODE_BESTFIVE_REQUEST,
      `${requests.depthSubscription(request, requests.mappedSegmentOf(request))}|${requests.template()}`,
    );
  }

  CreateMarketStatusRequest(): string | undefined {
    return serviceMessage(
      this,
      constants.C_V_MSGCODES_MARKETSTATUS_REPONSE,
      `${requests.session()}|${requests.template()}`,
    );
  }

  CreateOrderEntryRequest(request: fn_OrderEntryRequest): string | undefined {
    // The code comes with the body, because orderMessage chooses both from the request.
    const { code, body } = orderMessage(request);
    return serviceMessage(this, code, body);
  }

  CreateMultiLegOrderEntryRequest(request: fn_MultiLegOrderRequest): string | undefined {
    return serviceMessage(this, constants.C_S_MSGCODES_MULTILEGORDER_REQUEST, multiLegOrderFields(request));
  }

  CreatePositionConvRequest(request: PosConvRequest): string | undefined {
    // The stored number is the last one used: with 41 stored, this request carries 42 and 42 is
    // stored afterwards.
    const orderNumber = Global.User.ClientOrderNumber + 1;
    const message = serviceMessage(this, positionConversion, positionConversionFields(request, orderNumber));
    // Taken only now, so that a request that can't be built uses up no number.
    Global.User.ClientOrderNumber = orderNumber;
    return message;
  }

  /**
   * Takes no reply, unlike the base method: the record is built without looking at what the
   * service answered.
   */
  override ProcessLogonResponse(): fn_OnlineResponse | undefined {
    return serviceLogonRecord();
  }

  /** What the web service says to an order: whether it was submitted. */
  HandleOrderResponse(answer: string): fn_OnlineResponse | undefined {
    const record = new fn_OnlineResponse();
    // Carries the code of the request, whereas readOrderAcknowledgement sets the acknowledgement
    // code. The category is the same in both, so only the code separates submission from the
    // gateway's answer.
    record.MsgCode = constants.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST;
    record.MsgData = WWTradingMethods.FindValue(answer, constants.C_V_TAG_ORDERSUBMITSTATUS);
    record.MsgCategory = constants.C_S_MSGCAT_ACK;
    record.ClientOrderNumber = WWTradingMethods.FindValue(answer, constants.C_V_TAG_CLIENTORDERNO);
    return record;
  }

  HandleTouchLineResponse(answer: string): void {
    for (const reply of repliesOf(answer)) {
      const record = this.ProcessMultiTouchLineResponse(reply);
      // A reply that gives no record is passed over, and the ones after it are still sent.
      if (record) WorkerHelper.SendMessageToUI('MTLRES', record);
    }
  }

  HandleLTPTouchLineResponse(answer: string): void {
    for (const reply of repliesOf(answer)) {
      const record = this.ProcessLTPMultiTouchLineResponse(reply);
      // Sent under the same name as full touchlines, so the receiver gets both through one route.
      if (record) WorkerHelper.SendMessageToUI('MTLRES', record);
    }
  }

  HandleIndexInfoResponse(answer: string): void {
    for (const reply of repliesOf(answer)) {
      const record = this.ProcessIndexInfoResponse(reply);
      if (record) WorkerHelper.SendMessageToUI('INDEXINFORES', record);
    }
  }

  /**
   * Reads the web service's form of the answer; the inherited ProcessTopGainerResponse stays
   * available for the other form. A failure midway still returns what was filled.
   */
  ProcessTGLResponse(answer: string): fn_TopGainerResponse {
    return filled(
      new fn_TopGainerResponse(),
      (record) => readTopMoversAnswer(answer, record),
      'ProcessTGLResponse',
      'WCFParser',
    );
  }

  ProcessMASResponse(answer: string): fn_MostActiveResponse {
    return filled(
      new fn_MostActiveResponse(),
      (record) => readMostActiveAnswer(answer, record),
      'ProcessMASResponse',
      'WCFParser',
    );
  }
}

/**
 * Calls the codec's own methods, so the overrides above apply. Header and body are joined first
 * because CalculateMessageLength searches the whole message for its code.
 */
function serviceMessage(codec: fn_WCFParser, code: string, body: string): string {
  return codec.CalculateMessageLength(codec.CreateRequestMessageHeader(code) + body);
}

/** The replies that one answer of the web service carries. */
function repliesOf(answer: string): string[] {
  // Splitting leaves empty pieces around a delimiter at either end, and one for an empty answer.
  // Dropping them means the readers never get an empty reply, and an empty answer sends nothing.
  return answer.split(constants.C_S_MULTIRESP_DELIMITER).filter((reply) => reply !== '');
}

// Covers this class under its own name in the log; fn_QCParser has already made its call by then,
// since its module loads first.
logFailures(fn_WCFParser, 'WCFParser', {}, logChannelFailure);
