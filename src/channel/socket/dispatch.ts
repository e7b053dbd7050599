/*
 * Takes one text message of a socket, finds its message code and runs the action listed for that
 * code. For most codes the action lets the socket's own codec read the text and publishes the
 * resulting record to the screens. Messages about orders and positions also announce a change of
 * the account, before they are read. The status of the markets takes a detour through a queue
 * shared by the sockets, because some statuses must wait. Logon and logoff have functions of their
 * own.
 */
import {
  C_S_CHANNEL_INTERACTIVE,
  C_S_FIELD_DELIMITER,
  C_S_NAMEVALUE_DELIMITER,
  C_S_ON,
  C_S_TAG_ALERTERRORCODE,
  C_S_TAG_COMMPROTOCOL,
  C_S_TAG_MSGCODE,
} from '@/core/constants';
import * as codes from '@/core/constants/messageCodes';
import { Global } from '@/core/Global';
import { readTagValues } from '@/core/records';
import type { Topics } from '@/core/TopicBus';
import type { fn_QCParser, OrderUpdateKind } from '../codecs/fn_QCParser';
import { hearOf } from '../givenOrders';
import { fn_OnlineResponse } from '../records/fn_OnlineResponse';
import { ResponseStore } from '../ResponseStore';
import { type ChannelResponses, WorkerHelper } from '../WorkerHelper';
import { marketStatusDelivery } from './MarketStatusDelivery';

/** The socket that a message came on. */
export interface Receiver {
  readonly QCParser: fn_QCParser;
  readonly SocketChannelId: string;
  isFirstMktStatusResponse: boolean;
  /** The server has ended the connection for good. */
  loggedOff(): void;
}

type Action = (text: string, channel: Receiver) => void;

/** The screens of a new session need a moment before they can show the status that the logon brings. */
const logonStatusDelay = 1000;
/** A socket's first own status comes while the masters of a new session still load. */
const firstStatusDelay = 5000;

/**
 * Builds the action for a message that becomes one record. The topic fixes the type that the
 * reader must return, so a codec method with another kind of record doesn't compile. Where the
 * codec returns nothing, nothing is published.
 */
function publishes<Topic extends keyof ChannelResponses>(
  topic: Topic,
  read: (codec: fn_QCParser, text: string) => Topics[Topic] | undefined,
): Action {
  // The codec comes from the channel with each message, not when the table is built, so one table
  // serves sockets with different codecs.
  return (text, { QCParser }) => {
    const record = read(QCParser, text);
    if (record) WorkerHelper.SendMessageToUI(topic, record);
  };
}

const tellsClient =
  (read: (codec: fn_QCParser, text: string) => fn_OnlineResponse | undefined): Action =>
  (text, { QCParser }) => {
    const message = read(QCParser, text);
    if (message) hearOf(message);
    // Unlike hearOf, this is called even when the codec has read nothing, so it must accept
    // undefined.
    ResponseStore.SendOnlineResponse(message);
  };

/** The same for what changes the client's orders or positions. */
function tellsOfAccount(read: Parameters<typeof tellsClient>[0]): Action {
  const tell = tellsClient(read);
  return (text, channel) => {
    // Goes out before the text is read, and so even if the codec then makes nothing of the
    // message.
    Global.pubsub.publish('AccountChanged', 'news');
    tell(text, channel);
  };
}

/**
 * The kind is handed to the codec with the text. The three order responses in the table share 2; a
 * trade has 3 and a trigger 6.
 */
const orderUpdate = (kind: OrderUpdateKind) =>
  tellsOfAccount((codec, text) => codec.ProcessOrdResp(text, kind));
const orderAcknowledgement = tellsOfAccount((codec, text) => codec.ProcessOrderAck(text));
const positionConversion = tellsOfAccount((codec, text) => codec.ProcessPosConvResp(text));
const depth = publishes('B5RES', (codec, text) => codec.ProcessBestFiveResponse(text));
const touchLineOfDepth = publishes('MTLRES', (codec, text) => codec.ProcessBestFiveResponseForMW(text));

/**
 * Built once, when the module loads. It can name logon, logOff and marketStatus, which stand
 * further down, because function declarations are hoisted; as const arrow functions they would
 * fail here.
 */
