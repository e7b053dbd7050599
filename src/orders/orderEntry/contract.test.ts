/*
 * Drives a whole order form against faked services and checks how it takes on, loses and changes a
 * contract. Choices go in through form.choice, the fake broker answers with records joined by
 * bars, and live prices come in by tick. The later tests open the form with a contract given and
 * check price steps, quantity steps and typed quantities. Answers arrive asynchronously, so a test
 * waits for the state it needs before it goes on.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { eventually, settled } from '@/testing/fakeServices';
import { lastAlert, openForm, startTrading, tick } from '@/testing/orderForm';
import { publishPart } from '@/testing/topics';
import { valueText } from './orderValue';

let services: ReturnType<typeof startTrading>;
beforeEach(() => (services = startTrading()));

/** Token, lot, tick, locator and segment stand at their places; the rest is empty. */
const scripRecord = (token: string, lot: string, tickSize = '5', locator = '100') =>
  [token, ...Array<string>(7), lot, tickSize, locator, ...Array<string>(14), 2].join('|');

const answerWith = (ResponseString: string) => ({ ResponseStatus: true, ResponseString });

describe('a form on which the contract is picked', () => {
  const openBlank = () => openForm('BUY', { 9999: 'MANUAL', 31: '', 7: '' }).form;

  /** The record that the broker has of a contract whose token says which it is. */
  const details = (text: string) => {
    // The tag must follow the start of the text or a bar, so asking for 31 doesn't find the end of
    // 131. A tag that is absent gives an empty text.
    const valueOf = (tag: number) => new RegExp(`(?:^|\\|)${tag}=([^|]*)`).exec(text)?.[1] ?? '';
    // Empty parts are dropped, so a share with just symbol and series becomes "BRIGHTWAY EQ".
    const token = [31, 32, 33, 34, 35].map(valueOf).filter(Boolean).join(' ');
    return answerWith(scripRecord(token, '75'));
  };

  const offerOptions = () =>
    services
      .answer('LoadScripExpDateNOptionType', answerWith('28JAN2027|CE#28JAN2027|PE#25FEB2027|CE'))
      .answer('LoadScripStrikePrice', answerWith('24400.00#24500.00'))
      .answer('LoadScripDetailsForOptions', details);

  it('goes from the symbol to the first contract, and watches its price', async () => {
    offerOptions();
    const form = openBlank();
    const requests: unknown[] = [];
    Global.pubsub.subscribe('MTLREQ', (_topic, request) => requests.push(request));
    form.choice!.choose('instrument', 'OPTIDX');
    form.choice!.choose('symbol', 'NIFTY');
    const Token = 'NIFTY 28JAN2027 24400.00 CE';
    await eventually(() => expect(form.SelToken).toBe(Token));
    await eventually(() => expect(requests).toHaveLength(1));
    expect(form).toMatchObject({ SelExpire: '28JAN2027', SelStrikePrice: '24400.00', SelOptionType: 'CE' });
    expect(form).toMatchObject({ SelQty: '75', Precision: 2, isMinQtyToShow: true });
    expect(requests).toMatchObject([{ OperationType: 1, ScripList: [{ MktSegId: 2, Token }] }]);
    tick(form, { SellPrice: '504.60' });
    expect(form.SelPrice).toBe('504.60');
  });

  it('has no contract, no quotes and no way to an order until another one is known, and keeps entries', async () => {
    offerOptions();
    const form = openBlank();
    form.choice!.choose('instrument', 'OPTIDX');
    form.choice!.choose('symbol', 'NIFTY');
    await eventually(() => expect(form.SelToken).not.toBe(''));
    tick(form, { SellPrice: '504.60', LTP: '504.00' });
    // Differs from the 75 that was offered, so it counts as the client's own entry and outlives
    // the change of contract.
    form.SelQty = '150';
    services.answer('LoadScripDetailsForOptions', new Error('offline'));
    form.choice!.choose('expiry', '25FEB2027');
    // Checked without waiting: the old contract and its prices must be gone at once, not when the
    // answer comes.
    expect([form.SelToken, form.SelExpire, form.SelPrice, form.MPLTP]).toEqual(['', '', '', 0]);
    await eventually(() => expect(form.choice!.state).toBe('failed'));
    form.SubmitOrder();
    expect(lastAlert()).toBe('Pick what you want to trade');
    services.answer('LoadScripDetailsForOptions', details);
    // A price typed while there is no contract. With IsPopulatePrice down, the tick of 700.00 must
    // not replace 99.
    form.SelPrice = '99';
    form.IsPopulatePrice = false;
    await form.choice!.load();
    tick(form, { SellPrice: '700.00' });
    expect(form).toMatchObject({ SelExpire: '25FEB2027', SelQty: '150', SelPrice: '99' });
    expect(form.SelToken).toContain('25FEB2027');
  });

  it('never takes a late answer for the symbol that stood there before', async () => {
    let answerFirst!: () => void;
    const late = new Promise<void>((resolve) => (answerFirst = resolve));
    services.answer('LoadScripSeries', answerWith('EQ')).answer('LoadScripDetailsForEQ', async (text) => {
      if (text.includes('31=ASTERA')) await late;
      return details(text);
    });
    const form = openBlank();
    for (const [index, symbol] of ['ASTERA', 'BRIGHTWAY'].entries()) {
      form.choice!.choose('symbol', symbol);
      // Waits until the question is really out; otherwise the second choice could overtake the
      // first request and no answer would be late.
      await eventually(() => expect(services.sent('LoadScripDetailsForEQ')).toHaveLength(index + 1));
    }
    await eventually(() => expect(form.SelToken).toBe('BRIGHTWAY EQ'));
    answerFirst();
    // Leaves the late answer time to arrive; a check right after its release would prove nothing.
    await settled(20);
    expect([form.SelSymbol, form.SelToken]).toEqual(['BRIGHTWAY', 'BRIGHTWAY EQ']);
  });

  it('keeps the chosen product when a symbol is unknown; zeros in a record mean the usual', async () => {
    services.answer('LoadScripSeries', { ResponseStatus: false });
    const form = openBlank();
    form.SelProduct = 'INTRADAY';
    form.choice!.choose('symbol', 'NOWHERE');
    await eventually(() => expect(form.choice!.state).toBe('unknown'));
    expect([form.SelToken, form.SelProduct]).toEqual(['', 'INTRADAY']);
    services.answer('LoadScripSeries', answerWith('EQ'));
    services.answer('LoadScripDetailsForEQ', answerWith(scripRecord('7', '0', '0', '0')));
    form.choice!.choose('symbol', 'ASTERA');
    await eventually(() => expect(form.SelToken).toBe('7'));
    // Numbers, not texts: they are the fallbacks for a record with 0 in all three places.
    expect([form.SelMarketLot, form.SelPriceTick, form.SelDecimalloc]).toEqual([1, 1, 100]);
  });
});

