import type { WebServiceResponse } from '@/core/request';
import { noticesOf } from './accounts/notices';
import type { Broker } from './broker';
import type { Handler } from './services/handlers';

/** Shows itself in the page's tree if it becomes part of the page, and opens a dialog if it runs. */
export const markup = `<planted-text></planted-text><img src="x" onerror="alert('ran')">`;

/** A symbol that can be traded, as far as the app can tell. */
export const hostileSymbol = `'"<PLANTED-TEXT>M&M`;

/** What people and servers put where a name belongs. */
const names = [
  markup,
  `"'><planted-text></planted-text><script>alert('ran')</script>`,
  '</textarea></title></style><planted-text></planted-text><svg onload="alert(1)">',
  '{{constructor.constructor("alert(1)")()}}${alert(1)}',
  'a|b$c#d=e~f;g,h:i/j\\k@l^m!n',
  '%s%n%00\0\r\n\t\u0001\u0002',
  `Extremely ${'long'.repeat(60)}`,
  '__proto__',
  '',
];

const script = 'javascript:alert("ran")//https://broker.example';

/** A page of the broker that tries to run, to ask for a password, to lead away and to cover the app. */
const page = `<h2 onclick="alert(1)">Who we are</h2>${markup}<script>alert(1)</script>
  <iframe srcdoc="<script>alert(1)</script>"></iframe><form action="/"><input name="Password"></form>
  <p style="position:fixed;inset:0;z-index:99999;background:black">Over everything</p>
  <a href="${script}">A script</a> <svg><a xlink:href="${script}"><text y="20">A drawn script</text></a></svg>
  <img src="img/profile.png" usemap="#away"><map name="away"><area shape="default" href="/"></map>`;

/** The catalogue with markup for captions, links that are scripts, and records that no screen can be made of. */
function menus(catalogue: string): string {
  const records = catalogue.split('|').map((record) => record.split('$'));
  const titled = records.map((record) => record.with(1, record[1] + markup));
  const link = records.find(([, , , , , , , controller]) => controller?.startsWith('LINKS.'))!;
  const scripts = ['EXTERNAL', 'INAPP', 'IFRAME'].map((kind, index) =>
    link
      .with(0, `Main.Script${index}`)
      .with(1, `A script: ${kind}`)
      .with(5, `/script${index}`)
      .with(6, script)
      .with(7, `LINKS.${kind}`)
      .with(11, `999${index}`),
  );
  const unusable = [
    ...['__proto__', 'constructor', 'toString'].map((word) => link.map(() => word)),
    link.map(() => ''),
    link.with(0, 'Main.Paths').with(5, '/:a(((').with(7, 'LoginCtrl'),
    link.slice(0, 3),
  ];
  return [...titled, ...scripts, ...unusable].map((record) => record.join('$')).join('|');
}

const text = (change: (text: string) => string) => (reply: WebServiceResponse) => ({
  ...reply,
  ResponseString: change(reply.ResponseString ?? ''),
});

/** Records whose every field is a name. */
const records = (fields: number) =>
  text(() => names.map((name) => Array<string>(fields).fill(name).join('|')).join('$'));

/** How the answers of single web methods are spoilt. */
const spoilt: Record<string, (reply: WebServiceResponse) => WebServiceResponse> = {
  GetAppsMenu: text(menus),
  GetAboutUsDetailsApps: text(() => page),
  GetPasswordPolicyForApps: text(() => page),
  GetExchangeLinksForApp: text(() => names.map((name) => `${name}|${script}`).join('$')),
  GetBrokerInformationDetailsApps: records(4),
  GetMarketTimingsDetailsApps: records(5),
  GetMemberContactDetails: text(() => Array<string>(6).fill(markup).join('$')),
  LoadMessageMasterForApps: ({ ResponseDictList: [texts = [], ...others] = [], ...reply }) => ({
    ...reply,
    ResponseDictList: [texts.map(({ Key, Value }) => ({ Key, Value: Value + markup })), ...others],
  }),
};

/** Fills a broker's names, messages, captions and descriptions with markup and delimiters. */
export function makeHostile(broker: Broker, handlers: Map<string, Handler>): void {
  for (const [index, { instrument }] of broker.market.quotes.entries()) {
    instrument.name = names[index % names.length]!;
    if (instrument.symbol === 'LOTUSPHARM') instrument.symbol = hostileSymbol;
  }
  for (const client of broker.clients) {
    client.name += markup;
    for (const notice of noticesOf(client)) {
      notice.title += markup;
      notice.text += page;
      notice.checkBox &&= notice.checkBox + markup;
    }
  }
  for (const key of Object.keys(broker.configuration)) {
    if (/(TEXT|TITLE|CAPTION|HEADER|PRODUCT_NAME)$/.test(key)) broker.configuration[key] += markup;
  }
  for (const [path, handler] of handlers) {
    const spoil = spoilt[path.split('/').pop()!];
    if (spoil) handlers.set(path, async (call) => spoil(await handler(call)));
  }
}
