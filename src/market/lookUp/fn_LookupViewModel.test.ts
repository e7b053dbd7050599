/*
 * Drives the symbol search against a fake service whose replies each test releases by hand, so
 * that their order can be chosen. Typing through the model leaves a pending reply in a map under
 * the typed text. The test then hands that reply its records and reads the lists and state that
 * the model shows. A fresh model and an empty map for each test keep replies from leaking between
 * them.
 */
import { beforeEach, expect, it } from 'vitest';
import type { fn_WCFComm } from '@/channel/fn_WCFComm';
import type { WebServiceResponse } from '@/core/request';
import { marketItemservice } from '@/core/services/marketItemservice';
import { ViewGlobal } from '@/core/ViewGlobal';
import { settled, startWithFakeServices } from '@/testing/fakeServices';
import { expiriesOf } from '@/trading/contracts/FoundScrip';
import { fn_LookupViewModel } from './fn_LookupViewModel';

/**
 * Builds one reply record of 26 fields joined by "|", with the mapped segment last.
 */
const record = (token: number, symbol: string, kind = 'EQUITIES', mapped = 1) =>
  [token, symbol, 'XX', '', '', 'EQ', kind, 'ABC INDUSTRIES (INDIA) LTD.', 1, 5, 0, '', '', 0, 0, 0, 0, 0, 0]
    .concat('', '', 1, 1, 1, 1, mapped)
    .join('|');

let replies: Map<string, (text: string) => void>;
let model: fn_LookupViewModel;

beforeEach(() => {
  replies = new Map();
  // The reply has to repeat the id that came in field 32, before the first "$". Empty records
  // stand for a failed request, while a single space is a successful reply that holds nothing.
  startWithFakeServices().answer('GetUniversalLookUpForKova', (text) => {
    const [, typed = '', id = ''] = /31=([^|]*).*32=(\d+)/.exec(text) ?? [];
    return new Promise<WebServiceResponse>((resolve) =>
      replies.set(typed, (records) =>
        resolve(
          records ? { ResponseStatus: true, ResponseString: `${id}$${records}` } : { ResponseStatus: false },
        ),
      ),
    );
  });
  ViewGlobal.MarketDataService = new marketItemservice(() => Promise.resolve({} as fn_WCFComm));
  model = new fn_LookupViewModel();
});

async function type(text: string): Promise<void> {
  model.symbol = text;
  model.GetSymbolForSearchText();
  await settled();
}

const found = () => model.scripObjectList.map(({ scrip }) => scrip.Symbol);

it('searches for a text without what could add a field to the request', async () => {
  await type('M=|39=1/M');
  expect([...replies.keys()]).toEqual(['M391M']);
});

// A single letter sends no request, so only AB and AC wait for replies. AB is answered after AC
// and must change nothing, and the damaged record is dropped without losing its neighbours.
it('shows what the last text has found, however late the others are answered', async () => {
  for (const text of ['A', 'AB', 'A', 'AC']) await type(text);
  expect([[...replies.keys()], model.state]).toEqual([['AB', 'AC'], 'loading']);
  replies.get('AC')!(`${record(2, 'ACORN')}#damaged|record$${record(1, 'ACE', 'EQUITIES', 8)}`);
  await settled();
  replies.get('AB')!(record(3, 'ABBEY'));
  await settled();
  expect(found()).toEqual(['ACE', 'ACORN']);
  expect(model.scripObjectList[0]!.scrip).toMatchObject({
    SecurityDesc: 'Abc Industries (India) Ltd.',
    DecimalLocator: '100',
    ScripDet: { MktSegId: 3, Token: '1' },
  });

  // Earlier results stay on show while the next search is pending, and go only when its reply
  // proves empty.
  await type('ACX');
  expect(found()).toEqual(['ACE', 'ACORN']);
  replies.get('ACX')!(' ');
  await settled();
  expect([found(), model.state]).toEqual([[], 'empty']);
});

it('shows the contracts of a symbol once and together, however they are written', async () => {
  // Four fields are replaced by four, so the later ones keep their places.
  const option = (token: number, symbol: string, strike: string, expiry: string) =>
    record(token, symbol, 'OPTIDX', 2).replace('XX|||EQ', `CE|${strike}|${expiry}|XX`);
  const [near, far, other] = [
    option(1, 'NIFTY', '2480000', '28Jan2027'),
    option(2, 'NIFTY', '24900.00', '25FEB2027'),
    option(3, 'BANKNIFTY', '5100000', '28Jan2027'),
  ];
  await type('NIFTY');
  // Contract 2 comes in both parts of the reply but is shown once. A strike of 2480000 is read as
  // 24800, while 24900.00, which has a decimal point, is taken as it stands.
  replies.get('NIFTY')!(`${near}#${far}#${option(4, 'NIFTY', '2490000', '28JAN2027')}$${far}#${other}`);
  await settled();
  const groups = model.scripObjectAggregateList.map(({ Items }) => Items);
  expect(groups.map((group) => group.map(({ token }) => token).join(' '))).toEqual(['2 1 4', '3']);
  expect(groups[0]!.map(({ strike }) => strike)).toEqual([24900, 24800, 24900]);
  // Expiries run by date although the February contract stands first in the group, and 28Jan2027
  // and 28JAN2027 count as one.
  expect(expiriesOf(groups[0]!)).toEqual([
    { id: '28JAN2027', title: "28 JAN'27" },
    { id: '25FEB2027', title: "25 FEB'27" },
  ]);
});

it('says when a search has failed, and when a text is too short', async () => {
  await type('AB');
  replies.get('AB')!('');
  await settled();
  expect(model.state).toBe('failed');
  await type('A');
  expect(model.state).toBe('idle');
});
