/*
 * Turns gateway replies to order requests into online responses. Both readers split the message
 * into tag values, let acknowledgement fill the common part of the record, and then add the
 * outcome: the error text if there is one, otherwise the fixed transmitted text. They treat an
 * unknown request differently: the single-order reader gives nothing, while the multi-leg reader
 * still gives a record, only without setting its text.
 */
import * as constants from '@/core/constants';
import type { Dictionary } from '@/core/Global';
import { readTagValues } from '@/core/records';
import { fn_OnlineResponse } from '../records/fn_OnlineResponse';
import { errorText, timeOfDay } from './orderTexts';

/**
 * Serves as wording for single orders and as the list of known requests for multi-leg ones, so a
 * new entry changes both readers.
 */
const requestNames: Record<string, string> = {
  [constants.C_V_ORDER_REQUEST_ENTRY]: 'New',
  [constants.C_V_ORDER_REQUEST_MODIFY]: 'Modify',
  [constants.C_V_ORDER_REQUEST_CANCEL]: 'Cancel',
};

/** Says whether the gateway took an order request; nothing for a kind of request that it does not know. */
export function readOrderAcknowledgement(message: string): fn_OnlineResponse | undefined {
  const fields = readTagValues(message);
  const request = requestNames[fields[constants.C_V_TAG_ORDREQUEST_TYPE] ?? ''];
  if (!request) return undefined;
  const record = acknowledgement(fields, constants.C_S_MSGCAT_ACK);
  const error = errorText(fields);
  const outcome = error ? `Gateway Error:${error}` : constants.C_S_ORDERSTATUS_GATEWAYXMITTED_TEXT;
  record.MsgData = `${request} Order Ack ${record.MsgTime}${reference(fields)} ${outcome}`;
  return record;
}

const multiLegKinds: string[] = [constants.C_V_SPREAD, constants.C_V_2L, constants.C_V_3L];

/** The same for multi-leg orders, of which only spreads can be modified and cancelled. */
export function readMultiLegAcknowledgement(message: string): fn_OnlineResponse {
  const fields = readTagValues(message);
  const request = fields[constants.C_V_TAG_ORDREQUEST_TYPE] ?? '';
  const kind = fields[constants.C_V_TAG_ISSPREADSCRIP] ?? '';
  const record = acknowledgement(fields, constants.C_S_MSGCAT_ORDER);
  // A new order may be of any of the three kinds; a change or cancellation must be a spread. A
  // cancellation of kind C_V_2L therefore leaves MsgData as the constructor set it.
  const known =
    request === constants.C_V_ORDER_REQUEST_ENTRY
      ? multiLegKinds.includes(kind)
      : request in requestNames && kind === constants.C_V_SPREAD;
  // Set before the kind is looked at, so a refusal reaches the record even when no text is
  // written.
  record.Refusal = errorText(fields);
  const outcome = record.Refusal || constants.C_S_ORDERSTATUS_GATEWAYXMITTED_TEXT;
  if (known) record.MsgData = ` ${reference(fields)} ${outcome}`;
  return record;
}

function acknowledgement(fields: Dictionary, category: string): fn_OnlineResponse {
  const record = new fn_OnlineResponse();
  // Books wait for this code whatever the kind of order.
  record.MsgCode = constants.C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT;
  record.MsgTime = timeOfDay(fields[constants.C_V_TAG_MSGTIME]);
  record.MsgCategory = category;
  record.ClientOrderNumber = fields[constants.C_V_TAG_CLIENTORDERNO] ?? '';
  record.RequestType = fields[constants.C_V_TAG_ORDREQUEST_TYPE] ?? '';
  return record;
}

/**
 * Brings its own leading space, so that a message without a number shows no gap: "77" gives " Ref
 * no 77".
 */
function reference(fields: Dictionary): string {
  const number = fields[constants.C_V_TAG_GATEWAYORDERNO];
  return number ? ` Ref no ${number}` : '';
}
