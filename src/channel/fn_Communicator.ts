import {
  C_S_CHANNEL_BROADCAST,
  C_S_CHANNEL_INTERACTIVE,
  C_S_CHANNEL_WCF,
  C_S_ON,
  C_S_REFRESH_MODE,
  C_S_STREAMING_MODE,
} from '@/core/constants';
import { configuredMilliseconds } from '@/core/configuredTimes';
import { Global } from '@/core/Global';
import { logChannelFailure, logFailures } from '@/core/logFailures';
import { ViewGlobal } from '@/core/ViewGlobal';
import { SendCommunicatorResponse } from './channelNotice';
import type { fn_Comm } from './fn_Comm';
import { fn_SocketCom, hasBroadcastServer } from './fn_SocketCom';
import { fn_WCFComm } from './fn_WCFComm';
import { fn_AppInfoResponse } from './records/fn_AppInfoResponse';
import { RequestStore } from './RequestStore';
import type { Command, HandlerName } from './requestTopics';
import { ResponseStore } from './ResponseStore';
import { marketStatusDelivery } from './socket/MarketStatusDelivery';
import { WorkerHelper } from './WorkerHelper';

export interface ChannelRequestMessage {
  HandlerName: HandlerName | Command;
  Request?: unknown;
}

/** What reaches the client by itself now. */
export interface LiveData {
  prices: boolean;
  orders: boolean;
}

declare module '@/core/TopicBus' {
  interface Topics {
    LiveData: LiveData;
    /** The socket channel of this name has given up its attempts to reconnect. */
    StartAutoRefresh: string;
    /** The session ends, and its channels with it. */
    StopAutoRefresh: undefined;
    /** A session has begun and needs its channels. */
    SocketReconnect: undefined;
    /** Order updates come by themselves from now on. What happened before may have been missed. */
    OrderUpdatesOn: undefined;
  }
}

type Handler = (request: unknown, channel: fn_Comm) => void;

/** Markets open and close a few times a day: prices are polled so much more often than that is asked. */
const pollsPerMarketStatus = 20;

/** So often the books are read that are on show, while no order updates come. */
const accountBeat = 10_000;
/** And once in so many times while they seem to come: a connection may have died without a word. */
const beatsAnyway = 6;

const [polling, plainRefresh] = [0, 1];

/** Orders go through the web service in every mode, and so does what changes positions. */
const postedHandlers: readonly string[] = [
  'HandleOrderEntryRequest',
  'HandleMultiLegOrderEntryRequest',
  'HandlePositionConversionRequest',
] satisfies HandlerName[];

/**
 * Opens the channels of a session, passes each request to the channel that serves it, and falls back to polling
 * when a socket can't be had. One lives for the whole run; each login opens new channels.
 */
export class fn_Communicator {
  QCInteractiveComm: fn_SocketCom | undefined;
  /** Only where market data comes from a server of its own. */
  QCBcastComm: fn_SocketCom | undefined;
  WCFComm: fn_WCFComm | undefined;
  AutoRefreshTimer: ReturnType<typeof setInterval> | undefined;
  private ArrToken: string[] = [];
  private marketStatusTimer: ReturnType<typeof setInterval> | undefined;
  private accountTimer: ReturnType<typeof setInterval> | undefined;

  constructor() {
    const { pubsub } = Global;
    pubsub.subscribe('SocketReconnect', () => this.LoadCommunicator());
    pubsub.subscribe('CheckSessionComplete', () => this.ConnectAfterSessionCheck());
    pubsub.subscribe('NW:SWITCH', (_topic, online) => {
      if (!Global.User.QCToken) return;
      this.QCBcastComm?.onNWSwitch(online);
      this.QCInteractiveComm?.onNWSwitch(online);
    });
    for (const topic of ['NewDay', 'MarketOpened'] as const) {
      pubsub.subscribe(topic, () => this.askForPrices());
    }
    pubsub.subscribe('APPSUSPEND', () => this.eachSocket((socket) => socket.sleeps(true)));
    pubsub.subscribe('APPRESUME', () => this.eachSocket((socket) => socket.sleeps(false)));
    pubsub.subscribe('APPRESUME_SOCKETCHECK', () => {
      if (!Global.User.QCToken) return;
      this.QCInteractiveComm?.onResumeSocketCheck();
      this.QCBcastComm?.onResumeSocketCheck();
    });
  }

