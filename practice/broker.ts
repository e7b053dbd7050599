import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Settings } from '@/core/settings';
import { practiceClients } from './accounts/clients';
import { Guests } from './accounts/Guests';
import { Sessions } from './accounts/Sessions';
import { SignOn } from './accounts/SignOn';
import { TextMessages } from './accounts/TextMessages';
import { configuration } from './masters/configuration';
import { Faults } from './faults';
import { fillHistory } from './history';
import { makeHostile } from './hostile';
import { BrokerKeys } from './keys';
import { Market, type MarketOptions } from './market/Market';
import { MultiLegOrders } from './orders/MultiLegOrders';
import { OrderDesk } from './orders/OrderDesk';
import { ProtectedOrders } from './orders/ProtectedOrders';
import { StandingOrders } from './orders/StandingOrders';
import { partnerPage } from './partnerPages';
import { sendJSON, sendPage } from './replies';
import { answerService } from './services/answer';
import { loadHandlers } from './services/load';
import { serveFile } from './staticFiles';
import { multiLegMessages } from './streaming/multiLegMessages';
import { StreamingServers } from './streaming/StreamingServers';

export interface BrokerOptions extends Partial<MarketOptions> {
  /** 0 takes any free port. */
  port?: number;
  /** Replaces single keys of the configuration that the app downloads. */
  configuration?: Record<string, string>;
  /** Replaces single settings that the app reads beside its page. */
  settings?: Partial<Settings>;
  /** The clients have traded before they log in. */
  history?: boolean;
  /** Its names, messages and captions are markup and delimiters, for tests of how the app takes them. */
  hostile?: boolean;
}

/** A broker to practise against: in memory, on one port of this machine, from a market that moves. */
export type Broker = Awaited<ReturnType<typeof startBroker>>;

export async function startBroker(options: BrokerOptions = {}) {
  const keys = new BrokerKeys();
  const market = new Market({ seed: 1, updatesPerSecond: 20, ...options });
  const handlers = await loadHandlers();
  const server = createServer((request, response) => {
    // An address that can't be read must not end the broker.
    respond(request, response).catch(() => response.destroy());
  });
  const desk = new OrderDesk(market);
  const sessions = new Sessions();
  sessions.onEnd(({ client }) => desk.logOut(client));
  const streaming = new StreamingServers(server, { market, desk, sessions });
  const broker = {
    address: '',
    /** Where the broker's web pages stand: another site than the app's, as they would be. */
    pages: '',
    keys,
    market,
    desk,
    clients: practiceClients(),
    guests: new Guests(),
    signOn: new SignOn(),
    textMessages: new TextMessages(),
    sessions,
    streaming,
    // What acts on an order's step comes after what tells of it.
    standingOrders: new StandingOrders(desk),
    protectedOrders: new ProtectedOrders(desk, market),
    multiLegOrders: new MultiLegOrders(desk, market, (event, order) => {
      for (const [code, fields] of multiLegMessages(event, order)) {
        streaming.tell(order.client, Number(code), fields);
      }
    }),
    configuration: { ...configuration, ...options.configuration },
    faults: new Faults(),
    /** Lines that the app has sent to the remote log. */
    log: [] as string[],
    /** Every web method asked for, in order. */
    calls: [] as string[],
    async stop(): Promise<void> {
      market.stop();
      broker.streaming.close();
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
    },
  };

  async function respond(request: IncomingMessage, response: ServerResponse): Promise<void> {
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Access-Control-Allow-Headers', 'Content-Type');
    const address = new URL(request.url ?? '/', broker.address);
    const path = decodeURIComponent(address.pathname);
    if (request.method === 'OPTIONS') return void response.writeHead(204).end();
    if (request.method === 'POST') return answerService(broker, handlers, path, request, response);
    if (path === '/settings.json') return sendJSON(response, settings());
    const partner = partnerPage(broker, address);
    if (partner !== undefined) return sendPage(response, partner);
    return serveFile(path, response);
  }

  const settings = (): Partial<Settings> => ({
    serviceAddress: broker.address,
    rsaPublicKey: keys.publicKey,
    ...options.settings,
  });

  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(options.port ?? 0, '127.0.0.1', resolve);
  });
  const { port } = server.address() as AddressInfo;
  broker.address = `http://localhost:${port}/`;
  broker.pages = `http://127.0.0.1:${port}/pages/`;
  broker.configuration.THIRD_PARTY_SSO_URL ??= `${broker.address}SignOn/`;
  broker.configuration.UVNO_ZENTRA_URL ??= broker.pages.slice(0, -1);
  broker.configuration.HARN_BOT_URL ??= `${broker.pages}assistant?`;
  if (options.history) fillHistory(broker);
  if (options.hostile) makeHostile(broker, handlers);
  market.start();
  return broker;
}
