/*
 * Shows a client's systematic plans as a book, stops and restarts them, and lists the instalments
 * of one plan. Status, next instalment and profit are worked out from the plan and the market on
 * each request. One function filters the plans and another writes each as a record of fixed
 * positions. The plain query and the change of status both end there, so a change is answered with
 * the fresh book.
 */
import { EQSIPConstants as tag } from '@/core/constants/EQSIPConstants';
import { writeDay } from '@/core/days';
import { dayText } from '@/core/dates';
import type { Broker } from '../../broker';
import {
  exchangeOf,
  type Instalment,
  instalmentsOf,
  nextInstalment,
  type Plan,
  plansOf,
  rupeesOf,
  statusOf,
} from '../../plans/plans';
import { readDay, tables } from '../../plans/records';
import { answered, type ClientCall, forClient, refused } from '../handlers';

/**
 * The index is the code that requests send, so the order must stay. The names must equal what
 * statusOf returns, which is why "CAA_Stopped" is renamed only in the filter list.
 */
const statuses = ['All', 'Pending', 'Running', 'Stopped', 'Executed', 'CAA_Stopped'];
/**
 * Kept as text, because kinds are compared strictly with plan.kind and the request fields.
 */
const [everything, bySelling] = ['3', '2'];
const byRequest = '1';

export const GetSystematicOrderBookFilter = forClient(() =>
  answered(
    tables([
      [[1, 'Equity']],
      statuses.map((name, index) => [index, name === 'CAA_Stopped' ? 'Cancelled' : name]),
      [
        [everything, 'All'],
        [1, 'SIP'],
        [bySelling, 'SWP'],
      ],
    ]),
  ),
);

const written = (date: Date | undefined) => (date ? writeDay(dayText(date)) : '');
const money = (value: number) => value.toFixed(2);
const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);
const frequencyNames: Record<string, string> = { 1: 'Daily', 2: 'Weekly', 3: 'Fortnightly', 4: 'Monthly' };
/**
 * The empty first entry lets days count from 1, and an empty weekday, which Number turns into 0,
 * gives an empty name.
 */
