/*
 * Keeps the price alerts of each client and announces those that the market makes true. An alert
 * compares one figure of a quote with another figure of it or with a typed value. watchFor
 * registers a listener that runs through the alerts at a market change, has isTrue look up both
 * sides and compare them, and words a hit with conditionText. Until watchFor has run for a broker,
 * alerts are only stored.
 */
import * as params from '@/core/constants/alerts';
import type { Client } from '../accounts/clients';
import type { Broker } from '../broker';
import { kept } from '../kept';
import type { Bar } from '../market/ChartHistory';
import { expiredOption } from '../market/expiredOption';
import type { Quote } from '../market/Market';

export interface PriceAlert {
  id: number;
  /**
   * Has to be the very object that the market reports as changed, since the listener finds it by
   * identity and not by symbol.
   */
  quote: Quote;
  first: number;
  /**
   * An index from 0 into `holds`, and into the signs of conditionText: 1 is "<=" in both.
   */
  operator: number;
  /**
   * Either the code of another parameter, or the code that says to compare with `value`.
   */
  second: number;
  /** As the client typed it. */
  value: string;
  modes: number;
  remark: string;
  standsUntilCancelled: boolean;
  set: Date;
  triggered?: Date;
}

/**
 * Shared by all clients, so no two alerts of one run get the same id; the first is 7001.
 */
let lastId = 7000;
export const nextId = (): number => ++lastId;

export const alertsOf = kept((_client: Client): PriceAlert[] => []);

/** One that the broker still lists, although nothing can come of it. */
export const alertOnExpired = ({ market }: Broker): PriceAlert => ({
  id: nextId(),
  quote: expiredOption(market),
  set: market.now(),
  standsUntilCancelled: true,
  first: params.C_V_SETALERTS_LTP,
  operator: 0,
  second: params.C_V_SETALERTS_USEVALUE,
  value: '99999',
  modes: params.C_V_TAG_SCA_MSGBOX,
  remark: 'LAST MONTH',
});

/**
 * The order must stay that of the signs in conditionText, or a client would read another condition
 * than the one tested. Equality is exact, without a tolerance.
 */
export const holds: ((one: number, other: number) => boolean)[] = [
  (one, other) => one >= other,
  (one, other) => one <= other,
  (one, other) => one > other,
  (one, other) => one < other,
  (one, other) => one === other,
];

/**
 * Yesterday comes as a function so that its bar is looked up only for the parameters that need it.
 */
type Figure = (quote: Quote, yesterday: () => Bar) => number;

/**
 * Prices in a quote are whole units that the locator scales: 341000 with a locator of 100 is 3410.
 * Typed values are in rupees, so prices must be scaled before they are compared.
 */
const inRupees =
  (figure: (quote: Quote, yesterday: () => Bar) => number): Figure =>
  (quote, yesterday) =>
    figure(quote, yesterday) / quote.instrument.locator;

/** What the market says of a scrip, by the codes of the parameters. */
const figures: Record<number, Figure> = {
  [params.C_V_SETALERTS_LTP]: inRupees(({ last }) => last),
  [params.C_V_SETALERTS_BID]: inRupees(({ bids }) => bids[0]?.price ?? 0),
  [params.C_V_SETALERTS_OFFER]: inRupees(({ asks }) => asks[0]?.price ?? 0),
  // A count and not a price, so it must not be divided by the locator.
  [params.C_V_SETALERTS_LTQ]: ({ lastQuantity }) => lastQuantity,
  // An empty side of the book counts as 0, which makes a "<=" condition true for a positive value.
  [params.C_V_SETALERTS_BIDQTY]: ({ bids }) => bids[0]?.quantity ?? 0,
  [params.C_V_SETALERTS_OFFERQTY]: ({ asks }) => asks[0]?.quantity ?? 0,
  [params.C_V_SETALERTS_VOLUME]: ({ volume }) => volume,
  [params.C_V_SETALERTS_VALUE]: inRupees(({ turnover }) => turnover),
  // The locator cancels out in the ratio: 10250 after a close of 10000 gives 2.5.
  [params.C_V_SETALERTS_PERCENTCHANGE]: ({ last, close }) => ((last - close) / close) * 100,
  [params.C_V_SETALERTS_ATP]: inRupees(({ turnover, volume, last }) => (volume ? turnover / volume : last)),
  [params.C_V_SETALERTS_OPENINTEREST]: ({ openInterest }) => openInterest,
  [params.C_V_SETALERTS_OPENPRICE]: inRupees(({ open }) => open),
  [params.C_V_SETALERTS_HIGH]: inRupees(({ high }) => high),
  [params.C_V_SETALERTS_LOW]: inRupees(({ low }) => low),
  [params.C_V_SETALERTS_PREVCLOSE]: inRupees(({ close }) => close),
  [params.C_V_SETALERTS_PREVHIGH]: inRupees((_quote, yesterday) => yesterday().high),
  [params.C_V_SETALERTS_PREVLOW]: inRupees((_quote, yesterday) => yesterday().low),
  [params.C_V_SETALERTS_PREVOPEN]: inRupees((_quote, yesterday) => yesterday().open),
  [params.C_V_SETALERTS_PREVVOLUME]: (_quote, yesterday) => yesterday().volume,
};

