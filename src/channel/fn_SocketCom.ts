import { C_S_CHANNEL_INTERACTIVE, C_S_ON, C_S_REFRESH_MODE } from '@/core/constants';
import { Global } from '@/core/Global';
import { logChannelFailure, logFailures, messageOf } from '@/core/logFailures';
import { SendCommunicatorResponse } from './channelNotice';
import { fn_PKDParser } from './codecs/fn_PKDParser';
import { fn_QCSocketParser } from './codecs/fn_QCSocketParser';
import { fn_Comm } from './fn_Comm';
import { RequestStore } from './RequestStore';
import { AddHTTPHeader } from './socket/AddHTTPHeader';
import { dispatch, type Receiver } from './socket/dispatch';
import { FrameReader } from './socket/FrameReader';
import { Health } from './socket/Health';
import { KeepAlive } from './socket/KeepAlive';
import { Reconnection } from './socket/Reconnection';
import { describeEvent, SocketConsoleLogs } from './socket/trace';
import { hasSubscriptions } from './subscriptions';

/** Hears what becomes of a channel. */
interface ChannelOwner {
  /** The connection is there, or lost. */
  onChange?(): void;
  /** It only seemed to be there. */
  onSilence?(): void;
  /** Something that came could not be read. */
  onDamage?(): void;
}

/**
 * A WebSocket channel, the interactive one or the broadcast one. It logs on as soon as it is connected, and
 * gets a dropped connection back by itself.
 */
export class fn_SocketCom extends fn_Comm implements Receiver {
  QCParser: fn_QCSocketParser | fn_PKDParser = new fn_QCSocketParser();
  /** The connection in use or being made; what happens to earlier ones changes nothing any more. */
  WsClient: WebSocket | undefined;
  /** The server has logged the client off, or the session ends: a closed connection stays closed by itself. */
  LogOffReceived = false;
  isFirstMktStatusResponse = true;
  /** The server has said something on this connection: one that only accepts brings nobody a price. */
  isLive = false;

  private address = '';
  private waitsForSessionCheck = false;
  private frames = new FrameReader((error) => {
    logChannelFailure(error, 'OnSocketDataReceive', 'SocketCom');
    this.owner.onDamage?.();
  });
  private keepAlive = new KeepAlive();
  private reconnection = new Reconnection(
    () => this.reconnect(),
    () => this.HandleAutoRefresh(),
  );

  private isAsleep = false;
  private health = new Health({
    isExpected: () => this.carriesMarketData && !this.isAsleep && hasSubscriptions() && mayBeOpen(),
    ask: () => RequestStore.AskAgain(this),
    isLost: () => {
      const hasSpoken = this.isLive;
      this.renew();
      if (hasSpoken) this.owner.onSilence?.();
    },
  });

  constructor(private owner: ChannelOwner = {}) {
    super();
  }

  Initilize(host: string, port: number | string, channelId: string, isBroadcast: boolean): void {
    this.SocketChannelId = channelId;
    this.QCParser = isBroadcast ? new fn_PKDParser() : new fn_QCSocketParser();
    this.address = `${Global.SecurePort.Protocol}://${host}:${port}`;
    this.SocketConnect();
    // A server that does not answer would else be waited for as long as the browser does, for minutes.
    this.reconnection.HandleSocketReconnection();
  }

  SocketConnect(): void {
    this.dropClient();
    SocketConsoleLogs(` Connectting on  WSURI: ${this.address}`);
    if (typeof WebSocket === 'undefined') return this.reportMissingPlatform();
    try {
      this.listenTo(new WebSocket(this.address));
    } catch (error) {
      const failure = `${this.address} : ${messageOf(error)}`;
      SocketConsoleLogs(` Unable to connect to  WSURI: ${failure}`);
      log(`Unable to connect to ${failure}`, 'SocketConnectplugin');
      this.reconnection.HandleSocketReconnection();
    }
  }

  HandleLoginRequest(): void {
    this.SendMessage(this.QCParser.CreateLoginRequest());
  }

