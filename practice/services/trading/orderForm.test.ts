/*
 * Tests the services behind the order form: warnings about a scrip, price distances of two
 * products, and the holding of shares for a sale. Each test has a broker of its own, with a
 * session for its first client, and sends its requests as text in the form that the service reads.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { askService } from '@/testing/askService';
import { Global } from '@/core/Global';
import { startWithBroker } from '@/testing/fakeServices';
import { type Broker, startBroker } from '../../broker';

let broker: Broker;

beforeEach(async () => {
  broker = await startBroker({ updatesPerSecond: 0 });
  startWithBroker(broker);
  // The session is opened directly at the broker, without a login request, and its token goes into
  // each request below.
  Global.User.QCToken = broker.sessions.start(broker.clients[0]!, new Date()).token;
});
afterEach(() => broker.stop());

const ask = (service: string, method: string, text: string) => askService(method, text, service);
/**
 * Tag 1 carries the segment and tag 7 the token, which is looked up so that the tests need to know
 * symbols only.
 */
const scrip = (symbol: string, segment: number) =>
  `1=${segment}|7=${broker.market.find(symbol, segment).instrument.token}`;

it.each([
  ['GetBannedScriptsStatus', 'ELMWOOD', 2, '1$D_4_1'],
  ['GetBannedScriptsStatus', 'NIFTY', 2, '0$C'],
  ['GetSettlementTypeStatus', 'ASTERA', 2, 'D_4_1'],
  ['GetGSMGradeCategory', 'FERNHILL', 1, '3|<<Scrip Name>>'],
])('%s warns of %s in segment %i', async (method, symbol, segment, answer) => {
  const reply = await ask(Global.URL_TRADINGWCF, method, `${scrip(symbol, segment)}/${Global.User.QCToken}`);
  expect(reply.ResponseString).toContain(answer);
});

// The mask identifies the product in the reply, at index 16 of the 18 fields.
it.each([
  ['MP', '4'],
  ['B', '8192'],
])('gives the price distances of product %s', async (product, mask) => {
  const request = `${scrip('ASTERA', 1)}|368=${product}|4=${Global.User.QCToken}`;
  const reply = await ask(Global.URL_TRADINGWCF, 'FetchMarginPlusParams', request);
  const fields = reply.ResponseString!.split('|');
  expect([fields.length, fields[0], fields[16]]).toEqual([18, '1', mask]);
});

it('holds the shares that a sale is short of', async () => {
  const { QCToken } = Global.User;
  // Asks anew at each call, as the shortfall is compared before and after the hold.
  const missing = async () => {
    const request = `67=AB1234|5=150|${scrip('BRIGHTWAY', 1)}/${QCToken}`;
    const reply = await ask(Global.URL_PGDPWCF, 'GetDPAutoHoldStockDetails', request);
    const [shares] = (JSON.parse(reply.ResponseString!) as { DPQtyTable: Record<string, string>[] })
      .DPQtyTable;
    return shares!;
  };
  const { PG_QuantityToHold, ISIN } = await missing();
  // A sale of 150 that is short of 50 means that 100 are covered.
  expect(PG_QuantityToHold).toBe('50');
  // The text is encoded as a whole, so the slash before the token stays the only one. Thirteen
  // bars leave twelve empty fields after the client's code.
  const request = (quantity: number) =>
    `${encodeURIComponent(`AB1234${'|'.repeat(13)}Brightway$${ISIN}$${quantity}|KOVA`)}/${QCToken}`;
  expect(await ask(Global.URL_PGDPWCF, 'ProcessDPHoldRequest', request(500))).toMatchObject({
    ResponseStatus: false,
  });
  // The reply is not looked at; the proof is that the shortfall falls to 0.
  await ask(Global.URL_PGDPWCF, 'ProcessDPHoldRequest', request(50));
  expect((await missing()).PG_QuantityToHold).toBe('0');
});