const actions = new Map<string, Action>([
  [codes.C_S_MSGCODE_SOCKETLOGONRESPONSE, logon],
  [codes.C_S_MSGCODE_LOGOFF_RESPONSE, logOff],
  [codes.C_V_MSGCODES_MARKETSTATUS_REPONSE, marketStatus],
  [
    codes.C_S_MSGCODE_MULTIPLE_TOUCHLINE_RESPONSE,
    publishes('MTLRES', (codec, text) => codec.ProcessMultiTouchLineResponse(text)),
  ],
  [
    codes.C_S_MSGCODE_LTP_MULTIPLE_TOUCHLINE_RESPONSE,
    publishes('MTLRES', (codec, text) => codec.ProcessLTPMultiTouchLineResponse(text)),
  ],
  [
    codes.C_S_MSGCODE_BESTFIVE_RESPONSE,
    (text, channel) => {
      // With MULTIQC on, the same text is read twice, and one message gives a B5RES and then an
      // MTLRES.
      depth(text, channel);
      // A broadcast server sends no price lines for a scrip while it sends its depth.
      if (Global.User.MULTIQC === C_S_ON) touchLineOfDepth(text, channel);
    },
  ],
  [
    codes.C_S_MSGCODE_INDEX_SUBSCRIPTION_RESPONSE,
    publishes('INDEXINFORES', (codec, text) => codec.ProcessIndexInfoResponse(text)),
  ],
  [
    codes.C_S_MSGCODE_INDEX_DETAILS_RESPONSE,
    publishes('INDEXDETAILSRES', (codec, text) => codec.ProcessIndexDetailsResponse(text)),
  ],
  [
    codes.C_S_TAG_TRADE_EXECUTION_RANGE_RESPONSE,
    publishes('TERRES', (codec, text) => codec.ProcessTERResponse(text)),
  ],
  [
    codes.C_S_MSGCODE_TOPGAINERSLOSERS_RESPONSE,
    publishes('TGLRES', (codec, text) => codec.ProcessTopGainerResponse(text)),
  ],
  [
    codes.C_S_MSGCODE_MOSTACTIVE_RESPONSE,
    publishes('MASRES', (codec, text) => codec.ProcessMostActiveResponse(text)),
  ],
  [codes.C_S_MSGCODES_NEWS_RESPONSE, publishes('NEWSRES', (codec, text) => codec.ProcessNewsResponse(text))],
  [codes.C_V_MSGCODES_ORDER_RESPONSE, orderUpdate(2)],
  [codes.C_V_MSGCODES_BRACKETORDER_ORDER_RESPONSE, orderUpdate(2)],
  [codes.C_V_MSGCODES_GTDORDER_ORDER_RESPONSE, orderUpdate(2)],
  [codes.C_V_MSGCODES_TRADE_RESPONSE, orderUpdate(3)],
  [codes.C_V_MSGCODES_SLTRIGGER_RESPONSE, orderUpdate(6)],
  [codes.C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT, orderAcknowledgement],
  [codes.C_V_MSGCODES_BRACKETORDER_ORDER_ACKNOWLEDGEMENT, orderAcknowledgement],
  [codes.C_V_MSGCODES_GTDORDER_ORDER_ACKNOWLEDGEMENT, orderAcknowledgement],
  [codes.C_V_MSGCODES_POSITION_CONVERSION_ACK, positionConversion],
  [codes.C_V_MSGCODES_POSITION_CONVERSION_RESPONSE, positionConversion],
  [
    codes.C_S_MSGCODES_MULTILEGORDER_RESPONSE,
    tellsOfAccount((codec, text) => codec.ProcessMultiLegOrdResp(text)),
  ],
  [codes.C_S_MSGCODES_MULTILEGORDER_ACK, tellsOfAccount((codec, text) => codec.ProcessMultiLegAck(text))],
  [codes.C_V_MSGCODES_ADMINMESSAGE, tellsClient((codec, text) => codec.ProcessAlerts(text))],
]);

/**
 * The leading delimiter keeps the tag from matching the end of a longer one. It also means that a
 * code in the very first field is not found.
 */
const codeField = `${C_S_FIELD_DELIMITER}${C_S_TAG_MSGCODE}${C_S_NAMEVALUE_DELIMITER}`;

/** Acts on one message of a socket; one with an unknown code is ignored. */
export function dispatch(text: string, channel: Receiver): void {
  const start = text.indexOf(codeField);
  if (start < 0) return;
  // The search starts one further on to skip the delimiter that codeField itself begins with. If
  // the tag is 64, "63=JX3.0|64=209|7=0|" gives start 8, end 15 and the code "209". Without a
  // later delimiter the code runs to the end of the text.
  const end = text.indexOf(C_S_FIELD_DELIMITER, start + 1);
  const code = text.slice(start + codeField.length, end < 0 ? undefined : end).trimStart();
  // The codecs get the text without its closing delimiter, which would otherwise leave an empty
  // field at the end. Only one is taken off.
  actions.get(code)?.(text.endsWith(C_S_FIELD_DELIMITER) ? text.slice(0, -1) : text, channel);
}

/** The status of the markets may ride on the answer to a logon. */
function logon(text: string, { QCParser, SocketChannelId }: Receiver): void {
  // What happened to orders before is never repeated here: who shows them has to ask.
  if (SocketChannelId === C_S_CHANNEL_INTERACTIVE) {
    Global.pubsub.publish('OrderUpdatesOn');
    Global.pubsub.publish('AccountChanged', 'news');
  }
  ResponseStore.SendOnlineResponse(QCParser.ProcessLogonResponse(text, SocketChannelId));
  const header = `63=${C_S_TAG_COMMPROTOCOL}`;
  // The split removes the second header, so it is put back before delivery: with H for the header,
  // "H|a|H|b" gives "H|a" and "|b", and "H|b" is delivered. The first header stays whole because
  // no delimiter stands before it.
  const [, status] = text.split(`|${header}`);
  if (status !== undefined) marketStatusDelivery.deliver(header + status, logonStatusDelay);
}

function marketStatus(text: string, channel: Receiver): void {
  // Even a delay of 0 goes through the queue, which keeps the order. If the first status arrives
  // at 0 ms and is due at 5000, one that arrives at 2000 with no delay still goes out after it.
  marketStatusDelivery.deliver(text, channel.isFirstMktStatusResponse ? firstStatusDelay : 0);
  // Cleared only after the delay has been chosen, or the first status would not wait.
  channel.isFirstMktStatusResponse = false;
}

/** The shell ends the session by the reason code. */
function logOff(text: string, channel: Receiver): void {
  // The channel learns that the end is final before any subscriber can react to the message below.
  channel.loggedOff();
  const message = new fn_OnlineResponse();
  message.MsgCode = codes.C_S_MSGCODE_LOGOFF_RESPONSE;
  // A logoff without a reason code is still published, with empty data.
  message.MsgData = readTagValues(text)[C_S_TAG_ALERTERRORCODE] ?? '';
  WorkerHelper.SendMessageToUI('OLRES', message);
}
