import { C_S_MSGCAT_ACK } from '@/core/constants';
import {
  C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST,
  C_V_MSGCODES_POSITION_CONVERSION_RESPONSE,
} from '@/core/constants/messageCodes';
import type { OnFailure } from '@/core/gateway';
import { fn_OnlineResponse } from './records/fn_OnlineResponse';
import { WorkerHelper } from './WorkerHelper';

interface Instruction {
  name: string;
  /** Where the client sees what became of it. */
  book: string;
  /** The screens show the text of messages with this code. */
  code: string;
}

export const order: Instruction = {
  name: 'order',
  book: 'order book',
  code: C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST,
};
export const conversion: Instruction = {
  name: 'position conversion',
  book: 'net positions',
  code: C_V_MSGCODES_POSITION_CONVERSION_RESPONSE,
};

/**
 * Tells the client what is known of an instruction that got no answer. `SubMsgCategory` says it to the screens:
 * "NOTSENT", or "UNKNOWN" when the broker may have it.
 */
export const tellFailure =
  ({ name, book, code }: Instruction, clientOrderNumber: string | number = ''): OnFailure =>
  (failure) => {
    const notice = new fn_OnlineResponse();
    notice.MsgCode = code;
    notice.MsgCategory = C_S_MSGCAT_ACK;
    notice.ClientOrderNumber = String(clientOrderNumber);
    notice.SubMsgCategory = failure === 'not sent' ? 'NOTSENT' : 'UNKNOWN';
    notice.MsgData =
      failure === 'not sent'
        ? `Your ${name} was not sent.`
        : `No answer came to your ${name}. Look in the ${book} before you send it again.`;
    WorkerHelper.SendMessageToUI('OLRES', notice);
  };
