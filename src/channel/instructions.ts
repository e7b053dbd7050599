import { C_S_MSGCAT_ACK, C_S_TAG_MSGCODE } from '@/core/constants';
import {
  C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST,
  C_V_MSGCODES_POSITION_CONVERSION_RESPONSE,
} from '@/core/constants/messageCodes';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import type { RequestFailure, WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { whenSessionEnds } from '@/core/session';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import { fn_OnlineResponse } from './records/fn_OnlineResponse';
import { WorkerHelper } from './WorkerHelper';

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
}

export function orderInstruction(request: fn_OrderEntryRequest | fn_MultiLegOrderRequest): Instruction {
  const isMultiLeg = 'Leg1' in request;
  const isCancellation = Boolean(request.CancelFlag && !request.ModifyFlag);
  return {
    name: isCancellation ? 'cancellation' : request.ModifyFlag ? 'order change' : 'order',
    book: isMultiLeg ? 'multi-leg order book' : 'order book',
    code: C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST,
    clientOrderNumber: String(request.ClientOrderNumber),
    isFollowed: !isCancellation,
  };
}

export const conversionInstruction = (): Instruction => ({
  name: 'position conversion',
  book: 'net positions',
  code: C_V_MSGCODES_POSITION_CONVERSION_RESPONSE,
  clientOrderNumber: '',
  isFollowed: true,
});

const notSent: Partial<Record<PostFailure, string>> = {
  'not sent': 'there is no connection',
  unwritten: 'a detail of it is missing or can not be sent',
};

/** What the client gave and the broker has not answered. */
const unanswered = new Set<Instruction>();

export const awaitAnswer = (instruction: Instruction): void => void unanswered.add(instruction);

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

function noticeOf({ code, clientOrderNumber }: Instruction, text: string): fn_OnlineResponse {
  return Object.assign(new fn_OnlineResponse(), {
    MsgCode: code,
    MsgCategory: C_S_MSGCAT_ACK,
    ClientOrderNumber: clientOrderNumber,
    MsgData: text,
  });
}

/**
 * Tells the client what is known of an instruction that got no answer. `SubMsgCategory` says it to the screens:
 * "NOTSENT", or "UNKNOWN" when the broker may have it.
 */
export function tellFailure(instruction: Instruction, failure: PostFailure, answer = ''): void {
  if (!unanswered.delete(instruction)) return;
  const reason = notSent[failure];
  const notice = noticeOf(
    instruction,
    reason ? `Your ${instruction.name} was not sent: ${reason}.` : doubt(instruction, failure, answer),
  );
  notice.SubMsgCategory = reason ? 'NOTSENT' : 'UNKNOWN';
  // With a session its screens end.
  notice.isTold = !instruction.isFollowed || failure === 'logged off';
  WorkerHelper.SendMessageToUI('OLRES', notice);
  if (notice.isTold) Global.Popup.showAlert(Global.AppMsgBoxTitle, notice.MsgData);
}

function doubt({ name, book }: Instruction, failure: PostFailure, answer: string): string {
  const unheard =
    failure === 'logged off' ? 'You were logged off before the broker answered' : 'The broker did not answer';
  const cause = answer ? `The broker only said “${answer}”` : unheard;
  return `${cause}, so your ${name} may have arrived. Look in the ${book} before you repeat it.`;
}

whenSessionEnds(() => unanswered.forEach((instruction) => tellFailure(instruction, 'logged off')));
