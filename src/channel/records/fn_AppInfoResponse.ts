/** Tells that a channel gave up its connection and how prices come from now on. */
export class fn_AppInfoResponse {
  /** 0 the channel polls, 1 the client refreshes. */
  AppMode = 0;
  AppChannelId = '';
  AppChannelStatus = '';
}
