import type { Broker } from './broker';
import type { Handler } from './services/load';

/** Leaves a mark on the page if it becomes part of it, and opens a dialog if it runs. */
export const markup = `<planted-text></planted-text><img src="x" onerror="alert('ran')">`;

/** What people and servers put where a name belongs. */
const names = [
  markup,
  `"'><planted-text></planted-text><script>alert('ran')</script>`,
  '</textarea></title></style><planted-text></planted-text><svg onload="alert(1)">',
  '{{constructor.constructor("alert(1)")()}}${alert(1)}',
  'A&B "Ltd" & <Sons>',
  '%s%n%00\u0000\r\n\t\u0001\u0002',
  `Extremely ${'long'.repeat(60)}`,
  'a|b$c#d=e~f;g,h:i/j\\k@l^m!n',
  'javascript:alert(1)',
  '',
];

/** Words that every object of the language knows. */
const inherited = ['__proto__', 'constructor', 'toString', 'hasOwnProperty'];

const links = ['javascript:alert("ran")//https://', ' java\nscript:alert(1)', 'data:text/html,<script>alert(1)</script>', 'x'];

const about = `<h2 onclick="alert(1)">Who we are</h2>${markup}<script>alert(1)</script>
  <a href="javascript:alert(1)">A script</a> <a href="https://broker.example/page">A page</a>
  <iframe srcdoc="<script>alert(1)</script>"></iframe><form action="https://broker.example"><input name="Password"></form>
  <p style="position:fixed;inset:0;z-index:99999;background:red" class="cover">Over everything</p>
  <svg><a xlink:href="javascript:alert(1)"><text y="20">Drawn</text></a></svg>`;

const menuFields = 14;

/** A catalogue whose captions are markup, with entries behind it that no screen or page belongs to. */
function menus(catalogue: string): string {
  const records = catalogue.split('|').map((record) => record.split('$'));
  const link = records.find((record) => record[7]?.startsWith('LINKS.'))!;
  const titled = records.map((record) => record.with(1, `${record[1]}${markup}`).join('$'));
  const kinds = ['LINKS.EXTERNAL', 'LINKS.INAPP', 'LINKS.IFRAME'];
  const planted = kinds.flatMap((kind, row) =>
    links.map((address, column) =>
      link
        .with(0, `Main.Planted${row}${column}`)
        .with(1, `Planted ${row}${column}`)
        .with(5, `/planted${row}${column}`)
        .with(6, address)
        .with(7, kind)
        .with(11, `99${row}${column}`)
        .join('$'),
    ),
  );
  const strange = [
    ...inherited.map((word) => link.map((value, index) => ([3, 10].includes(index) ? value : word)).join('$')),
    Array<string>(menuFields).fill('').join('$'),
    link.with(0, 'Main.Paths').with(5, '/:a(((').with(7, 'LoginCtrl').join('$'),
    link.with(0, 'Outside').with(5, 'no path').with(7, 'LoginCtrl').join('$'),
    'Main.Cut$Cut sho',
  ];
  return [...titled, ...planted, ...strange].join('|');
}

/** How the texts of single web methods are spoilt. */
const spoilt: Record<string, (text: string, broker: Broker) => string> = {
  'ZentraJSONWCF.svc/GetAppsMenu': menus,
  'ZentraJSONWCF.svc/GetAboutUsDetailsApps': () => about,
  'ZentraJSONWCF.svc/GetPasswordPolicyForApps': () => about,
  'ZentraJSONWCF.svc/GetExchangeLinksForApp': () =>
    links.map((address, index) => `${names[index]}|${address}`).join('$'),
  'ZentraJSONWCF.svc/GetBrokerInformationDetailsApps': () =>
    names.map((name) => Array(4).fill(name).join('|')).join('$'),
  'ZentraJSONWCF.svc/GetMarketTimingsDetailsApps': () => names.map((name) => Array(5).fill(name).join('|')).join('$'),
  'ZentraJSONWCF.svc/GetCMOTMenus': (text) => text.replaceAll(/[A-Z][a-z ]+/g, markup),
  'ZentraJSONWCF.svc/GetMemberContactDetails': () => Array(6).fill(markup).join('$'),
};

/** Fills names, messages, captions and descriptions of a broker with markup and delimiters. */
export function makeHostile(broker: Broker, handlers: Map<string, Handler>): void {
  const instruments = broker.market.quotes.map((quote) => quote.instrument);
  for (const [index, instrument] of instruments.entries()) {
    instrument.name = names[index % names.length]!;
  }
  for (const client of broker.clients) {
    client.name = `${client.name} ${markup}`;
    client.notices = client.notices.map((notice) => ({
      ...notice,
      title: `${notice.title} ${markup}`,
      text: notice.text + about,
      checkBox: notice.checkBox && notice.checkBox + markup,
      logOff: notice.logOff && notice.logOff + markup,
    }));
  }
  for (const key of Object.keys(broker.configuration)) {
    if (/TEXT$|TITLE$|CAPTION$|HEADER$|PRODUCT_NAME$/.test(key)) broker.configuration[key] += markup;
  }
  for (const [method, spoil] of Object.entries(spoilt)) {
    const handler = handlers.get(method)!;
    handlers.set(method, async (call) => {
      const reply = await handler(call);
      return { ...reply, ResponseString: spoil(reply.ResponseString ?? '', broker) };
    });
  }
}
