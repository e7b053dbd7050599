import {
  C_S_MSGCAT_ACK,
  C_S_TAG_MSGCODE,
  C_V_ORDER_REQUEST_CANCEL,
  C_V_ORDER_REQUEST_ENTRY,
  C_V_ORDER_REQUEST_MODIFY,
  C_V_TAG_ORDERRORSTRING,
  C_V_TAG_ORDERSUBMITSTATUS,
} from '@/core/constants';
import {
  C_S_MSGCODES_MULTILEGORDER_RESPONSE,
  C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT,
  C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST,
  C_V_MSGCODES_POSITION_CONVERSION_RESPONSE,
} from '@/core/constants/messageCodes';
import { denied, doubt, loggedOff, noAnswer } from '@/core/doubt';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import type { RequestFailure, WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { whenSessionEnds } from '@/core/session';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import { isWithin } from './accountNews';
import { requestType } from './codecs/orderRequest';
import { identityOf, isAbout, isForSeveral, type OrderRequest } from './orderIdentity';
import { refusalIn, refusalMark, withSubject } from './orderNotices';
import { fn_OnlineResponse } from './records/fn_OnlineResponse';
import type { PosConvRequest } from './records/PosConvRequest';
import { isSameScrip, type ScripId } from './ScripMap';
import { isOpen, toldOf } from './severalChanges';
import { WorkerHelper } from './WorkerHelper';

/** "unwritten": a value in it is missing or would change what the message says. */
export type PostFailure = RequestFailure | 'unwritten' | 'logged off';

/** An order, its change or its cancellation, or the conversion of a position, as the client gave it to the broker. */
export interface GivenOrder {
  name: string;
  /** Where the client sees what became of it. */
  book: string;
  /** The screens show the text of messages with this code. */
  code: string;
  clientOrderNumber: string;
  /** A screen waits to tell what became of it. */
  isFollowed: boolean;
  /** What was sent for an order. */
  request?: OrderRequest;
  sentAt?: number;
  /** What the client knows it by, such as "BUY 10 ASTERA". */
  subject?: string;
  /** The contract of a position that is converted. */
  scripId?: ScripId;
  /** The broker has told of it, or his book has it: nothing more is said if his answer gets lost. */
  isHeardOf?: boolean;
  /** When it was told that he may have it, as no answer came. */
  doubtedAt?: number;
  /** An update has told what became of it, not only that it was passed on. */
  isUpdated?: boolean;
  /** Why the broker refused it. */
  refusal?: string;
  /** The client has read that it was refused. */
  isRefusalTold?: boolean;
}

const names: Record<string, string> = {
  [C_V_ORDER_REQUEST_ENTRY]: 'order',
  [C_V_ORDER_REQUEST_MODIFY]: 'order change',
  [C_V_ORDER_REQUEST_CANCEL]: 'cancellation',
};

export function givenOrder(request: OrderRequest): GivenOrder {
  const type = requestType(request);
  return {
    name: names[type]!,
    book: isForSeveral(request) ? 'multi-leg order book' : 'order book',
    code: C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST,
    clientOrderNumber: String(request.ClientOrderNumber),
    isFollowed: type !== C_V_ORDER_REQUEST_CANCEL,
    request,
    ...('Leg1' in request ? {} : { subject: `${request.OrderSide} ${request.Qty} ${request.Symbol}` }),
  };
}

export const givenConversion = ({ MktSegID, Token, Symbol, Quantity }: PosConvRequest): GivenOrder => ({
  name: 'position conversion',
  book: 'net positions',
  code: C_V_MSGCODES_POSITION_CONVERSION_RESPONSE,
  clientOrderNumber: '',
  scripId: { MktSegId: Number(MktSegID), Token: String(Token) },
  subject: `${Quantity} ${Symbol}`,
  isFollowed: true,
});

const notSent: Partial<Record<PostFailure, string>> = {
  'not sent': 'there is no connection',
  unwritten: 'a detail of it is missing or can not be sent',
};

/** What the broker has been sent and has not answered. */
const awaited = new Set<GivenOrder>();
/** All orders, changes and cancellations of this session. Updates tell of it long after its answer. */
let allGiven: GivenOrder[] = [];

export function awaitAnswer(given: GivenOrder): void {
  awaited.add(given);
  given.sentAt = Date.now();
  if (given.request) allGiven.push(given);
}

/** The broker has neither answered it nor told in an update what became of it. */
export const isUnanswered = (order: OrderRequest): boolean =>
  [...awaited].some((given) => given.request === order && isOpen(given));

/** A part of the position in this contract may be on its way to another product. */
export const isConverting = (scrip: ScripId): boolean =>
  [...awaited].some(({ scripId }) => scripId && isSameScrip(scripId, scrip));

/** What the broker has not worked off or told of by then has not reached him. */
const longestDoubt = 120_000;

const mayArrive = (given: GivenOrder): boolean =>
  awaited.has(given) || (!given.isHeardOf && isWithin(longestDoubt, given.doubtedAt));

/** An order for this contract that has no answer, or the change of one, may trade at any moment. */
export const isBeingOrdered = (scrip: ScripId, side: string, product: string): boolean =>
  allGiven.filter(mayArrive).some(({ request }) => {
    const order = request!;
    if (order.CancelFlag || order.ProductType !== product) return false;
    const isSeveral = 'Leg1' in order;
    const MktSegId = isSeveral ? order.MarketSegmentId : order.MarketSegID;
    const lines = isSeveral ? [order.Leg1, order.Leg2, order.Leg3] : [order];
    return lines.some(
      ({ OrderSide, TokenNo }) => OrderSide === side && isSameScrip({ MktSegId, Token: TokenNo }, scrip),
    );
  });

export const givenFor = (order: OrderRequest): GivenOrder | undefined =>
  allGiven.find(({ request }) => request === order);

/** Other changes of the same order that may stand in place of this one, for all that is known. */
export const changesBeside = (change: fn_OrderEntryRequest): fn_OrderEntryRequest[] =>
  allGiven.flatMap(({ request, refusal, isUpdated }) => {
    const isOfOrder = request && !('Leg1' in request) && request.GatewayOrderNo === change.GatewayOrderNo;
    if (!isOfOrder || !request.ModifyFlag || request === change || refusal) return [];
    // Who has changed the order as it was before that one knows nothing of it.
    return isUpdated && request.OrderTime !== change.OrderTime ? [] : [request];
  });

function isToldOf(request: OrderRequest, update: fn_OnlineResponse): boolean {
  const order = identityOf(request);
  return isAbout(order, update) && (!update.RequestType || update.RequestType === order.requestType);
}

/**
 * Notes what an update tells of, which the client may have given in this app. It may come before the answer to that,
 * or in its place.
 */
export function hearOf(update: fn_OnlineResponse): void {
  const { MsgCode, RequestType, Scrip, ClientOrderNumber } = update;
  const conversion = [...awaited].find(
    ({ code, scripId, isHeardOf }) =>
      scripId && !isHeardOf && MsgCode === code && Scrip && isSameScrip(Scrip, scripId),
  );
  if (conversion) conversion.isHeardOf = conversion.isUpdated = true;

  const about = allGiven.filter(({ request }) => isToldOf(request!, update));
  const isOfChange = RequestType === C_V_ORDER_REQUEST_MODIFY;
  const certain = toldOf(about, update);
  const told = certain ?? (isOfChange ? undefined : about.at(-1));
  update.Given = told;
  update.isOfSeveral =
    MsgCode === C_S_MSGCODES_MULTILEGORDER_RESPONSE && !RequestType
      ? about.filter((each) => each.request!.ModifyFlag && isOpen(each)).length > 1
      : isOfChange && about.length > 0 && !certain;
  // Whatever is told of an order says that it has arrived.
  const order = about.find(({ request }) => requestType(request!) === C_V_ORDER_REQUEST_ENTRY);
  if (order) order.isHeardOf = true;
  const reason = refusalIn(update);
  const isAcknowledgement = MsgCode === C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT;
  if (reason && isAcknowledgement && !ClientOrderNumber) hearOfUnnamed(RequestType, reason);
  if (!told || !RequestType) return;
  // That of an order for several contracts names what it tells of only when it passes that on.
  const saysMore = !isAcknowledgement || isForSeveral(told.request!);
  told.isHeardOf = true;
  told.isUpdated ||= saysMore || reason !== undefined;
  told.refusal ??= reason;
}

/**
 * The gateway may leave out whose request it has refused. It may be that of another device, so even if one alone waits
 * for news, that leaves it open.
 */
function hearOfUnnamed(type: string, reason: string): void {
  const waiting = allGiven.filter(
    ({ request, isHeardOf, refusal, sentAt }) =>
      requestType(request!) === type && !isHeardOf && !refusal && isWithin(longestDoubt, sentAt),
  );
  if (waiting.length === 1) tellDenial(waiting[0]!, reason);
}

/**
 * Takes the answer of the web service, and says whether it is a message that the screens may read. One in plain words
 * is none, and an empty one says nothing of an order; for a conversion it is the usual one.
 */
export function answered(given: GivenOrder, { ResponseStatus, ResponseString }: WebServiceResponse): boolean {
  const text = ResponseString?.trim() ?? '';
  const isOrder = given.code === C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST;
  const isMessage = WWTradingMethods.FindValue(text, C_S_TAG_MSGCODE) !== '';
  const words = isMessage ? wordsIn(text) : text;
  const refusal = isMessage ? words.split(refusalMark)[1] : undefined;
  given.refusal ??= refusal;
  if (ResponseStatus === false && !refusal && !given.isUpdated) {
    if (awaited.delete(given)) tellDenial(given, words);
    return false;
  }
  if (!isMessage && (text || isOrder)) tellFailure(given, 'unreadable', text);
  else awaited.delete(given);
  return isMessage;
}

const wordsIn = (message: string): string =>
  [C_V_TAG_ORDERSUBMITSTATUS, C_V_TAG_ORDERRORSTRING]
    .map((tag) => WWTradingMethods.FindValue(message, tag).trim())
    .find((words) => words !== '') ?? '';

function noticeOf(given: GivenOrder, text: string): fn_OnlineResponse {
  return Object.assign(new fn_OnlineResponse(), {
    MsgCode: given.code,
    MsgCategory: C_S_MSGCAT_ACK,
    ClientOrderNumber: given.clientOrderNumber,
    Given: given,
    MsgData: text,
  });
}

/**
 * Tells the client what is known of an order that got no answer. `SubMsgCategory` says it to the screens:
 * "NOTSENT", or "UNKNOWN" when the broker may have it.
 */
export function tellFailure(given: GivenOrder, failure: PostFailure, answer = ''): void {
  const { name, book, isHeardOf } = given;
  if (!awaited.delete(given) || isHeardOf) return;
  const reason = notSent[failure];
  const unheard = failure === 'logged off' ? loggedOff : noAnswer;
  const cause = answer ? `The broker only said “${answer}”` : unheard;
  if (!reason) given.doubtedAt = Date.now();
  const notice = noticeOf(
    given,
    reason ? `Your ${name} was not sent: ${reason}.` : doubt(cause, name, `in the ${book}`),
  );
  notice.SubMsgCategory = reason ? 'NOTSENT' : 'UNKNOWN';
  // With a session its screens end.
  tellNotice(notice, given.isFollowed && failure !== 'logged off');
}

/** The broker's no is not his last word: he may have the order and say so in an update, or in his book. */
function tellDenial(given: GivenOrder, words: string): void {
  const { name, book, isFollowed } = given;
  given.isHeardOf = true;
  const notice = noticeOf(given, denied(words, name, `in the ${book}`));
  notice.SubMsgCategory = 'UNKNOWN';
  notice.Denial = words;
  tellNotice(notice, isFollowed);
}

/** What no screen tells, a popup does. */
function tellNotice(notice: fn_OnlineResponse, isForScreen: boolean): void {
  notice.isTold = !isForScreen;
  WorkerHelper.SendMessageToUI('OLRES', notice);
  if (notice.isTold) {
    Global.Popup.showAlert(Global.AppMsgBoxTitle, withSubject(notice.MsgData, notice.Given));
  }
}

whenSessionEnds(() => {
  awaited.forEach((given) => tellFailure(given, 'logged off'));
  allGiven = [];
});
