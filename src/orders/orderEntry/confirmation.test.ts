/*
 * Checks the texts by which a client recognises an order: its full description, its single line
 * and the list of what a modification changes. Each test opens a form from a hand-over, enters
 * terms and submits, because the texts are read from the checked order and not from the fields.
 */
import { beforeEach, expect, it } from 'vitest';
import { openForm, startTrading } from '@/testing/orderForm';
import { changesOf } from './changes';
import { describeOrder, lineOf } from './confirmation';

// `void` drops the result, since Vitest would call a returned function as a cleanup.
beforeEach(() => void startTrading());

const option = { 200: 'NSE', 43: 'OPTIDX', 31: 'NIFTY', 32: 'XX', 33: '28JAN2099', 34: '24400.00', 35: 'CE' };
const future = { ...option, 43: 'FUTIDX', 34: 'NA', 35: 'NA' };
const [limit, market] = ['101.50', 0];

it.each([
  ['a share', {}, limit, '', 'BRIGHTWAY NSE', ['Limit price 101.50']],
  ['an option', option, limit, '', "NIFTY 28 JAN'99 24400.00 CALL NFAO", ['Limit price 101.50']],
  ['a future', future, market, '', "NIFTY 28 JAN'99 FUT NFAO", ['Price At market']],
  ['a stop loss', {}, limit, '101.00', 'BRIGHTWAY NSE', ['Limit price 101.50', 'Trigger price 101.00']],
  ['one at market', {}, market, '101.00', 'BRIGHTWAY NSE', ['Price At market', 'Trigger price 101.00']],
])(
  '%s is named as everywhere, and it is said who makes its price',
  (_, fields, price, trigger, name, prices) => {
    const { form } = openForm('BUY', fields);
    // Setting the type alone doesn't run what the form does when the client picks one, so the
    // handler is called by hand, before the prices are entered.
    if (trigger) {
      form.SelOrderTypes = 'SL';
      form.OnOrderTypesChange();
    }
    Object.assign(form, { SelQty: 1, SelPrice: price, SelTriggerPrice: trigger });
    form.SubmitOrder();
    const { scrip, exchange, legs } = describeOrder(form);
    const rows = legs[0]!.rows.map(({ caption, value }) => `${caption} ${value}`);
    // Only rows that mention a price are compared, so product or validity can't disturb the
    // result.
    expect([`${scrip} ${exchange}`, rows.filter((row) => /price/i.test(row))]).toEqual([name, prices]);
  },
);

// The last case keeps a trigger of 1010.00 on a plain order: `lineOf` looks at it only for a stop
// loss, so the price stays empty.
it.each([
  ['SL', '101.50', '101.00', '101.50'],
  ['SL', market, '1010.00', 'market from 1,010.00'],
  ['RL', market, '1010.00', ''],
])('an order of type %s at %s, with %s for a trigger, is sent at "%s"', (type, price, trigger, expected) => {
  const { form } = openForm();
  form.SelOrderTypes = type;
  form.OnOrderTypesChange();
  Object.assign(form, { SelQty: 1, SelPrice: price, SelTriggerPrice: trigger });
  form.SubmitOrder();
  expect(lineOf(form).price).toBe(expected);
});

it('of a booked margin-plus order names the leg that changes, which is on the other side', () => {
  const { form } = openForm('SELL', {
    9999: 3,
    12: 5,
    28: 'G1',
    368: 'MARGINPLUS',
    72: 'SL',
    15: 99.5,
    3: 0,
  });
  // The range is filled in by hand, and the trigger of 99.5 lies between 90 and 100.
  Object.assign(form, { MPSuccessFailure: true, MPTriggerPriceLowRange: 90, MPTriggerPriceHighRange: 100 });
  // The form holds BUY although SELL was handed over; `lineOf` turns the side round once more for
  // a covering leg, hence SELL below.
  expect([form.SelOperation, form.SelMPPrice]).toEqual(['BUY', 0]);
  form.SubmitOrder();
  const { side, legs } = describeOrder(form);
  expect([side, legs]).toEqual([
    'SELL',
    [
      {
        rows: [
          { caption: 'Trigger price', value: '99.50' },
          { caption: 'Price', value: 'At market' },
        ],
      },
    ],
  ]);
});

const limitOrder = { 12: 20, 6: '100.00', 16: 'DAY' };
const tillDate = { 12: 20, 6: '100.00', 16: 'GTD1', 21: 10 };

// Dates depend on the day of the run, so patterns stand for them. Where the book gives no last
// day, "Until a date" differs from the dated text, and the validity is listed though only the
// price was edited.
it.each([
  ['nothing', limitOrder, {}, []],
  [
    'quantity and price',
    limitOrder,
    { SelQty: '1500', SelPrice: '101.5' },
    ['Quantity: 20 → 1,500', 'Price: 100.00 → 101.50'],
  ],
  ['a limit for the market', limitOrder, { SelPrice: 0 }, ['Price: 100.00 → At market']],
  [
    'a stop loss for a plain order',
    { ...limitOrder, 72: 'SL', 15: '101.00' },
    { SelOrderTypes: 'RL' },
    ['Trigger price: 101.00 → None'],
  ],
  [
    'the validity',
    tillDate,
    { SelValidity: 'IOC' },
    [expect.stringMatching(/^Validity: Until .* → Immediate/)],
  ],
  ['nothing of one that stands until a date', tillDate, {}, []],
  [
    'one that stands until a date which its book does not say',
    { ...tillDate, 21: '' },
    { SelPrice: '101.5' },
    ['Price: 100.00 → 101.50', expect.stringMatching(/^Validity: Until a date → Until \d/)],
  ],
  ['what is shown of it', { ...limitOrder, 13: 5 }, { SelDiscQty: 10 }, ['Disclosed quantity: 5 → 10']],
])('a change of %s is said with what was before', (_what, booked, entries, changes) => {
  // The terms of the case come last, so they can add to the common ones or replace them.
  const { form } = openForm('BUY', { 9999: 3, 28: 'G1', 368: 'DELIVERY', ...booked });
  Object.assign(form, entries);
  form.SubmitOrder();
  // The array is compared as a whole: an extra change or another order of the rows fails too.
  expect(changesOf(form).map(([caption, before, after]) => `${caption}: ${before} → ${after}`)).toEqual(
    changes,
  );
});
