import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Settings } from '@/core/settings';
import { practiceClients } from './accounts/clients';
import { Guests } from './accounts/Guests';
import { Sessions } from './accounts/Sessions';
import { SignOn } from './accounts/SignOn';
import { TextMessages } from './accounts/TextMessages';
import { alertOnExpired, alertsOf } from './alerts/priceAlerts';
import { placeEarlierOrders } from './earlierTrading';
import { makeHostile } from './hostile';
import { BrokerKeys } from './keys';
import { configurationFor } from './masters/configuration';
import { Market, type MarketOptions } from './market/Market';
import { MultiLegOrders } from './orders/MultiLegOrders';
import { sleepUntil } from './night';
import { OrderDesk } from './orders/OrderDesk';
import { ProtectedOrders } from './orders/ProtectedOrders';
import { StandingOrders } from './orders/StandingOrders';
import { loadHandlers } from './services';
import { answerCall } from './services/answer';
import { loadSites } from './sites';
import { multiLegMessages } from './streaming/multiLegMessages';
import { StreamingServers } from './streaming/StreamingServers';
import { answer } from './web/answer';
import { Faults } from './web/faults';
import { appFile } from './web/files';
import { json, plain, send } from './web/replies';

export interface BrokerOptions extends Partial<MarketOptions> {
  /** 0 takes any free port. */
  port?: number;
  /** Replaces single keys of the configuration that the app downloads. */
  configuration?: Record<string, string>;
  /** Replaces single settings that the app reads beside its page. */
  settings?: Partial<Settings>;
  /** The clients have traded before they log in. */
  earlierTrading?: boolean;
  /**
   * It answers as real brokers do: in the less usual of the forms that the app has to take, late, and with lists of a
   * real size.
   */
  untidy?: boolean;
  /** Its names, messages and captions are markup and delimiters, for tests of how the app takes them. */
  hostile?: boolean;
}

/** A broker to practise against: in memory, on one port of this machine, from a market that moves. */
export type Broker = Awaited<ReturnType<typeof startBroker>>;

export async function startBroker(options: BrokerOptions = {}) {
  const keys = new BrokerKeys();
  const market = new Market({ seed: 1, updatesPerSecond: 20, ...options });
  const [handlers, sites] = await Promise.all([loadHandlers(), loadSites()]);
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
    /** Where a folder of services/ is found, when it has no address of its own. */
    service: (name: string) => `${broker.address}${name}/`,
    /** Where a folder of sites/ is found: on another origin than the app. */
    site: (name: string) => `${broker.address.replace('localhost', '127.0.0.1')}${name}/`,
    isUntidy: options.untidy ?? false,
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
    multiLegOrders: new MultiLegOrders(
      desk,
      market,
      (event, order) => {
        for (const [code, fields] of multiLegMessages(event, order, !options.untidy)) {
          streaming.tell(order.client, Number(code), fields);
        }
      },
      options.untidy,
    ),
    /** What the app downloads; it may name the broker's own addresses. */
    configuration: {} as Record<string, string>,
    faults: new Faults(),
    /** Lines that the app has sent to the remote log. */
    log: [] as string[],
    /** Every web method and page asked for, in order. */
    calls: [] as string[],
    /** Lets a night pass, or several: the broker goes on at this moment. Whoever is logged in stays so. */
    sleepUntil: (date: Date): void => sleepUntil(broker, date),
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
    if (request.method === 'OPTIONS') return void response.writeHead(204).end();
    const { pathname, searchParams: parameters } = new URL(request.url ?? '/', broker.address);
    const path = pathname.split('/').slice(1).map(decodeURIComponent);
    const [name = '', ...rest] = path;
    const site = sites.get(name);
    if (site) {
      return answer(broker, `${name}/${rest[0] ?? ''}`, request, response, async (posted) =>
        site(rest, { broker, parameters, posted }),
      );
    }
    if (request.method === 'POST') {
      const handler = handlers.get(path.join('/'));
      return answer(
        broker,
        path.at(-1)!,
        request,
        response,
        async (posted) => handler && answerCall(broker, handler, posted),
      );
    }
    const file = name === 'settings.json' ? json(settings()) : await appFile(path.join('/'));
    return send(request, response, file ?? { ...plain('Not found'), status: 404 });
  }

  const settings = (): Partial<Settings> => ({
    serviceAddress: broker.address,
    rsaPublicKey: keys.publicKey,
    mapTilesAddress: `${broker.site('map')}{z}/{x}/{y}`,
    mapAttribution: 'A practice map',
    ...options.settings,
  });

  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(options.port ?? 0, '127.0.0.1', resolve);
  });
  const { port } = server.address() as AddressInfo;
  broker.address = `http://localhost:${port}/`;
  broker.configuration = { ...configurationFor(broker), ...options.configuration };
  if (options.earlierTrading) placeEarlierOrders(broker);
  if (options.untidy) for (const client of broker.clients) alertsOf(client).push(alertOnExpired(broker));
  if (options.hostile) makeHostile(broker, handlers);
  market.start();
  return broker;
}