/** What the parameters are called, by their codes. */
const names: Record<number, string> = {
  [params.C_V_SETALERTS_LTP]: params.C_S_SETALERTS_LTP,
  [params.C_V_SETALERTS_BID]: params.C_S_SETALERTS_BID,
  [params.C_V_SETALERTS_OFFER]: params.C_S_SETALERTS_OFFER,
  [params.C_V_SETALERTS_LTQ]: params.C_S_SETALERTS_LTQ,
  [params.C_V_SETALERTS_BIDQTY]: params.C_S_SETALERTS_BIDQTY,
  [params.C_V_SETALERTS_OFFERQTY]: params.C_S_SETALERTS_OFFERQTY,
  [params.C_V_SETALERTS_VOLUME]: params.C_S_SETALERTS_VOLUME,
  [params.C_V_SETALERTS_VALUE]: params.C_S_SETALERTS_VALUE,
  [params.C_V_SETALERTS_PERCENTCHANGE]: params.C_S_SETALERTS_PERCENTCHANGE,
  [params.C_V_SETALERTS_ATP]: params.C_S_SETALERTS_ATP,
  [params.C_V_SETALERTS_OPENINTEREST]: params.C_S_SETALERTS_OPENINTEREST,
  [params.C_V_SETALERTS_OIPERCCHANGE]: params.C_S_SETALERTS_OICHANGE,
  [params.C_V_SETALERTS_PREVCLOSE]: params.C_S_SETALERTS_PREVCLOSE,
  [params.C_V_SETALERTS_HIGH]: params.C_S_SETALERTS_HIGH,
  [params.C_V_SETALERTS_PREVHIGH]: params.C_S_SETALERTS_PREVHIGH,
  [params.C_V_SETALERTS_LOW]: params.C_S_SETALERTS_LOW,
  [params.C_V_SETALERTS_PREVLOW]: params.C_S_SETALERTS_PREVLOW,
  [params.C_V_SETALERTS_OPENPRICE]: params.C_S_SETALERTS_OPENPRICE,
  [params.C_V_SETALERTS_PREVOPEN]: params.C_S_SETALERTS_PREVOPEN,
  [params.C_V_SETALERTS_PREVVOLUME]: params.C_S_SETALERTS_PREVVOLUME,
  [params.C_V_SETALERTS_PREVVALUE]: params.C_S_SETALERTS_PREVVALUE,
  [params.C_V_SETALERTS_52WEEKLOW]: params.C_S_SETALERTS_52WEEKLOW,
  [params.C_V_SETALERTS_52WEEKHIGH]: params.C_S_SETALERTS_52WEEKHIGH,
  [params.C_V_SETALERTS_PREVOI]: params.C_S_SETALERTS_PREVOI,
};

export function conditionText({ first, operator, second, value }: PriceAlert): string {
  const signs = ['>=', '<=', '>', '<', '='];
  // The typed value is shown as it was entered, without rounding or reformatting.
  const compared = second === params.C_V_SETALERTS_USEVALUE ? value : names[second];
  return `${names[first]} ${signs[operator]} ${compared}`;
}

/** Watches the market from the first alert on, and tells a client when one of his comes true. */
export const watchFor = kept((broker: Broker) => {
  broker.market.onChange((changed) => {
    for (const client of broker.clients) {
      for (const alert of alertsOf(client)) {
        // An alert fires once: after `triggered` is set it is skipped for good. The figures are
        // worked out last, and only for quotes that have changed.
        if (alert.triggered || !changed.includes(alert.quote) || !isTrue(alert, broker)) continue;
        alert.triggered = broker.market.now();
        const text = `${alert.quote.instrument.symbol}: ${conditionText(alert)}`;
        broker.streaming.announce('DURUDAZODER', `${text}@${alert.modes}@${alert.id}`, client);
      }
    }
  });
  return true;
});

function isTrue({ quote, first, operator, second, value }: PriceAlert, { market }: Broker): boolean {
  const yesterday = () => market.yesterday(quote);
  const one = figures[first]?.(quote, yesterday);
  // Text that is no number becomes NaN, for which every comparison is false.
  const other =
    second === params.C_V_SETALERTS_USEVALUE ? Number(value) : figures[second]?.(quote, yesterday);
  // A code that has a name but no entry in `figures` gives undefined here, and the alert stays
  // untriggered.
  return one !== undefined && other !== undefined && holds[operator]!(one, other);
}