it('a currency is in the units of its exchange where nobody names them', async () => {
  services
    .answer('LoadScripExpDateNOptionType', answerWith('24FEB2027'))
    .answer('LoadScripDetailsForFutures', answerWith(scripRecord('7', '1', '25000', '0')));
  const { form } = openForm('BUY', { 9999: 'MANUAL', 31: '', 7: '' });
  form.choice!.choose('exchange', 'NSECDS');
  form.choice!.choose('symbol', 'USDINR');
  await eventually(() => expect(form.SelToken).toBe('7'));
  // The record has 0 as its locator, so 10,000,000 comes from the segment. A tick of 25000 is then
  // 25000 / 10,000,000 = 0.0025, which needs four decimals.
  expect([form.SelDecimalloc, form.Precision]).toEqual([10_000_000, 4]);
});

it('an order in lots is valued once the broker has said how large they are', async () => {
  const fields = scripRecord('21007', '1').split('|');
  // Replaces the four empty places 21 to 24 with as many values, so that the segment behind them
  // stays at place 25.
  fields.splice(21, 4, '100', '1', '1', '1');
  services.answer('LoadScripDetailsForFutures', answerWith(fields.join('|')));
  const { form } = openForm('BUY', { 200: 'MCX', 43: 'FUTCOM', 31: 'CRUDEOIL', 33: '29JAN2027', 7: 21007 });
  const value = () => valueText(form, '6194.00', 2, false);
  expect(value()).toBe('');
  // 6194 × 2 × 100 = 12,38,800. The 100 comes from the record, and until it arrives the value is
  // an empty text.
  await vi.waitFor(() => expect(value()).toBe('₹12,38,800.00'));
});