  LoadCommunicator(): void {
    this.closeChannels();
    this.ArrToken = [
      Global.pubsub.subscribe('StartAutoRefresh', (topic, id) => this.HandleAutoRefreshMode(topic, id)),
      Global.pubsub.subscribe('StopAutoRefresh', () => this.StopAutoRefreshTimer()),
    ];
    if (!Global.User.StreamingAllowed) {
      Global.User.LoginMode = C_S_REFRESH_MODE;
      SendCommunicatorResponse(Global.dMsgMaster.ZQML97);
    }
    this.InitializeWCFComm();
    this.marketStatusTimer = setInterval(
      () => this.askForMarketStatus(),
      pollsPerMarketStatus * configuredMilliseconds('AUTOREFRESH_TIMER_VALUE'),
    );
    let beats = 0;
    this.accountTimer = setInterval(() => {
      const isToldOf = this.QCInteractiveComm?.isLive === true && ++beats % beatsAnyway !== 0;
      if (!isToldOf && ViewGlobal.isNetworkAvailable) Global.pubsub.publish('AccountChanged', 'clock');
    }, accountBeat);
    if (Global.User.LoginMode !== C_S_STREAMING_MODE) return this.goWithoutSockets();
    if (hasBroadcastServer()) this.InitializeBroadcastComm();
    this.InitializeInteractiveComm();
  }

  /** What sockets tell by themselves has to be asked for. */
  private goWithoutSockets(): void {
    this.WCFComm?.ManualMarketStatusRequest();
    if (mayPoll()) this.startPolling();
    // Prices come once, when a screen asks for them.
    else this.connectionChanged();
  }

  /** Sockets tell it by themselves. An order is for now or for tomorrow by what is known of the market. */
  private askForMarketStatus(): void {
    if (Global.User.LoginMode === C_S_REFRESH_MODE) this.WCFComm?.ManualMarketStatusRequest();
  }

  InitializeWCFComm(): void {
    this.WCFComm = new fn_WCFComm(() => this.arePricesPushed);
    this.WCFComm.Initilize(C_S_CHANNEL_WCF);
  }

  InitializeBroadcastComm(): void {
    const { QC_BROADCAST_IP_ADDRESS: host, QC_BROADCAST_PORT: port } = Global.User;
    this.QCBcastComm = new fn_SocketCom({
      onChange: () => this.connectionChanged(),
      // What breaks one connection breaks both, and order updates are too rare to be missed.
      onSilence: () => this.QCInteractiveComm?.isLive && this.QCInteractiveComm.renew(),
    });
    this.QCBcastComm.Initilize(host, port, C_S_CHANNEL_BROADCAST, true);
  }

  InitializeInteractiveComm(): void {
    const { QC_INTERACTIVE_IP_ADDRESS: host, QC_INTERACTIVE_PORT: port } = Global.User;
    this.QCInteractiveComm = new fn_SocketCom({
      onChange: () => this.connectionChanged(),
      // What was lost may have told of an order, or that a market has opened.
      onDamage: () => {
        Global.pubsub.publish('AccountChanged', 'news');
        this.WCFComm?.ManualMarketStatusRequest();
      },
    });
    this.QCInteractiveComm.Initilize(host, port, C_S_CHANNEL_INTERACTIVE, false);
  }

  /** A request whose channel is not open is dropped; its subscriptions are not counted either. */
  MessageCom({ HandlerName: name, Request }: ChannelRequestMessage): void {
    if (name === 'HandleSocketDisconnect') return this.closeSockets();
    if (name === 'ManualRefresh') return this.refreshAll();
    const posted = Global.User.LoginMode === C_S_REFRESH_MODE || postedHandlers.includes(name);
    const channel = posted ? this.WCFComm : this.marketDataChannel;
    if (channel) this.InvokeHandler(channel, Request, name);
  }

  InvokeHandler(channel: fn_Comm, request: unknown, name: HandlerName): void {
    const handler = (channel as Partial<Record<HandlerName, Handler>>)[name];
    if (handler) handler.call(channel, request, channel);
    else logChannelFailure(`No such handler: Handler->${name}`, 'InvokeHandler', 'Communicator');
  }

  ConnectAfterSessionCheck(): void {
    this.QCInteractiveComm?.SocketReconnectAfterSessionCheck();
  }

