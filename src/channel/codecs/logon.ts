/*
 * Writes the logon bodies for the interactive and broadcast connections, and makes the record that
 * tells the client how a logon went. The bodies and the web service's record are built from
 * Global.User as it stands at the call, so the login must have filled it first. Finished records
 * pass through one last step that stamps them as logon acknowledgements.
 */
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { readTagValues } from '@/core/records';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import { fn_OnlineResponse } from '../records/fn_OnlineResponse';
import { fields } from './messageForm';

export function interactiveLogon(): string {
  const { UserId, QCToken, GroupId, ClientIPAddress } = Global.User;
  return fields([
    [constants.C_S_TAG_USERID, UserId],
    [constants.C_S_TAG_PWD, ''],
    [constants.C_S_TAG_SESSIONID, QCToken],
    [constants.C_S_TAG_GROUPID, GroupId],
    [constants.C_S_TAG_CONNECTION_TYPE, constants.C_S_CONNECTIONTYPE],
    [constants.C_S_TAG_IPADDRESS, ClientIPAddress],
  ]);
}

/**
 * Differs from the interactive body in two ways: the group goes through Trim, so 'A B' is sent as
 * 'AB', and one more field stands before the connection type.
 */
export function broadcastLogon(): string {
  const { UserId, QCToken, GroupId, ClientIPAddress } = Global.User;
  return fields([
    [constants.C_S_TAG_USERID, UserId],
    [constants.C_S_TAG_PWD, ''],
    [constants.C_S_TAG_SESSIONID, QCToken],
    [constants.C_S_TAG_GROUPID, WWTradingMethods.Trim(GroupId)],
    [constants.C_V_TAG_UVNOLOGONTAG, constants.C_S_ZENTRALOGONTAG],
    [constants.C_S_TAG_CONNECTION_TYPE, constants.C_S_CONNECTIONTYPE],
    [constants.C_S_TAG_IPADDRESS, ClientIPAddress],
  ]);
}

/**
 * The early return goes round markAsLogon, so that record keeps the category and side it was
 * constructed with.
 */
export function readSocketLogon(message: string, channelId: string): fn_OnlineResponse {
  const reply = readTagValues(message);
  const record = new fn_OnlineResponse();
  if (reply[constants.C_S_TAG_AUTHCODE] === '') return record;
  const channel = Global.User.MULTIQC === constants.C_S_ON ? ` ${channelId}` : '';
  // A market-status message with a code of its own may follow in the same text.
  record.MsgCode = WWTradingMethods.FindValue(message, constants.C_S_TAG_MSGCODE);
  // The text begins with a space either way: with MULTIQC on and channel 2 it is ' 2 ' and the
  // wording, otherwise one space and the wording. A missing wording counts as empty.
  record.MsgData = `${channel} ${Global.dMsgMaster.ZQML98 ?? ''}`;
  record.MsgTime = WWTradingMethods.GetCurrentTime();
  return markAsLogon(record);
}

/** The web service's reply says only that it came; what it tells the client is known from the login. */
export function serviceLogonRecord(): fn_OnlineResponse {
  const { LastLoginTime, LastLoginIP, LastLoginMAC, AuthMsg } = Global.User;
  const record = new fn_OnlineResponse();
  // The comma belongs to the optional part, so without a MAC the sentence runs straight from the
  // IP to '>>'.
  const device = LastLoginMAC ? `, ${LastLoginMAC}` : '';
  record.MsgCode = constants.C_S_MSGCODE_SOCKETLOGONRESPONSE;
  record.MsgData = `You last logged in at ${LastLoginTime} from IP: ${LastLoginIP}${device} >> ${AuthMsg}`;
  return markAsLogon(record);
}

/**
 * Changes the record it is given and returns that same object, not a copy.
 */
function markAsLogon(record: fn_OnlineResponse): fn_OnlineResponse {
  record.MsgCategory = constants.C_S_MSGCAT_ACK;
  record.OrderSide = constants.C_S_MSGCAT_LOGIN;
  return record;
}