  /**
   * A message is lost while there is no connection. Subscriptions are not: they are counted, and sent when the
   * market-data channel connects.
   */
  SendMessage(message: string | undefined): void {
    const client = this.WsClient;
    if (!client) return;
    SocketConsoleLogs(`${client.url} Ready State: ${client.readyState}`);
    if (!message || client.readyState !== WebSocket.OPEN) return;
    const compressed = Global.dConfigMaster.CONST_VAL_COMPRESSION_REQUEST === C_S_ON;
    const frame = AddHTTPHeader(message, { compressed, padding: this.isInteractive ? 0 : 4 });
    if (frame) client.send(frame);
  }

  ProcessPacketString(text: string): void {
    dispatch(text, this);
  }

  /** Makes a connection anew that may be dead without a word. */
  renew(): void {
    log('The connection was silent and is made anew', 'Health');
    const hasSpoken = this.isLive;
    this.dropClient();
    this.owner.onChange?.();
    if (hasSpoken) this.reconnection.startNow();
    // A server that accepts and never speaks is one more try that has failed.
    else this.reconnection.HandleSocketReconnection();
  }

  /** What sleeps is told nothing, and rightly. */
  sleeps(isAsleep: boolean): void {
    this.isAsleep = isAsleep;
  }

  loggedOff(): void {
    this.IsSocketConnected = false;
    this.LogOffReceived = true;
    this.WsClient?.close();
  }

  /** Closes the channel for good. A dead connection may end much later, and the next session must not hear of it. */
  Deinitilize(): void {
    this.LogOffReceived = true;
    this.stopReconnecting();
    const client = this.WsClient;
    if (!client) return;
    SocketConsoleLogs(`Deinitilize ${client.url} readystate ${client.readyState}`);
    client.close(1000, 'Work complete');
    this.dropClient();
    this.OnChannelDisconnected();
  }

  onNWSwitch(online: boolean): void {
    for (const state of [
      `internet status: ${online}`,
      `_selfSocCom.IsSocketConnected: ${this.IsSocketConnected}`,
    ]) {
      log('onNWSwitch event get called', `function: _selfSocCom.onNWSwitch(), ${state}`);
    }
    if (online) {
      if (this.IsSocketConnected) this.health.askNow();
      else this.reconnection.startNow();
      return;
    }
    this.stopReconnecting();
    this.dropClient();
    this.owner.onChange?.();
  }

  onResumeSocketCheck(): void {
    const { SocketChannelId: id, IsSocketConnected } = this;
    if (IsSocketConnected) {
      SocketConsoleLogs(`onResume ${id}  not disconnected, not sending reconnect`);
      return this.health.askNow();
    }
    SocketConsoleLogs(`onResume ${id} Socket disconnected, sending reconnect`);
    this.reconnection.startNow();
  }

  /** The session that the interactive channel asked about still stands. */
  SocketReconnectAfterSessionCheck(): void {
    if (this.waitsForSessionCheck && !this.IsSocketConnected) this.SocketConnect();
    this.waitsForSessionCheck = false;
  }

  private get isInteractive(): boolean {
    return this.SocketChannelId === C_S_CHANNEL_INTERACTIVE;
  }

  private get carriesMarketData(): boolean {
    return this.isInteractive !== hasBroadcastServer();
  }

  private listenTo(client: WebSocket): void {
    this.WsClient = client;
    client.binaryType = 'arraybuffer';
    const whileHeld =
      <Occurred>(react: (event: Occurred) => void) =>
      (event: Occurred): void => {
        if (client === this.WsClient) react(event);
      };
    client.onopen = whileHeld(() => this.OnSocketConnectCompleted());
    client.onmessage = whileHeld((event) => this.OnSocketDataReceive(event));
    client.onerror = whileHeld((event) => this.OnSocketConnectionFailure(client, event));
    client.onclose = whileHeld((event) => this.OnSocketDisconnected(client, event));
  }

  private OnSocketConnectCompleted(): void {
    SocketConsoleLogs(
      this.isInteractive
        ? ' OnSocketConnectCompleted : Interactive Socket connected'
        : 'OnSocketConnectCompleted: BROADCAST Socket connected',
    );
    this.reconnection.pause();
    this.frames.reset();
    this.IsSocketConnected = true;
    this.LogOffReceived = false;
    this.HandleLoginRequest();
    this.OnChannelConnected();
  }