  /** A socket channel has given up its attempts to reconnect. */
  HandleAutoRefreshMode(_topic: string, channelId: string): void {
    const separate = hasBroadcastServer();
    SendCommunicatorResponse(`${separate ? `${channelId} ` : ''}${Global.dMsgMaster.ZQML102 ?? ''}`);
    // Prices that have a server of their own go on.
    if (separate && channelId !== C_S_CHANNEL_BROADCAST) return;
    if (mayPoll()) return this.StartAutoRefreshTimer(channelId);
    Global.User.LoginMode = C_S_REFRESH_MODE;
    reportMode(plainRefresh, channelId);
    // Nobody asks again by himself, but the prices on show are those of now.
    if (this.WCFComm) RequestStore.SubscribeRequests(this.WCFComm);
  }

  StartAutoRefreshTimer(channelId: string): void {
    SendCommunicatorResponse(Global.dMsgMaster.ZQML103);
    Global.User.LoginMode = C_S_REFRESH_MODE;
    reportMode(polling, channelId);
    this.startPolling();
    this.connectionChanged();
  }

  AutoRefreshCallbackEvent(): void {
    if (this.WCFComm) RequestStore.SubscribeRequests(this.WCFComm);
    this.connectionChanged();
  }

  /** What has not traded since is told to nobody by itself, and would show the change of yesterday. */
  private askForPrices(): void {
    const channel = this.arePricesPushed ? this.marketDataChannel : this.WCFComm;
    if (channel) RequestStore.SubscribeRequests(channel);
  }

  private connectionChanged(): void {
    const { arePricesPushed } = this;
    if (arePricesPushed) {
      // The channel may have given up before and left the prices to the polling.
      Global.User.LoginMode = C_S_STREAMING_MODE;
      this.stopPolling();
    }
    const live: LiveData = {
      prices: arePricesPushed || (this.AutoRefreshTimer !== undefined && this.WCFComm?.isAnswered === true),
      // Who has no streaming misses nothing.
      orders: !Global.User.StreamingAllowed || this.QCInteractiveComm?.isLive === true,
    };
    Global.pubsub.publish('LiveData', live);
  }

  private startPolling(): void {
    this.AutoRefreshTimer ??= setInterval(
      () => this.AutoRefreshCallbackEvent(),
      // How often the broker lets its web service be asked for prices.
      configuredMilliseconds('AUTOREFRESH_TIMER_VALUE'),
    );
  }

  private stopPolling(): void {
    clearInterval(this.AutoRefreshTimer);
    this.AutoRefreshTimer = undefined;
  }

  /** The end of the session. */
  StopAutoRefreshTimer(): void {
    this.closeChannels();
    RequestStore.ClearStore();
    ResponseStore.ClearStore();
  }

  private get marketDataChannel(): fn_SocketCom | undefined {
    return hasBroadcastServer() ? this.QCBcastComm : this.QCInteractiveComm;
  }

  private get arePricesPushed(): boolean {
    return this.marketDataChannel?.isLive === true;
  }

  private eachSocket(call: (socket: fn_SocketCom) => void): void {
    for (const socket of [this.QCInteractiveComm, this.QCBcastComm]) if (socket) call(socket);
  }

  private refreshAll(): void {
    if (!this.WCFComm) return;
    RequestStore.SubscribeRequests(this.WCFComm);
    this.WCFComm.ManualMarketStatusRequest();
  }

  private closeChannels(): void {
    this.stopPolling();
    clearInterval(this.marketStatusTimer);
    clearInterval(this.accountTimer);
    for (const token of this.ArrToken) Global.pubsub.unsubscribe(token);
    this.ArrToken = [];
    this.closeSockets();
    this.WCFComm = undefined;
  }

  private closeSockets(): void {
    this.QCBcastComm?.Deinitilize();
    this.QCInteractiveComm?.Deinitilize();
    this.QCBcastComm = this.QCInteractiveComm = undefined;
    marketStatusDelivery.clear();
  }
}

const mayPoll = (): boolean => Global.dConfigMaster.AUTOREFRESH_ONOFF_STATUS === C_S_ON;

function reportMode(mode: number, channelId: string): void {
  const report = new fn_AppInfoResponse();
  report.AppMode = mode;
  report.AppChannelId = channelId;
  WorkerHelper.SendMessageToUI('AIRES', report);
}

logFailures(fn_Communicator, 'Communicator', {}, logChannelFailure);
