import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { settled } from '@/testing/fakeServices';
import { lastAlert, openForm, startTrading, tick } from '@/testing/orderForm';

let services: ReturnType<typeof startTrading>;
beforeEach(() => (services = startTrading()));

/** Token, lot, tick and locator stand at their places; the rest is empty. */
const scripRecord = (token: string, lot: string, tickSize = '5', locator = '100') =>
  [token, ...Array<string>(7), lot, tickSize, locator, ...Array<string>(14)].join('|');

const answerWith = (ResponseString: string) => ({ ResponseStatus: true, ResponseString });

describe('a form on which the contract is picked', () => {
  const openBlank = () => openForm('BUY', { 9999: 'MANUAL', 31: '', 7: '' }).form;

  it('goes from the symbol to the first contract, and watches its price', async () => {
    services
      .answer('LoadScripExpDateNOptionType', answerWith('28JAN2027|CE#28JAN2027|PE#25FEB2027|CE'))
      .answer('LoadScripStrikePrice', answerWith('24400.00#24500.00'))
      .answer('LoadScripDetailsForOptions', answerWith(scripRecord('12044', '75')));
    const form = openBlank();
    const requests: unknown[] = [];
    Global.pubsub.subscribe('MTLREQ', (_topic, request) => requests.push(request));
    form.SelInstrument = 'OPTIDX';
    form.OnSelInstrumentChange();
    form.SelSymbol = 'NIFTY';
    form.OnSelSymbolChange();
    await vi.waitFor(() => expect(form.SelToken).toBe('12044'));
    await vi.waitFor(() => expect(requests).toHaveLength(1));
    expect(form).toMatchObject({ SelExpire: '28JAN2027', SelStrikePrice: '24400.00', SelOptionType: 'CE' });
    expect(form).toMatchObject({ SelQty: '75', Precision: 2, isMinQtyToShow: true });
    expect(requests).toMatchObject([{ OperationType: 1, ScripList: [{ MktSegId: 2, Token: '12044' }] }]);
    tick(form, { SellPrice: '504.60' });
    expect(form.SelPrice).toBe('504.60');
  });

  it('never takes a late answer for the symbol that stood there before', async () => {
    let answerFirst!: () => void;
    const late = new Promise<void>((resolve) => (answerFirst = resolve));
    services.answer('LoadScripSeries', answerWith('EQ')).answer('LoadScripDetailsForEQ', async (text) => {
      if (text.includes('31=ASTERA')) await late;
      return answerWith(text.includes('31=ASTERA') ? scripRecord('11001', '1') : scripRecord('11002', '1'));
    });
    const form = openBlank();
    for (const [index, symbol] of ['ASTERA', 'BRIGHTWAY'].entries()) {
      form.SelSymbol = symbol;
      form.OnSelSymbolChange();
      await vi.waitFor(() => expect(services.sent('LoadScripDetailsForEQ')).toHaveLength(index + 1));
    }
    await vi.waitFor(() => expect(form.SelToken).toBe('11002'));
    answerFirst();
    await settled(20);
    expect([form.SelSymbol, form.SelToken]).toEqual(['BRIGHTWAY', '11002']);
  });

  it('says that a symbol is unknown, and keeps the chosen product', async () => {
    services.answer('LoadScripSeries', { ResponseStatus: false });
    const form = openBlank();
    form.SelProduct = 'INTRADAY';
    form.SelSymbol = 'NOWHERE';
    form.OnSelSymbolChange();
    await vi.waitFor(() => expect(form.isSymbolUnknown).toBe(true));
    expect([form.SelToken, form.SelProduct]).toEqual(['', 'INTRADAY']);
  });
});

it('an empty reply changes neither token nor lot; zeros in one mean the usual', () => {
  const { form } = openForm();
  form.fn_FillScripDetails(answerWith(''));
  expect([form.SelToken, form.SelMarketLot]).toEqual(['11002', '1']);
  form.fn_FillScripDetails(answerWith(scripRecord('7', '0', '0', '0')));
  expect([form.SelToken, form.SelMarketLot, form.SelPriceTick, form.SelDecimalloc]).toEqual(['7', 1, 1, 100]);
});

it('a form that is left gives its prices back and hears of nothing more', async () => {
  const { form } = openForm();
  await settled();
  const requests: { OperationType: number }[] = [];
  Global.pubsub.subscribe<{ OperationType: number }>('MTLREQ', (_topic, request) => requests.push(request));
  form.DestroyView();
  form.DestroyView();
  const hears = vi.spyOn(form, 'SelPrice', 'set');
  Global.pubsub.publish('MTLRES', {});
  await settled();
  expect(requests.map(({ OperationType }) => OperationType)).toEqual([2]);
  expect(hears).not.toHaveBeenCalled();
});

describe('steps', () => {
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

  it.each([
    ['NSE', 'EQUITIES', 1, '0', '1'],
    ['NSE', 'FUTIDX', 50, '75', '50'],
    ['NSE', 'FUTIDX', 50, '150', '150'],
    ['MCX', 'FUTCOM', 100, '0', '7'],
  ])('on %s %s, lot %i, a typed quantity of %s becomes %s', (exchange, instrument, lot, typed, expected) => {
    const { form } = openForm('BUY', { 200: exchange, 43: instrument, 47: lot });
    form.SelQty = 7;
    form.PreserveOldQty();
    form.SelQty = typed;
    form.checkTypedQuantity();
    expect(String(form.SelQty)).toBe(expected);
  });
});
