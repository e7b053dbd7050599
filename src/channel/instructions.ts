import {
  C_S_MSGCAT_ACK,
  C_S_TAG_MSGCODE,
  C_V_ORDER_REQUEST_CANCEL,
  C_V_ORDER_REQUEST_ENTRY,
  C_V_ORDER_REQUEST_MODIFY,
} from '@/core/constants';
import {
  C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST,
  C_V_MSGCODES_POSITION_CONVERSION_RESPONSE,
} from '@/core/constants/messageCodes';
import { doubt, loggedOff, noAnswer } from '@/core/doubt';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import type { RequestFailure, WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { withSubject } from '@/core/lists/accountChanges';
import { whenSessionEnds } from '@/core/session';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import { requestType } from './codecs/orderRequest';
import { fn_OnlineResponse } from './records/fn_OnlineResponse';
import type { PosConvRequest } from './records/PosConvRequest';
import { isSameScrip, type ScripId } from './ScripMap';
import { WorkerHelper } from './WorkerHelper';

type OrderRequest = fn_OrderEntryRequest | fn_MultiLegOrderRequest;

/** How the broker's messages name an order, also when they tell of its change or its cancellation. */
export interface OrderIdentity {
  clientOrderNumber: string;
  requestType: string;
  side: string;
  /** Not there for an order for several contracts. */
  scripId?: ScripId;
}

/** "unwritten": a value in it is missing or would change what the message says. */
export type PostFailure = RequestFailure | 'unwritten' | 'logged off';

export interface Instruction {
  name: string;
  /** Where the client sees what became of it. */
  book: string;
  /** The screens show the text of messages with this code. */
  code: string;
  clientOrderNumber: string;
  /** A screen waits to tell what became of it. */
  isFollowed: boolean;
  /** What was sent for an order, and what a client knows it by, such as "BUY 10 ASTERA". */
  request?: OrderRequest;
  subject?: string;
  /** The contract of a position that is converted. */
  scripId?: ScripId;
  /** The broker has told of it: nothing more is said if his answer gets lost. */
  isHeardOf?: boolean;
  /** The client has read that it was refused. */
  isRefusalTold?: boolean;
}

/** An order for several contracts is known by the side of its second one. */
export const identityOf = (request: OrderRequest): OrderIdentity => ({
  clientOrderNumber: String(request.ClientOrderNumber),
  requestType: requestType(request),
  ...('Leg1' in request
    ? { side: request.Leg2.OrderSide }
    : {
        side: request.OrderSide,
        scripId: { MktSegId: Number(request.MarketSegID), Token: String(request.TokenNo) },
      }),
});

/**
 * Another device of the client's may give its orders the same numbers: where a message names scrip and side, they are
 * compared too.
 */
export function isAbout(
  { clientOrderNumber, requestType, side, scripId }: OrderIdentity,
  { ClientOrderNumber, OrderSide, Scrip }: fn_OnlineResponse,
): boolean {
  // The covering leg of a margin-plus order stands on the other side, and a change may be about that.
  const isSameSide = requestType === C_V_ORDER_REQUEST_MODIFY || !OrderSide || OrderSide === side;
  return (
    ClientOrderNumber === clientOrderNumber &&
    isSameSide &&
    (!Scrip || !scripId || isSameScrip(Scrip, scripId))
  );
}

const names: Record<string, string> = {
  [C_V_ORDER_REQUEST_ENTRY]: 'order',
  [C_V_ORDER_REQUEST_MODIFY]: 'order change',
  [C_V_ORDER_REQUEST_CANCEL]: 'cancellation',
};

export function orderInstruction(request: OrderRequest): Instruction {
  const type = requestType(request);
  return {
    name: names[type]!,
    book: 'Leg1' in request || request.IsSpread ? 'multi-leg order book' : 'order book',
    code: C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST,
    clientOrderNumber: String(request.ClientOrderNumber),
    isFollowed: type !== C_V_ORDER_REQUEST_CANCEL,
    request,
    ...('Leg1' in request ? {} : { subject: `${request.OrderSide} ${request.Qty} ${request.Symbol}` }),
  };
}

export const conversionInstruction = ({ MktSegID, Token }: PosConvRequest): Instruction => ({
  name: 'position conversion',
  book: 'net positions',
  code: C_V_MSGCODES_POSITION_CONVERSION_RESPONSE,
  clientOrderNumber: '',
  scripId: { MktSegId: Number(MktSegID), Token: String(Token) },
  isFollowed: true,
});

const notSent: Partial<Record<PostFailure, string>> = {
  'not sent': 'there is no connection',
  unwritten: 'a detail of it is missing or can not be sent',
};

/** What the client gave and the broker has not answered. */
const unanswered = new Set<Instruction>();
/** What the client has given for orders in this session. Updates tell of it long after its answer. */
let given: Instruction[] = [];

export function awaitAnswer(instruction: Instruction): void {
  unanswered.add(instruction);
  if (instruction.request) given.push(instruction);
}

/** A part of the position in this contract may be on its way to another product. */
export const isConverting = (scrip: ScripId): boolean =>
  [...unanswered].some(({ scripId }) => scripId && isSameScrip(scripId, scrip));

/** An order for this contract that has no answer, or the change of one, may trade at any moment. */
export const isBeingOrdered = (scrip: ScripId, side: string, product: string): boolean =>
  [...unanswered].some(({ request: order }) => {
    if (!order || order.CancelFlag || order.ProductType !== product) return false;
    const isSeveral = 'Leg1' in order;
    const MktSegId = isSeveral ? order.MarketSegmentId : order.MarketSegID;
    const lines = isSeveral ? [order.Leg1, order.Leg2, order.Leg3] : [order];
    return lines.some(
      ({ OrderSide, TokenNo }) => OrderSide === side && isSameScrip({ MktSegId, Token: TokenNo }, scrip),
    );
  });

export const instructionFor = (order: OrderRequest): Instruction | undefined =>
  given.find(({ request }) => request === order);

/** The instruction of this app, if there is one, that an order update tells of. */
export const instructionIn = (update: fn_OnlineResponse): Instruction | undefined =>
  given.findLast(({ request }) => isToldOf(request!, update));

function isToldOf(request: OrderRequest, update: fn_OnlineResponse): boolean {
  const order = identityOf(request);
  return isAbout(order, update) && (!update.RequestType || update.RequestType === order.requestType);
}

/** An update may come before the answer to what it tells of, or in its place. */
export function hearOf(update: fn_OnlineResponse): void {
  const { MsgCode, RequestType, Scrip } = update;
  const told = [...unanswered].find(({ isHeardOf, request, code, scripId }) => {
    if (isHeardOf) return false;
    if (request) return RequestType !== '' && isToldOf(request, update);
    return MsgCode === code && !!Scrip && isSameScrip(Scrip, scripId!);
  });
  if (told) told.isHeardOf = true;
}

/**
 * Takes the answer of the web service. One in plain words has no form that a screen could read, and an empty one says
 * nothing of an order; for a conversion it is the usual one.
 */
export function answered(
  instruction: Instruction,
  { ResponseStatus, ResponseString }: WebServiceResponse,
): void {
  const text = ResponseString?.trim() ?? '';
  const isOrder = instruction.code === C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST;
  if (text === '' && isOrder) return tellFailure(instruction, 'unreadable');
  const isMessage = WWTradingMethods.FindValue(text, C_S_TAG_MSGCODE) !== '';
  if (text !== '' && !isMessage && ResponseStatus) return tellFailure(instruction, 'unreadable', text);
  if (!unanswered.delete(instruction) || text === '' || isMessage) return;
  const refusal = isOrder ? 'Gateway Error:' : `Your ${instruction.name} was refused: `;
  WorkerHelper.SendMessageToUI('OLRES', noticeOf(instruction, refusal + text));
}

function noticeOf(instruction: Instruction, text: string): fn_OnlineResponse {
  return Object.assign(new fn_OnlineResponse(), {
    MsgCode: instruction.code,
    MsgCategory: C_S_MSGCAT_ACK,
    ClientOrderNumber: instruction.clientOrderNumber,
    Instruction: instruction,
    MsgData: text,
  });
}

/**
 * Tells the client what is known of an instruction that got no answer. `SubMsgCategory` says it to the screens:
 * "NOTSENT", or "UNKNOWN" when the broker may have it.
 */
export function tellFailure(instruction: Instruction, failure: PostFailure, answer = ''): void {
  const { name, book, isHeardOf } = instruction;
  if (!unanswered.delete(instruction) || isHeardOf) return;
  const reason = notSent[failure];
  const unheard = failure === 'logged off' ? loggedOff : noAnswer;
  const cause = answer ? `The broker only said “${answer}”` : unheard;
  const notice = noticeOf(
    instruction,
    reason ? `Your ${name} was not sent: ${reason}.` : doubt(cause, name, `in the ${book}`),
  );
  notice.SubMsgCategory = reason ? 'NOTSENT' : 'UNKNOWN';
  // With a session its screens end.
  notice.isTold = !instruction.isFollowed || failure === 'logged off';
  WorkerHelper.SendMessageToUI('OLRES', notice);
  if (notice.isTold) {
    Global.Popup.showAlert(Global.AppMsgBoxTitle, withSubject(notice.MsgData, instruction));
  }
}

whenSessionEnds(() => {
  unanswered.forEach((instruction) => tellFailure(instruction, 'logged off'));
  given = [];
});
