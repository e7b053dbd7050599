/*
 * Supplies the messages that the app shows: notices, recommendations, news of the client's own
 * orders, and word from the exchange and the broker. Apart from order messages, which carry the
 * time of placing, entries are kept with an age in hours, and a shared helper turns it into a date
 * and time at each request. Most replies are tables of rows, while recommendations are JSON with
 * markup inside.
 */
import { C_V_TAG_HOURS } from '@/core/constants';
import { dayText } from '@/core/dates';
import { segmentOf } from '@/core/segmentTable';
import { advice, notifications } from '../../alerts/notifications';
import type { Broker } from '../../broker';
import { grouped, table } from '../../records';
import { clock } from '../../streaming/message';
import { answered, forClient, type Handler, refused } from '../handlers';

const userType = '1000';
const hour = 60 * 60 * 1000;

/**
 * Counts back from the market's own clock, so entries never grow old: an age of 30 at 10:00 gives
 * 04:00 of the day before.
 */
function timeOf({ market }: Broker, hoursAgo: number): string {
  const at = new Date(market.now().getTime() - hoursAgo * hour);
  return `${dayText(at)} ${clock(at)}`;
}

/** Everybody's, and those for this kind of user. */
export const GetNotification: Handler = ({ broker, fields, session }) => {
  const type = fields[userType];
  // Type 'R' alone needs a session; for other types the notices go out without a login.
  if (type === 'R' && !session) return refused;
  const rows = notifications
    .filter(({ mode }) => mode === 'A' || mode === type)
    .map(({ text, hoursAgo, mode, title, topic }) => [text, timeOf(broker, hoursAgo), mode, title, topic]);
  return answered(table(rows, '^'));
};

export const GetRecommendations = forClient(({ broker }) => {
  const Table = advice.map(({ symbol, isLong, lines }, index) => {
    const { instrument } = broker.market.find(symbol, 1);
    const children = lines.map(
      ({ text, price, isBuy }, line) =>
        `<RecoChild sRecoId="${index + 1}0${line}" sLongShort="${isLong ? 'L' : 'S'}" sFormattedReco="${text}" ` +
        `dEnteredTime="${timeOf(broker, 2 + line)}" sURL="${broker.site('pages')}holidays.html" ` +
        `enteredPrice="${broker.isUntidy ? grouped(price) : price}" slPrice="" sqPrice="" nBuySell="${isBuy ? 1 : 2}"></RecoChild>`,
    );
    // The app gets the mapped segment id here, whereas the lookup above took the plain one.
    return {
      sRecoId: String(index + 1),
      sScripDesc: `${symbol} NSE`,
      nMarketSegmentId: segmentOf(instrument.segment)!.mapped,
      nToken: Number(instrument.token),
      sRecoDetails: `<Reco>${children.join('')}</Reco>`,
    };
  });
  return answered(JSON.stringify({ Table }));
});

/** What happened to the client's orders today, the newest first. */
export const GetOrderMessagesApps = forClient(({ broker, client }) => {
  // The filter makes a new array, so reversing it leaves the desk's own list alone. The time shown
  // is that of placing, even if the status changed later.
  const rows = broker.desk.orders
    .filter((order) => order.client === client)
    .map(({ placedAt, clientOrderNumber, side, quote, quantity, status }) => [
      `${dayText(placedAt)} ${clock(placedAt)}`,
      clientOrderNumber,
      `${side.toUpperCase()} ${quote.instrument.symbol} ${quantity} is ${status}.`,
    ])
    .reverse();
  return answered(table(rows));
});

const said: [hoursAgo: number, text: string][] = [
  [0.5, 'The price band of ELMWOOD is widened to 10 per cent.'],
  [0.9, 'Members may enter give-up requests until 15:45 today.'],
  [3, 'The settlement of yesterday is complete.'],
];

export const GetExchangeMessagesApps = forClient(({ broker, fields }) => {
  // A tag that is absent, not a number or 0 falls back to one hour, which lets the messages aged
  // 0.5 and 0.9 through but not the one aged 3.
  const hours = Number(fields[C_V_TAG_HOURS]) || 1;
  const rows = said.filter(([ago]) => ago <= hours).map(([ago, text]) => [timeOf(broker, ago), text]);
  return answered(table(rows));
});

export const GetBrokerMessagesApps = forClient(({ broker }) =>
  answered(
    table([
      [timeOf(broker, 2), 'Margin for today', 'Shares bought yesterday count as margin from tomorrow.'],
      [
        timeOf(broker, 30),
        'Contract note',
        'The contract note of your last trading day has been sent to you.',
      ],
    ]),
  ),
);