const weekdays = ['', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday'];
const everyNames = ['', 'First', 'Second', 'Third', 'Fourth', 'Last'];

/**
 * Weekly gives the weekday, and fortnightly or monthly by date gives the date. Monthly with option
 * "1", every "2" and weekday "3" gives "Second Wednesday". Daily plans and the remaining monthly
 * option give nothing.
 */
function frequencyDetails({ frequency, option, weekday, every, date }: Plan): string {
  if (frequency === '2') return weekdays[Number(weekday)] ?? '';
  if (frequency === '3' || (frequency === '4' && option === '2')) return date;
  return frequency === '4' && option === '1'
    ? `${everyNames[Number(every)]} ${weekdays[Number(weekday)]}`
    : '';
}

function planRecord(plan: Plan, { market }: Broker): (string | number | boolean)[] {
  const now = market.now();
  const quote = market.find(plan.symbol, plan.segment);
  const instalments = instalmentsOf(plan, market);
  // Ten shares at 100 and ten at 110 make 2100 invested. At a price of 120 they are worth 2400, a
  // gain of 300 for a buying plan and -300 for a selling one.
  const invested = sum(instalments.map(({ price, quantity }) => price * quantity));
  const worth = sum(instalments.map(({ quantity }) => quantity)) * rupeesOf(quote);
  const status = statusOf(plan, now);
  // Values are known by position alone, so the empty ones must stay to keep the later ones in
  // place.
  return [
    instalments.length > 0,
    plan.id,
    '',
    plan.symbol,
    status,
    plan.kind === '1' ? 'BUY' : 'SELL',
    'Equity',
    plan.by === '1' ? 'Quantity' : 'Value',
    frequencyNames[plan.frequency] ?? '',
    frequencyDetails(plan),
    plan.count,
    written(plan.created),
    written(plan.start),
    written(nextInstalment(plan, now)),
    status === 'Pending',
    true,
    status === 'Pending',
    '',
    money(invested),
    money(worth),
    money(plan.kind === '1' ? worth - invested : invested - worth),
    'Mobile',
    '',
    plan.amount,
    plan.remark,
    money(rupeesOf(quote)),
    money(plan.cap),
    '',
    '',
    '',
    quote.instrument.series,
    exchangeOf(plan.segment),
  ];
}

/** The plans that a filter of the book lets through. */
function bookOf({ broker, client, fields }: ClientCall, status: string, kind: string): string {
  // Read once, so that all plans are judged at the same moment.
  const now = broker.market.now();
  const from = readDay(fields[tag.C_V_EQSIP_FROMDT] ?? '')!;
  const to = readDay(fields[tag.C_V_EQSIP_TODT] ?? '')!;
  const found = plansOf(client, now).filter((plan) => {
    // By request, the day of creation counts. Otherwise it is the next instalment, or the time of
    // stopping when none is to come.
    const date =
      fields[tag.C_V_EQSIP_DATETYPE] === byRequest
        ? plan.created
        : (nextInstalment(plan, now) ?? plan.stopped);
    // A plan with no date at all counts as inside. The added day takes in the whole last day.
    const isIn = date === undefined || (date >= from && date < new Date(to.getTime() + 24 * 60 * 60 * 1000));
    const fits = status === '0' || statuses[Number(status)] === statusOf(plan, now);
    // A stopped plan passes whatever the dates, but must still fit the status and kind.
    return fits && (kind === everything || kind === plan.kind) && (isIn || plan.stopped !== undefined);
  });
  return tables([found.map((plan) => planRecord(plan, broker))]);
}

export const GetSystematicOrderBook = forClient((call) => {
  const { fields } = call;
  return answered(
    bookOf(
      call,
      fields[tag.C_V_EQSIP_ORDERSTATUS] ?? '0',
      fields[tag.C_V_EQSIP_TRANSACTIONTYPE] ?? everything,
    ),
  );
});

/** Stops a plan that runs, and starts one that was stopped. */
export const ModifyOrderStatus = forClient((call) => {
  const { broker, client, fields } = call;
  const now = broker.market.now();
  const plan = plansOf(client, now).find(({ id }) => id === fields[tag.C_V_EQSIP_SIPID]);
  // This is the status the client saw, not the one wanted. If it no longer holds, the request is
  // refused, so that a stale screen cannot flip the plan the wrong way.
  const status = statuses[Number(fields[tag.C_V_EQSIP_ORDERSTATUS])];
  if (!plan || plan.remark || status !== statusOf(plan, now)) {
    return { ResponseStatus: false, ResponseString: 'The plan has changed in the meantime.' };
  }
  // The time of stopping doubles as the flag: clearing it lets the plan run again.
  plan.stopped = plan.stopped ? undefined : now;
  // The filter has tags of its own here, since the usual status tag already carries the plan's
  // status.
  return answered(
    bookOf(
      call,
      fields[tag.C_V_EQSIP_OBFILTERORDERSTATUS] ?? '0',
      fields[tag.C_V_EQSIP_OBFILTERTRANSTYPE] ?? everything,
    ),
  );
});

const instalmentRecord = (plan: Plan, { number, day, price, quantity, remark }: Instalment) => [
  number,
  plan.symbol,
  exchangeOf(plan.segment),
  quantity,
  money(price),
  quantity,
  written(day),
  remark,
  money(price),
  money(price * quantity),
];

export const GetSystematicDetailedOrderBook = forClient(({ broker, client, fields }) => {
  const plan = plansOf(client, broker.market.now()).find(({ id }) => id === fields[tag.C_V_EQSIP_SIPID]);
  if (!plan) return refused;
  const head = [plan.id, '', plan.kind === '1' ? 'BUY' : 'SELL', frequencyNames[plan.frequency]!, plan.count];
  const instalments = instalmentsOf(plan, broker.market);
  // The plan's head is a table of one row, and its instalments follow as the second table.
  return answered(tables([[head], instalments.map((instalment) => instalmentRecord(plan, instalment))]));
});