  private OnChannelConnected(): void {
    if (this.carriesMarketData) RequestStore.SubscribeRequests(this);
    this.health.start();
    if (!this.isInteractive) return;
    const message = this.QCParser.CreateKeepAliveRequest();
    this.keepAlive.start(() => this.SendMessage(message));
  }

  private OnSocketDataReceive({ data }: MessageEvent<unknown>): void {
    if (!(data instanceof ArrayBuffer)) return;
    this.health.heard();
    if (!this.isLive) this.OnFirstWord();
    for (const text of this.frames.DefragPacket(new Uint8Array(data))) this.ProcessPacketString(text);
  }

  private OnFirstWord(): void {
    this.isLive = true;
    this.reconnection.DisposeTimer();
    // What was subscribed in the meantime went to the polling.
    if (this.carriesMarketData && Global.User.LoginMode === C_S_REFRESH_MODE) {
      RequestStore.SubscribeRequests(this);
    }
    this.owner.onChange?.();
  }

  private OnSocketDisconnected(client: WebSocket, event: CloseEvent): void {
    SocketConsoleLogs(`Socket Disconnect${describeEvent(client, event)}`);
    SocketConsoleLogs(` OnSocketDisconnected : ${this.caption}`);
    this.lostConnection();
    this.OnChannelDisconnected();
  }

  private OnChannelDisconnected(): void {
    const key = this.isInteractive ? 'ZQML100' : 'ZQML101';
    SendCommunicatorResponse(hasBroadcastServer() ? Global.dMsgMaster[key] : 'Socket disconnected');
  }

  private OnSocketConnectionFailure(client: WebSocket, event: Event): void {
    SocketConsoleLogs(`Socket Failure${describeEvent(client, event)}`);
    SocketConsoleLogs(` OnSocketConnectionFailure : ${this.caption}`);
    this.lostConnection();
    const key = this.isInteractive ? 'ZQML100' : 'ZQML101';
    SendCommunicatorResponse(Global.dMsgMaster[hasBroadcastServer() ? key : 'ZQML99']);
  }

  private get caption(): string {
    return this.isInteractive ? 'Interactive Socket' : 'BROADCAST Socket';
  }

  private lostConnection(): void {
    this.dropClient();
    this.owner.onChange?.();
    if (!this.LogOffReceived) this.reconnection.HandleSocketReconnection();
  }

  private dropClient(): void {
    const client = this.WsClient;
    this.WsClient = undefined;
    this.IsSocketConnected = this.isLive = false;
    this.keepAlive.stop();
    this.health.stop();
    client?.close();
  }

  /** The interactive server accepts a living session only, so that is asked for first. */
  private reconnect(): void {
    if (!this.isInteractive) return this.SocketConnect();
    this.waitsForSessionCheck = true;
    Global.pubsub.publish('CheckSessionValidity', 'ReconnectWIP');
  }

  /** The session check may still be answered, which must not connect any more. */
  private stopReconnecting(): void {
    this.reconnection.DisposeTimer();
    this.waitsForSessionCheck = false;
  }

  private HandleAutoRefresh(): void {
    this.dropClient();
    Global.pubsub.publish('StartAutoRefresh', this.SocketChannelId);
  }

  private reportMissingPlatform(): void {
    const text = 'Error data streaming not allow';
    Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Error in data streaming!');
    SocketConsoleLogs(text);
    log(text, 'SocketConnectplugin');
  }
}

/** Market data then has a channel of its own. */
export const hasBroadcastServer = (): boolean => Global.User.MULTIQC === C_S_ON;

/** Not known, it may be open. */
const mayBeOpen = (): boolean => {
  const statuses = Global.MarketStatus?.MktStatusList ?? [];
  return statuses.length === 0 || statuses.some(({ Color }) => !Color.endsWith('CLOSE'));
};

const log = (message: string, functionName: string): void =>
  Global.LogManager.WriteLog(message, functionName, 'SocketCom', '');

logFailures(fn_SocketCom, 'SocketCom', {}, logChannelFailure);
