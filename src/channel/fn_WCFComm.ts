import { C_S_REFRESH_MODE, C_S_TAG_MSGCODE } from '@/core/constants';
import * as codes from '@/core/constants/messageCodes';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { request } from '@/core/request';
import { logChannelFailure, logFailures } from '@/core/logFailures';
import type { Topics } from '@/core/TopicBus';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import { fn_WCFParser } from './codecs/fn_WCFParser';
import { fn_Comm, sends } from './fn_Comm';
import {
  answered,
  awaitAnswer,
  givenConversion,
  type GivenOrder,
  givenOrder,
  type PostFailure,
  tellFailure,
} from './givenOrders';
import { fn_MarketStatusResponse } from './records/fn_MarketStatusResponse';
import type { fn_OnlineResponse } from './records/fn_OnlineResponse';
import type { fn_TopGainerRequest } from './records/fn_TopGainerRequest';
import type { PosConvRequest } from './records/PosConvRequest';
import { ResponseStore } from './ResponseStore';
import { type ChannelResponses, WorkerHelper } from './WorkerHelper';

type Answer = (text: string, codec: fn_WCFParser, given?: GivenOrder) => void;

const publishes =
  <Topic extends keyof ChannelResponses>(
    topic: Topic,
    read: (codec: fn_WCFParser, text: string) => Topics[Topic] | undefined,
  ): Answer =>
  (text, codec) => {
    const record = read(codec, text);
    if (record) WorkerHelper.SendMessageToUI(topic, record);
  };

/** What becomes of an answer, by its message code. The list answers publish their records themselves. */
const answers = new Map<string, Answer>([
  [
    codes.C_S_MSGCODE_SOCKETLOGONRESPONSE,
    (_text, codec) => ResponseStore.SendOnlineResponse(codec.ProcessLogonResponse()),
  ],
  [codes.C_V_MSGCODES_MARKETSTATUS_REPONSE, publishes('MKTSTATUSRES', (_codec, text) => marketStatus(text))],
  [
    codes.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST,
    (text, codec, given) => tellAnswer(codec.HandleOrderResponse(text), given),
  ],
  [codes.C_S_MSGCODE_MULTIPLE_TOUCHLINE_RESPONSE, (text, codec) => codec.HandleTouchLineResponse(text)],
  [
    codes.C_S_MSGCODE_LTP_MULTIPLE_TOUCHLINE_RESPONSE,
    (text, codec) => codec.HandleLTPTouchLineResponse(text),
  ],
  [codes.C_S_MSGCODE_INDEX_SUBSCRIPTION_RESPONSE, (text, codec) => codec.HandleIndexInfoResponse(text)],
  [
    codes.C_S_MSGCODE_BESTFIVE_RESPONSE,
    publishes('B5RES', (codec, text) => codec.ProcessBestFiveResponse(text)),
  ],
  [
    codes.C_V_MSGCODES_TOPGAINERSLOSERSRESPONSENEW,
    publishes('TGLRES', (codec, text) => codec.ProcessTGLResponse(text)),
  ],
  [
    codes.C_V_MSGCODES_MOSTACTIVERESPONSENEW,
    publishes('MASRES', (codec, text) => codec.ProcessMASResponse(text)),
  ],
]);

/** The broker may leave out which order he answers. */
function tellAnswer(answer: fn_OnlineResponse | undefined, given: GivenOrder | undefined): void {
  if (!answer) return;
  if (given) {
    answer.Given = given;
    answer.ClientOrderNumber = given.clientOrderNumber;
  }
  WorkerHelper.SendMessageToUI('OLRES', answer);
}

const prices: readonly string[] = [
  codes.C_S_MSGCODE_MULTIPLE_TOUCHLINE_RESPONSE,
  codes.C_S_MSGCODE_LTP_MULTIPLE_TOUCHLINE_RESPONSE,
  codes.C_S_MSGCODE_INDEX_SUBSCRIPTION_RESPONSE,
  codes.C_S_MSGCODE_BESTFIVE_RESPONSE,
];

function marketStatus(text: string): fn_MarketStatusResponse {
  const status = new fn_MarketStatusResponse();
  status.ResponseString = text;
  status.ResponseFlag = C_S_REFRESH_MODE;
  return status;
}

/**
 * The channel that posts each message to the trading web service: all orders, and the prices of whoever has no
 * streaming connection. It holds no connection; every call stands alone.
 */
export class fn_WCFComm extends fn_Comm {
  readonly QCParser = new fn_WCFParser();
  /** The last message got its answer. */
  isAnswered = true;
  /** Questions on their way. The same is not asked twice: all connections of a browser would soon be taken. */
  private asked = new Set<string>();

  /** Prices that are pushed are newer than any that were asked for. */
  constructor(private arePricesPushed: () => boolean = () => false) {
    super();
  }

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

  SendMessage(message: string | undefined, given?: GivenOrder): void {
    if (given) {
      awaitAnswer(given);
      // Whatever the answer says, and if there is none.
      void this.post(message, given).finally(() => Global.pubsub.publish('AccountChanged', 'news'));
    } else if (message && !this.asked.has(message)) {
      this.asked.add(message);
      void this.post(message).finally(() => this.asked.delete(message));
    }
  }

  /** An answer is for the one who asked: with his session ends the wait for it. */
  private async post(message: string | undefined, given?: GivenOrder): Promise<void> {
    const fail = (failure: PostFailure) => {
      this.isAnswered = false;
      if (given) tellFailure(given, failure);
    };
    if (!message) return fail('unwritten');
    const answer = await request('trading', 'ProcessCommRequest', message, { withoutToken: true });
    if (!answer) return;
    if (answer.failure) return fail(answer.failure);
    const { ResponseStatus, ResponseString } = answer.reply;
    if (!ResponseStatus && !ResponseString) return fail('unreadable');
    this.isAnswered = true;
    if (given && !answered(given, answer.reply)) return;
    this.ProcessPacketString(ResponseString, given);
  }

  HandleOrderEntryRequest(request: fn_OrderEntryRequest): void {
    this.SendMessage(this.QCParser.CreateOrderEntryRequest(request), givenOrder(request));
  }

  HandleMultiLegOrderEntryRequest(request: fn_MultiLegOrderRequest): void {
    this.SendMessage(this.QCParser.CreateMultiLegOrderEntryRequest(request), givenOrder(request));
  }

  HandlePositionConversionRequest(request: PosConvRequest): void {
    this.SendMessage(this.QCParser.CreatePositionConvRequest(request), givenConversion(request));
  }

  ManualMarketStatusRequest(): void {
    this.SendMessage(this.QCParser.CreateMarketStatusRequest());
  }

  ProcessPacketString(text: string | undefined, given?: GivenOrder): void {
    const code = text && WWTradingMethods.FindValue(text, C_S_TAG_MSGCODE);
    if (!code || (prices.includes(code) && this.arePricesPushed())) return;
    answers.get(code)?.(text, this.QCParser, given);
  }
}

logFailures(fn_WCFComm, 'WCFComm', {}, logChannelFailure);
