/*
 * Accepts streaming connections on the HTTP server, logs them on to a session and sends them what
 * happens in the market, at the order desk and to sessions. A connection joins the shared set as
 * soon as its upgrade succeeds, but gets its kind and session at logon; until then, messages meant
 * for clients pass it by. Later requests fill the connection's lists, which `tellPrices` reads at
 * every price change. Tests steer the line through `faults`, `drop` and `holdBack`.
 */
import type { IncomingMessage, Server } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocketServer } from 'ws';
import * as reasons from '@/core/constants/logOff';
import { readTagValues } from '@/core/records';
import type { Client } from '../accounts/clients';
import type { Sessions } from '../accounts/Sessions';
import type { IndexQuote, Market, Quote } from '../market/Market';
import type { OrderDesk } from '../orders/OrderDesk';
import type { OrderEvent } from '../orders/orders';
import { Connection, type Kind } from './Connection';
import { requestIn } from './frames';
import { LineFaults } from './LineFaults';
import { depth, indexValue, lastPrice, marketStatus, touchLine } from './marketMessages';
import type { Fields } from '../records';
import { clock, message, orderTime } from './message';
import { orderMessages } from './orderMessages';
import { requested, subscriptionRequests } from './subscriptionRequests';

interface Broker {
  market: Market;
  sessions: Sessions;
  desk: OrderDesk;
}

/**
 * The code of the first request picks the server; any other code finds no kind, and the logon is
 * refused.
 */
const logons: Record<string, Kind> = { 255: 'interactive', 101: 'broadcast' };
/** The app pads what it sends to the broadcast server. */
const padding: Record<Kind, number> = { interactive: 0, broadcast: 4 };
/**
 * Counted in characters of the unpacked text, not in bytes of the frame.
 */
const longestRequest = 2048;
/**
 * Milliseconds that lie at least between two rounds of index values.
 */
const indexBeat = 1000;

/**
 * The interactive and the broadcast server, on the port of the other services. They are told apart by the first
 * message of a connection.
 */
export class StreamingServers {
  readonly faults = new LineFaults();
  readonly connections = new Set<Connection>();
  /** Apps send a sign of life on the interactive connection, every 30 s as they are configured. */
  longestSilence = 100_000;
  /** Every request received, without its header. */
  readonly requests: { kind: Kind; code: string; text: string }[] = [];
  /**
   * One entry for each hold in force, with the news that has gathered under it.
   */
  private heldBack: { events: OrderEvent[]; news: (() => void)[] }[] = [];
  private sockets = new WebSocketServer({ noServer: true });
  /**
   * Sockets left hanging on purpose, kept so that `close` can destroy them.
   */
  private unanswered: Duplex[] = [];
  private lastIndices = 0;

  constructor(
    server: Server,
    private broker: Broker,
  ) {
    server.on('upgrade', (request, socket, head) => this.connect(request, socket, head));
    broker.market.onChange((changed) => this.tellPrices(changed));
    broker.sessions.onEnd((session, reason) => {
      for (const connection of this.of(session.client)) connection.logOff(reason, this.now);
    });
    // The messages are written at once and so show the order as it is at this step, even if they
    // are held back; who receives them is settled when they are sent.
    broker.desk.onEvent((event, order, trade) => {
      const messages = orderMessages(event, order, trade);
      const tell = () => {
        for (const connection of this.of(order.client, 'interactive')) connection.send(...messages);
      };
      // If several holds name the event, the oldest one takes the news.
      const heldBack = this.heldBack.find(({ events }) => events.includes(event));
      if (heldBack) heldBack.news.push(tell);
      else tell();
    });
    broker.desk.onOpening(() => {
      for (const connection of this.connections) {
        if (connection.kind === 'interactive') connection.send(this.statusFor(connection));
      }
    });
  }

  /** Breaks connections without a word, as a lost network does. */
  drop(kind?: Kind): void {
    // The set is not changed here; each connection leaves it through its own `close` handler.
    for (const connection of this.connections) {
      if (!kind || connection.kind === kind) connection.socket.terminate();
    }
  }

  logOff(client: Client, reason: number, kind?: Kind): void {
    for (const connection of this.of(client, kind)) connection.logOff(reason, this.now);
  }

