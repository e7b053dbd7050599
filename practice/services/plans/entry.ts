/*
 * Feeds the form for a systematic plan with its choices, shares and prices, and saves what the
 * form sends back. A share is found by symbol first and then named by mapped segment and token,
 * both for its price and on saving. An existing plan goes out as a row of fixed positions. Saving
 * checks the share and the amount, then either writes the new terms over the plan with the given
 * id or puts a new plan at the head of the client's list.
 */
import { C_V_TAG_MKTSEGID, C_V_TAG_SCRIPTOKEN, C_V_TAG_SYMBOL } from '@/core/constants';
import { EQSIPConstants as tag } from '@/core/constants/EQSIPConstants';
import { dayText } from '@/core/dates';
import { type Plan, plansOf, rupeesOf } from '../../plans/plans';
import { keyOf, readDay, sections, shareOfKey, tables } from '../../plans/records';
import { grouped } from '../../records';
import { agreed, answered, type Call, forClient, type Handler, refused } from '../handlers';

/**
 * Numbered from 1, so Monday is 1; plans store this number as their weekday.
 */
const weekdays = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday'].map((name, index) => [
  index + 1,
  name,
]);
const every = ['First', 'Second', 'Third', 'Fourth', 'Last'].map((name, index) => [index + 1, name]);
/**
 * Stops at 28, the last day that every month has.
 */
const datesOfMonth = Array.from({ length: 28 }, (_, index) => index + 1);

/**
 * The keys are section numbers. Section 9 is absent because it depends on the broker, and
 * GetSettingDetails adds it on each request.
 */
const settings: Record<number, (string | number)[][]> = {
  0: [
    [1, 1, 'SIP', 1],
    [2, 1, 'SWP', 1],
  ],
  1: [
    [1, 'Daily', 10, 250, 1],
    [2, 'Weekly', 6, 104, 1],
    [3, 'Fortnightly', 6, 60, 1],
    [4, 'Monthly', 6, 60, 1],
  ],
  2: weekdays,
  3: every,
  10: [
    [1, 'Specific days'],
    [2, 'Specific date'],
    [3, 'All dates'],
  ],
  14: weekdays,
  18: [
    [1, 'NSE'],
    [8, 'BSE'],
    [512, 'MSE'],
  ],
};

export const GetSettingDetails = forClient(({ broker }) => {
  const leastValue = broker.isUntidy ? grouped(1000) : 500;
  return answered(sections({ ...settings, 9: [[leastValue]] }, 19));
});

/**
 * Keyed by frequency. Fortnightly offers the days 1 to 14 and monthly 1 to 28, joined by commas in
 * a single cell. Daily has no entry and gets the empty table below.
 */
const schedules: Record<string, string | undefined> = {
  2: tables([weekdays]),
  3: tables([[[datesOfMonth.slice(0, 14).join(',')]]]),
  4: tables([weekdays, every, [[datesOfMonth.join(',')]]]),
};

export const GetFrequencyDetails = forClient(({ fields }) =>
  answered(schedules[fields[tag.C_V_EQSIP_FREQUENCYTYPE] ?? ''] ?? tables([[]])),
);

/** Shares of one exchange whose symbol begins with the text. */
export const LoadScripSymbols = forClient(({ broker, fields }) => {
  const text = (fields[C_V_TAG_SYMBOL] ?? '').toUpperCase();
  const mapped = Number(fields[C_V_TAG_MKTSEGID]);
  // Empty text has to be ruled out, since every symbol begins with it and the whole segment would
  // come back.
  const found = broker.market.quotes.filter(
    ({ instrument }) =>
      shareOfKey.mappedId(instrument) === mapped && text !== '' && instrument.symbol.startsWith(text),
  );
  // Colons part the values of a share and "#" parts the shares.
  const records = found.map(({ instrument: { symbol, name, token, series, lot } }) =>
    [symbol, name, token, series, mapped, lot].join(':'),
  );
  return answered(records.join('#'));
});

export const GetLTPDetails = forClient(({ broker, fields }) => {
  const share = shareOfKey.find(broker.market, fields[C_V_TAG_MKTSEGID], fields[C_V_TAG_SCRIPTOKEN]);
  return share ? answered(rupeesOf(share).toFixed(2)) : refused;
});

/**
 * Gives undefined when the request names no plan or one that this client does not have.
 */
const planOf = ({ broker, fields }: Call, client: Parameters<typeof plansOf>[0]) =>
  plansOf(client, broker.market.now()).find(({ id }) => id === fields[tag.C_V_EQSIP_SIPID]);

function startOf({ start }: Plan, isUntidy: boolean): string {
  const day = start ? dayText(start) : '';
  // Dropping the zero after a dash turns a day such as 2024-03-05 into 2024-3-5.
  return isUntidy ? day.replaceAll('-0', '-') : day;
}