it('a form that is left gives its prices back and hears of nothing more', async () => {
  const { form } = openForm();
  await settled();
  const requests: { OperationType: number }[] = [];
  Global.pubsub.subscribe('MTLREQ', (_topic, request) => requests.push(request));
  form.DestroyView();
  // The second call must send nothing more: one request in all is expected.
  form.DestroyView();
  const hears = vi.spyOn(form, 'SelPrice', 'set');
  publishPart('MTLRES', {});
  await settled();
  expect(requests.map(({ OperationType }) => OperationType)).toEqual([2]);
  expect(hears).not.toHaveBeenCalled();
});

describe('steps', () => {
  // A step is priceTick / locator: 5 / 100 = 0.05 and 25 / 10000 = 0.0025. It is added to the
  // price as it stands, not to the nearest multiple, so 100.03 becomes 100.08. A step below zero
  // ends at the number 0, and a text that is no number stays.
  it.each([
    [5, 100, '', 1, '0.05'],
    [5, 100, '0.03', -1, 0],
    [5, 100, '100.03', 1, '100.08'],
    [25, 10000, '82.5000', 1, '82.5025'],
    [5, 100, '12.5x', 1, '12.5x'],
  ])('of %i / %i take the price "%s" by %i to "%s"', (priceTick, locator, price, direction, expected) => {
    const { form } = openForm('BUY', { 48: priceTick, 399: locator });
    form.SelPrice = price;
    form.AddSubPrice(direction, 1);
    expect(form.SelPrice).toBe(expected);
  });

  // On NSE a step is one lot; on MCX it is 1 whatever the lot, so 3 becomes 4 with a lot of 100. A
  // step down from the least quantity stays there and raises an alert; undefined in the last
  // column means no alert.
  it.each([
    ['NSE', 'EQUITIES', 1, '', 'add', 1, undefined],
    ['NSE', 'EQUITIES', 1, 1, 'remove', 1, '1'],
    ['NSE', 'FUTIDX', 50, 100, 'remove', 50, undefined],
    ['NSE', 'FUTIDX', 50, 50, 'remove', 50, '50'],
    ['MCX', 'FUTCOM', 100, 3, 'add', 4, undefined],
    ['MCX', 'FUTCOM', 100, 1, 'remove', 1, '1'],
  ] as const)(
    'on %s %s, lot %i, take %s by "%s" to %i',
    (exchange, instrument, lot, from, step, to, least) => {
      const { form } = openForm('BUY', { 200: exchange, 43: instrument, 47: lot });
      form.SelQty = from;
      form.AddQuantityOnClick(step);
      expect(form.SelQty).toBe(to);
      expect(lastAlert()).toBe(least && `Mimum Lot/Qty Should Be ${least}`);
    },
  );

  // With a lot of 50, 75 becomes 50 while 150 is a multiple and stays. A typed 0 becomes one lot
  // on NSE, but on MCX the quantity kept before the typing returns, here 7.
  it.each([
    ['NSE', 'EQUITIES', 1, '0', '1'],
    ['NSE', 'FUTIDX', 50, '75', '50'],
    ['NSE', 'FUTIDX', 50, '150', '150'],
    ['NSE', 'FUTIDX', '1,250', '1', '1250'],
    ['MCX', 'FUTCOM', 100, '0', '7'],
  ])('on %s %s, lot %s, a typed quantity of %s becomes %s', (exchange, instrument, lot, typed, expected) => {
    const { form } = openForm('BUY', { 200: exchange, 43: instrument, 47: lot });
    form.SelQty = 7;
    form.PreserveOldQty();
    form.SelQty = typed;
    form.checkTypedQuantity();
    expect(String(form.SelQty)).toBe(expected);
  });
});