  /** Tells of such steps of orders only once the returned function is called, perhaps after later ones. */
  holdBack(...events: OrderEvent[]): () => void {
    const held = { events, news: [] as (() => void)[] };
    this.heldBack.push(held);
    return () => {
      // The hold is lifted before its news goes out, in the order in which it gathered. Steps that
      // follow are told at once, unless another hold names them.
      this.heldBack = this.heldBack.filter((other) => other !== held);
      for (const tell of held.news) tell();
    };
  }

  /** Sends a client a message of the interactive server. */
  tell(client: Client, code: number, fields: Fields): void {
    const text = message(code, orderTime(this.now), fields);
    for (const connection of this.of(client, 'interactive')) connection.send(text);
  }

  /** A message from the broker to a client, or to everybody. */
  announce(subject: string, text: string, client?: Client): void {
    for (const reader of client ? [client] : this.everybody()) {
      this.tell(reader, 907, [
        [325, subject],
        [19, text],
      ]);
    }
  }

  /** News for everybody, as `newsItem` writes it. */
  report(news: Fields): void {
    for (const reader of this.everybody()) this.tell(reader, 301, news);
  }

  /**
   * A client with both connections open counts once. Connections not yet logged on add nothing, as
   * the empty array is flattened away.
   */
  private everybody(): Set<Client> {
    return new Set([...this.connections].flatMap(({ session }) => session?.client ?? []));
  }

  /**
   * The HTTP server itself stays open, as it was handed in from outside.
   */
  close(): void {
    this.drop();
    for (const socket of this.unanswered) socket.destroy();
    this.sockets.close();
  }

  private get now(): Date {
    return this.broker.market.now();
  }

  /**
   * Without a kind, connections to both servers are found. Clients are compared as objects, so an
   * equal copy would find none. The result is a new array, which stays as it is while connections
   * come and go.
   */
  private of(client: Client, kind?: Kind): Connection[] {
    return [...this.connections].filter(
      (connection) => connection.session?.client === client && (!kind || connection.kind === kind),
    );
  }

  private connect(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    // Refusing goes before hanging, so a refused attempt does not use up one of those that are to
    // hang.
    if (this.faults.refusing) return void socket.destroy();
    if (this.faults.hanging > 0) {
      this.faults.hanging--;
      return void this.unanswered.push(socket);
    }
    if (request.url !== '/') return void socket.end('HTTP/1.1 404 Not Found\r\n\r\n');
    this.sockets.handleUpgrade(request, socket, head, (client) => {
      const connection = new Connection(client, this.faults);
      this.connections.add(connection);
      client.on('close', () => this.connections.delete(connection));
      // Without a listener, Node would throw the error and could end the whole process.
      client.on('error', () => undefined);
      client.on('message', (frame: Buffer) => this.receive(connection, frame));
    });
  }

  /**
   * Runs for each frame: unpack, check the length, note the request, then log on or answer.
   * Whatever throws on the way ends this one connection with a logoff.
   */
  private receive(connection: Connection, frame: Buffer): void {
    try {
      // The first message tells which server is meant, and with it how it is padded.
      const kind =
        connection.kind ?? (frame.subarray(-4).every((byte) => byte === 0) ? 'broadcast' : 'interactive');
      const text = requestIn(frame, padding[kind]);
      const fields = readTagValues(text);
      // Field 65 must give the length of the whole text, header included. As the text is read as
      // latin1, characters and bytes count the same.
      if (Number(fields['65']) !== text.length) throw new Error('The length in the header is wrong');
      const code = fields['64'] ?? '';
      // Each readable interactive request starts the wait anew, before it is known whether it will
      // be accepted. Broadcast connections may stay silent.
      if (kind === 'interactive') connection.heard(this.longestSilence);
      // Keeps what follows field 66: "...|66=10:15:00|230=1" leaves "230=1". Requests that are
      // then refused are noted too.
      this.requests.push({ kind, code, text: text.slice(text.indexOf('|', text.indexOf('|66=') + 1) + 1) });
      if (text.length > longestRequest) {
        connection.logOff(reasons.C_V_LOGOUT_ERRORCODE_MESSAGESIZE, this.now);
      } else if (connection.session) this.answer(connection, code, text);
      else this.logOn(connection, logons[code], fields['4'] ?? '', fields['67'] ?? '');
    } catch (error) {
      console.error('Practice broker: a streaming request could not be read.', error);
      connection.logOff(reasons.C_V_LOGOUT_ERRORCODE_EMPTY_SESSION, this.now);
    }
  }