/** A plan as the form changes it. */
export const GetSIPRequestDetails = forClient((call) => {
  const plan = planOf(call, call.client);
  if (!plan) return refused;
  const quote = call.broker.market.find(plan.symbol, plan.segment);
  // Positions run from 0 to 27. Object.assign writes by index into this array, so whatever is not
  // named stays an empty text.
  const values = Array<string | number>(28).fill('');
  // An untidy broker fills in whatever a monthly plan could go by, writes days as they come, and groups digits.
  const isUntidy = call.broker.isUntidy;
  // Only empty values of a monthly plan are filled with "1". A plan that goes by date then also
  // seems to have a weekday and a week, so the option has to be told from elsewhere.
  const isVague = isUntidy && plan.frequency === '4';
  Object.assign(values, {
    5: keyOf(quote.instrument),
    6: rupeesOf(quote).toFixed(2),
    8: isUntidy ? grouped(plan.amount) : plan.amount,
    9: isUntidy ? grouped(plan.cap) : plan.cap,
    12: plan.frequency,
    13: plan.weekday || (isVague ? '1' : ''),
    14: plan.count,
    16: startOf(plan, isUntidy),
    19: plan.every || (isVague ? '1' : ''),
    20: plan.by,
    22: plan.kind,
    23: plan.date || (isVague ? '1' : ''),
    26: shareOfKey.mappedId(quote.instrument),
    27: quote.instrument.name,
  });
  return answered(tables([[values], [[datesOfMonth.join(',')]]]));
});

const refusal = (ResponseString: string) => ({ ResponseStatus: false, ResponseString });

/** Registers a plan, or changes the one that it names. */
export const SaveEQSIPOrderDetails = forClient((call) => {
  const { broker, fields, client } = call;
  const now = broker.market.now();
  // A field that was not sent reads as empty text, which Number turns into 0.
  const value = (name: keyof typeof tag) => fields[tag[name]] ?? '';
  const share = shareOfKey.find(broker.market, fields[C_V_TAG_MKTSEGID], fields[C_V_TAG_SCRIPTOKEN]);
  const amount = Number(value('C_V_EQSIP_QUANTITYORVALUE'));
  // Token and segment find the share, and the symbol sent along must agree, so a mismatched pair
  // cannot register a plan in another share.
  if (!share || share.instrument.symbol !== value('C_V_EQSIP_SCRIPNAME').trim()) {
    return refusal('This share is not known.');
  }
  // Written this way round because NaN fails every comparison: "amount <= 0" would let unreadable
  // text through.
  if (!(amount > 0)) return refusal('The plan has no quantity or value.');
  const start = readDay(value('C_V_EQSIP_FREQSTARTDT'));
  // Holds just what the form can change. Id, creation time, remark and stopping time are not among
  // it, so Object.assign leaves them alone when a plan is changed.
  const terms = {
    kind: value('C_V_EQSIP_TRANSACTIONTYPE'),
    symbol: share.instrument.symbol,
    segment: share.instrument.segment,
    by: value('C_V_EQSIP_INVESTEDBY'),
    amount,
    cap: Number(value('C_V_EQSIP_CAPPRICE')),
    frequency: value('C_V_EQSIP_FREQUENCYTYPE'),
    option: value('C_V_EQSIP_MONTHLYFREQUENCYOPT'),
    weekday: value('C_V_EQSIP_FREQUENCYDAYS'),
    every: value('C_V_EQSIP_FREQUENCYWEEK'),
    date: value('C_V_EQSIP_FREQUENCYSPECIFICDT'),
    count: Number(value('C_V_EQSIP_NOOFINSTALLMENT')),
    start,
  };
  // The new plan is stored only by the unshift below, so this must be the client's own list and
  // not a copy.
  const plans = plansOf(client, now);
  if (value('C_V_EQSIP_SIPID')) {
    const plan = planOf(call, client);
    if (!plan) return refusal('This plan is not known.');
    Object.assign(plan, terms);
    return agreed(broker, `Your plan ${plan.id} in ${plan.symbol} is changed.`);
  }
  // With three plans in the list the next id is 40153. Ids stay distinct only as long as no plan
  // leaves the list.
  const id = String(40150 + plans.length);
  plans.unshift({ ...terms, id, created: now, remark: '' });
  return agreed(broker, `Your plan in ${terms.symbol} is registered. Its number is ${id}.`);
});

export const GetEqSIPDisclaimer: Handler = () =>
  answered(
    '<h3>Systematic plans</h3><p>Each instalment trades at the price of its day. Prices may fall as well as rise.</p>',
  );
