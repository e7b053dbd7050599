import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import { C_S_MSGCAT_SCRIPALERT, C_V_MSGCODES_ADMINMESSAGE } from '@/core/constants';
import { Global } from '@/core/Global';
import { Device } from '@/platform/Device';

/** Messages of the broker, and price alerts that went off. Other messages have screens of their own. */
export function onOnlineMessage(_topic: string, message: fn_OnlineResponse): void {
  if (String(message.MsgCode) !== C_V_MSGCODES_ADMINMESSAGE) return;
  // A client waits for these wherever he is.
  if (message.SubMsgCategory === C_S_MSGCAT_SCRIPALERT) Global.ToastMessage.showToastMessage(message.MsgData);
  else toast(message.MsgData);
}

export function onNews(_topic: string, news: { Headline: string }): void {
  toast(news.Headline);
}

function toast(text: string): void {
  if (Device.isPhone) Global.ToastMessage.showToastMessage(text);
}
