import * as constants from '@/core/constants';
import { readTagValues } from '@/core/records';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import { fn_OnlineResponse } from '../records/fn_OnlineResponse';
import { timeOfDay } from './orderTexts';

/** The subject under which the server reports a price alert that fired. */
const priceAlertSubject = 'DURUDAZODER';
const brokerMessage = 'BKR';

/** Reads a price alert that fired, or a message that the broker wrote. */
export function readAlert(message: string): fn_OnlineResponse {
  const reply = readTagValues(message);
  const text = (tag: string | number) => WWTradingMethods.GetErrorMsg(`${tag}=${reply[tag] ?? ''}`);
  const record = new fn_OnlineResponse();
  if (text(constants.C_S_TAG_ALERTERRORCODE) === constants.C_V_ALERTERRORCODEVALUE) return record;
  const subject = withFieldEnds(text(constants.C_S_TAG_ALERT_SUBJECT));
  const body = withFieldEnds(text(constants.C_V_TAG_ORDERRORSTRING)).replaceAll('@^', '=');
  record.MsgCode = text(constants.C_V_TAG_MSGCODE);
  record.MsgTime = timeOfDay(text(constants.C_V_TAG_MSGTIME));
  record.MsgCategory = constants.C_S_MSGCAT_ALERT;
  record.OrderSide = constants.C_S_MSGCAT_ALERT;
  if (subject.toUpperCase() === priceAlertSubject) {
    const [condition = '', mode = '', id = ''] = body.split('@');
    record.MsgData = condition;
    record.SubMsgCategory = constants.C_S_MSGCAT_SCRIPALERT;
    record.AlertMode = Number.parseInt(mode) || 0;
    record.AlertSubject = body;
    record.AlertTriggerCondition = id;
  } else {
    record.MsgData = `Subject: ${subject}\r\nMessage: ${body}`;
    record.MsgCategory += brokerMessage;
  }
  return record;
}

/** What the server writes for a "|" inside a text. */
const withFieldEnds = (text: string): string => text.replaceAll('/~^', '|');
