/*
 * Follows one option from opening its details to closing them. The broker's answer is held back,
 * so the test can publish a spot price and choose another contract while the strikes are still
 * awaited.
 */
import { beforeEach, expect, it } from 'vitest';
import { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { Global } from '@/core/Global';
import type { WebServiceResponse } from '@/core/request';
import { openDialogs } from '@/core/services/dialogs';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { FoundScrip } from '@/trading/contracts/FoundScrip';
import { ContractDetails } from './ContractDetails';

/**
 * The value '26000' is the token under which the price of the underlying is published later on.
 */
const option = (token: number, strike: string, type: string) =>
  FoundScrip.of(
    [token, 'NIFTY', type, strike, '28JAN2027', 'XX', 'OPTIDX', 'NIFTY', 75, 5, 100, '', '26000']
      .concat(Array<string>(12).fill('0'), '2')
      .join('|'),
  )!;

let services: FakeServices;
/**
 * Receives the resolver of the latest request, which leaves the moment of the answer to the test.
 */
let reply: (reply: WebServiceResponse) => void;

beforeEach(() => {
  openDialogs.length = 0;
  services = startWithFakeServices().answer(
    'LoadScripExpDateNStrikePriceForAppSymbollookup',
    () => new Promise((resolve) => (reply = resolve)),
  );
  Global.User.QCToken = 'token';
});

it('every choice leads to one contract, and the strikes that the broker adds change none', async () => {
  const found = [option(1, '24800.00', 'CE'), option(2, '24900.00', 'CE'), option(3, '24800.00', 'PE')];
  const details = new ContractDetails(found[0]!, found);
  details.open();
  await settled(20);
  expect(services.sent('LoadScripExpDateNStrikePriceForAppSymbollookup')).toEqual([
    '5015=HTML5|1=2|43=OPTIDX|31=NIFTY|33=28JAN2027|35=CE',
  ]);
  const price = Object.assign(new fn_MultiTouchLineResponse(), { LTP: '24950.50' });
  price.Scrip = { MktSegId: 1, Token: '26000', MapMktSegId: '', IsGlobal: '0' };
  Global.pubsub.publish('MTLRES', price);
  await settled();
  // Chosen before the answer comes, so the new strikes must leave token 2 selected.
  details.chooseContract(found[1]!);
  reply({
    ResponseStatus: true,
    ResponseString: '28JAN2027|25FEB2027$28JAN2027|1-24800.00|9-25000.00#25FEB2027|7-24700.00|8-25100.00$CE',
  });
  await settled(20);
  expect([details.SpotPrice, details.SelScripObject.Token]).toEqual(['24950.50', '2']);
  // Only 25000 is new for January: token 1 was already found, and the two February contracts
  // belong to another expiry.
  expect(details.strikes.map(({ strike }) => strike)).toEqual([24800, 24900, 25000]);

  // No such strike in February: the highest below the spot price takes its place.
  details.SelectionChangeExpiryOptionType('25FEB2027', 'CE');
  // The strike of 24900 is not offered in February. Of 24700 and 25100 only the first lies below
  // 24950.50.
  expect(details.SelScripObject).toMatchObject({ Token: '7', StrikePrice: '24700.00', OptionType: 'CE' });
  details.closeModal();
  expect(openDialogs).toEqual([]);
});