  private logOn(connection: Connection, kind: Kind | undefined, token: string, userId: string): void {
    const session = this.broker.sessions.find(token);
    // A token that finds no session fails here as well, since `undefined` differs from any user
    // id.
    if (!kind || session?.client.userId !== userId) {
      return connection.logOff(reasons.C_V_LOGOUT_ERRORCODE_USER_NOT_LOGGEDIN, this.now);
    }
    // A session has one connection to each server; the newest one counts.
    for (const older of this.of(session.client, kind)) {
      older.logOff(reasons.C_V_LOGOUT_ERRORCODE_MULTIPLE_SOCKET, this.now);
    }
    // Must follow the loop above: with its kind and session already set, this connection would be
    // found there and logged off itself.
    Object.assign(connection, { kind, session });
    const confirmation = message(102, clock(this.now), [[70, 1]]);
    // The market status is appended to the confirmation as further fields of one message, not sent
    // as a second message.
    connection.send(kind === 'interactive' ? `${confirmation}|${this.statusFor(connection)}` : confirmation);
  }

  private statusFor({ session }: Connection): string {
    return marketStatus(session!.client.segments, this.broker.desk.open, this.now);
  }

  /**
   * Field 230 says what to do: for code 106, "1" suspends and anything else resumes; for
   * subscriptions, "2" removes and anything else adds.
   */
  private answer(connection: Connection, code: string, text: string): void {
    const operation = /\|230=(\d)/.exec(text)?.[1];
    if (code === '106') this.suspend(connection, operation === '1');
    const subscription = subscriptionRequests[code];
    // Codes without a subscription end here without a reply.
    if (!subscription) return;
    const list = connection[subscription.list] as Set<unknown>;
    const quotes = requested(text, subscription, this.broker.market, connection.session!.client);
    if (operation === '2') return quotes.forEach((quote) => list.delete(quote));
    for (const quote of quotes) list.add(quote);
    // A new subscriber gets the present values at once instead of waiting for the next change.
    // Asking again sends them again, though the set keeps each quote once.
    connection.send(...quotes.map((quote) => subscription.reply(quote as never, this.now)));
  }

  /** An app in the background gets no prices; when it comes back it gets them all. */
  private suspend(connection: Connection, suspended: boolean): void {
    connection.suspended = suspended;
    if (suspended) return;
    // Goes through the lists by kind of subscription, so a quote in several lists is sent once for
    // each.
    for (const { list, reply } of Object.values(subscriptionRequests)) {
      connection.send(...[...connection[list]].map((quote) => reply(quote as never, this.now)));
    }
  }

  private tellPrices(changed: Quote[]): void {
    const now = this.now;
    // Index values travel along with price changes and have no timer of their own: after a round
    // at 5000 ms, a change at 5900 brings none and one at 6000 does. Starting from 0, the first
    // change brings them.
    const withIndices = now.getTime() - this.lastIndices >= indexBeat;
    if (withIndices) this.lastIndices = now.getTime();
    for (const connection of this.connections) {
      if (connection.suspended) continue;
      const prices = changed.flatMap((quote) => {
        const withDepth = connection.depths.has(quote);
        // The broadcast server sends the depth in place of the price line.
        const withLine = connection.touchLines.has(quote) && !(withDepth && connection.kind === 'broadcast');
        return [
          ...(withLine ? [touchLine(quote, now)] : []),
          ...(connection.lastPrices.has(quote) ? [lastPrice(quote, now)] : []),
          ...(withDepth ? [depth(quote, now)] : []),
        ];
      });
      // With nothing subscribed among the changes this passes no messages, and `send` then does
      // nothing.
      connection.send(...prices, ...(withIndices ? indexMessages(connection, now) : []));
    }
  }
}

/**
 * Price lists may hold shares and indices together. An index is told by its lack of an
 * `instrument`; the other quotes are left to `tellPrices`, which sends them when they change.
 */
function indexMessages({ indices, touchLines, lastPrices }: Connection, now: Date): string[] {
  const isIndex = (quote: Quote | IndexQuote) => !('instrument' in quote);
  return [
    ...[...indices].map((index) => indexValue(index, now)),
    ...[...touchLines].filter(isIndex).map((index) => touchLine(index, now)),
    ...[...lastPrices].filter(isIndex).map((index) => lastPrice(index, now)),
  ];
}
