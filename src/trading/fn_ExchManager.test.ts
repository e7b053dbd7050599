/*
 * Runs the exchange manager as a login leaves it, against fake web services. The login helper
 * fills Global.User, has the manager built from it and returns the instance kept in
 * Global.ExchManager. The tests then follow the data onwards: permissions into masters and pick
 * lists, look-up replies into the rules of an exchange, and status records into rows and texts.
 * Requests run asynchronously, so tests that count them or read their results wait for settled()
 * first.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { fn_HashTable } from '@/core/fn_HashTable';
import { Global } from '@/core/Global';
import { settled, startWithFakeServices } from '@/testing/fakeServices';
import type { OrderValue } from './exchanges/ExchangeRules';
import type { fn_ExchManager } from './fn_ExchManager';
import { fn_InitializeExchManager } from './fn_InitializeExchManager';

let services: ReturnType<typeof startWithFakeServices>;
beforeEach(() => (services = startWithFakeServices()));

/** Logs a client in who may see and order in these segments. */
function login(seen: string, traded = seen, products = ''): fn_ExchManager {
  // These fields must be set before the manager is built, since its masters are computed from them
  // once and not on later reads. What may be seen goes to ExchangeAllowedVal, what may be ordered
  // to LoginAllowedVal.
  Object.assign(Global.User, {
    ExchangeAllowedVal: seen,
    LoginAllowedVal: traded,
    OEProductString: products,
    UserCode: '1001',
    QCToken: 'token',
  });
  fn_InitializeExchManager();
  return Global.ExchManager!;
}

/**
 * The page id for which PopulateExchanges and PopulateInstrument narrow their answer to what can
 * be ordered.
 */
const orderEntry = 13;
const failures = () => services.sent('LogError').length;

describe('after login', () => {
  it('the masters follow what the client may see and order', () => {
    const manager = login('2$17$13$15$', '2$34', '2:INTRADAY$CARRYFORWARD$BRACKET ORDER;2:INTRADAY;9');

    // Segment 1 is known but not granted, which gives "OFF"; 6 has no entry at all.
    expect([1, 2, 6].map((id) => manager.LoginAllowed.getItem(id))).toEqual(['OFF', 'ON', undefined]);
    // The first two lists come from the segments to order in, 2 and 34, the look-up lists from
    // those to see. Names don't follow the order of the login text: 17 comes before 15 there, yet
    // DSE stands after MSE.
    expect(manager.ExchangeMaster.items).toEqual({
      Exchange: ['NSE', 'ICEX'],
      DERIVATIVES: ['NSE', 'ICEX'],
      LOOKUP: ['NSE', 'MSE', 'DSE', 'NSECDS'],
      LOOKUPDERV: ['NSE', 'NSECDS'],
    });
    // Four segments were granted but six mapped ids are on, because underlying markets are added.
    expect(manager.AllowedSegments.keys()).toEqual(['1', '2', '512', '2048', '2049', '8192']);
    expect(manager.ExchangeAllowedWithNames.getItem(2)).toBe('NSE DERIVATIVES');
    // The later entry for segment 2 replaces the first, and the entry "9", which has no product
    // part, stays as a key without a value.
    expect(manager.ProductTypeMaster.items).toEqual({ 2: 'INTRADAY', 9: undefined });
    expect(manager.PopulateExchanges(orderEntry)).toEqual(['NSE', 'ICEX']);
    expect(manager.PopulateInstrument('NSE', orderEntry)).toEqual(['FUTIDX', 'FUTSTK', 'OPTIDX', 'OPTSTK']);
    // Any page but order entry gets the unfiltered list, so EQUITIES shows up although segment 1
    // can't be ordered in.
    expect(manager.PopulateInstrument('NSE', 14)).toContain('EQUITIES');
  });

  it.each<[string, string, Record<string, string>, string]>([
    ['NSE', '1$2', { VERSION_IS_SP16B_DECODED: 'OFF' }, 'EQUITIES FUTIDX FUTIVX FUTSTK OPTIDX OPTSTK'],
    ['MSE', '15$11', {}, 'EQUITIES FUTCUR FUTIRF CUR'],
    [
      'MSE',
      '11',
      { MCXSX_OPTCUR_ACTIVE: 'ON', MCXSX_FUTINT_ACTIVE: 'ON' },
      'FUTCUR FUTIRF FUTINT OPTCUR CUR',
    ],
    ['NSEL', '9', {}, 'SPTCOM'],
    ['NSEL', '9', { INTEGRATED_MANAGER_B2: 'ON' }, 'SPTCOM FUTCOM AUCBI AUCSO AUCTBI AUCTSO'],
    ['NCDEX', '7', {}, 'FUTCOM COMDTY OPTFUT FUTIDX'],
    ['NSECOMM', '19', {}, 'COM FUTBLN'],
  ])('%s offers instruments of segments %s with %o', (exchange, segments, settings, instruments) => {
    // The switches have to be set before login, which builds the instrument lists.
    Object.assign(Global.dConfigMaster, settings);
    expect(login(segments).PopulateInstrument(exchange, orderEntry)).toEqual(instruments.split(' '));
  });

  it('a segment without products offers none, and orders for many scrips no bracket orders', () => {
    const manager = login('1$2', '1$2', '1:MARGIN$DELIVERY$BRACKET ORDER');
    expect(manager.PopulateProductTypes('NSE', 1)).toEqual(['MARGIN', 'DELIVERY', 'BRACKET ORDER']);
    expect(manager.PopulateProductTypes('NSE', 1, true)).toEqual(['MARGIN', 'DELIVERY']);
    // Segment 2 may be traded, but the product text names segment 1 only.
    expect(manager.PopulateProductTypes('NSE', 2)).toEqual([]);
    expect(manager.PopulateValidity('NSE', 1)).toEqual(['DAY', 'IOC']);
  });

  it('a client who may order nowhere has neither masters nor rules', () => {
    const manager = login('1', '');
    expect([manager.ExchangeMaster.Count(), manager.ExchInLOT.length]).toEqual([0, 0]);
    // With ExchInLOT empty, isInLots is false for any id, so the caption falls back to 'Qty'.
    expect(manager.GetQtyLotCaption(5)).toBe('Qty');
    expect(manager.GetMarketSegmentId('NSE', 'EQUITIES')).toBeUndefined();
  });

  it('an order on an exchange without rules is refused, and logged', async () => {
    const manager = login('21$25');
    const nothing = new fn_HashTable<OrderValue>();
    // True means that the order is refused. DGCX has no rules, so ValidateOrder logs that, clears
    // earlier errors and adds its own, which leaves the single 'OrderEntry' key.
    expect(manager.ValidateOrder('BFX', nothing)).toBe(true);
    expect(manager.ValidateOrder('DGCX', nothing)).toBe(true);
    expect(Global.Validations.errorList.keys()).toEqual(['OrderEntry']);
    await settled();
    expect(failures()).toBe(1);
  });

  it('the preferences arrive by segment; a refusal leaves none', async () => {
    login('1');
    await settled();
    expect(services.sent('GetUserPreferencesForApp')).toEqual(['397=1001|5015=HTML5']);
    expect(Global.User.OrderPrefDic).toBeUndefined();

    // The second case has no preferred value, so undefined is expected. JSON.stringify also drops
    // the undefined watch list from its row.
    for (const [sDefaultWatchList, preferred] of [
      ['7', [{ nDefaultProfileId: '7' }]],
      [undefined],
    ] as const) {
      const Table = [
        { sExchangeName: '1', sDefaultWatchList, sProductType: 'MARGIN' },
        { sExchangeName: '1', sDefaultWatchList: '8', sProductType: 'DELIVERY' },
      ];
      const ResponseString = JSON.stringify({ Table });
      services.answer('GetUserPreferencesForApp', { ResponseStatus: true, ResponseString });
      login('1');
      await settled();
      // Two rows share segment 1. The last one decides the product type, while the watch list
      // comes from the first: 7 and not 8, and nothing when the first row lacks it.
      expect(Global.User.OrderPrefDic!.getItem(1)!.sProductType).toBe('DELIVERY');
      expect(Global.User.MarketWatchPerfDetails).toEqual(preferred);
    }
  });
});

describe('scrip look-ups', () => {
  it('files lists with the rules of the exchange asked about, and nothing of a refused reply', () => {
    const manager = login('1$2');
    // Asked only so that ExchName becomes NSE; the Fill methods file their lists under that name.
    manager.GetExpiryDatesAndoptionType('NSE', 2, 'OPTIDX', 'NIFTY', () => undefined);
    const rules = manager.GetCurrentExchange('NSE')!;
    const reply = (ResponseString: string) => ({ ResponseStatus: true, ResponseString });

    expect(manager.FillSeries(reply('EQ#BE#EQ'))).toEqual(['EQ', 'BE', 'EQ']);
    // Splitting gives expiries a, a, b and types CE, PE, CE; repeats are dropped from each list.
    // Series above keep theirs.
    expect(manager.FillExpDateNOptionType(reply('a|CE#a|PE#b|CE'))).toEqual({
      ED: '["a","b"]',
      OT: '["CE","PE"]',
    });
    expect(manager.FillStrikePrice(reply('100#200#100'))).toEqual(['100', '200']);

    const refused = { ResponseStatus: false, ResponseString: 'Server busy' };
    expect(manager.FillSeries(refused)).toBeUndefined();
    expect(manager.FillExpDateNOptionType(refused)).toBeUndefined();
    expect(manager.FillStrikePrice(refused)).toBeUndefined();
    // A refused reply returns before anything is assigned, so the earlier lists survive.
    expect([rules.ArrSeries, rules.ArrExpiryDate, rules.ArrStrikePrice]).toEqual([
      ['EQ', 'BE', 'EQ'],
      ['a', 'b'],
      ['100', '200'],
    ]);
  });
});

describe('market status', () => {
  it('streams from the rules into the rows and the texts that orders read', () => {
    const manager = login('1$3$4');
    manager.FillMarketStatus('1', '1', '1');
    manager.FillMarketStatus('1', '7', '1');
    manager.FillMarketStatus('3', '12', '1');
    // No exchange is found for segment 77, so the record is dropped without an error.
    manager.FillMarketStatus('77', '1', '1');
    expect(manager.PopulateMarketStatusDictionary(2, '')).toEqual([
      { Exchange: 'NSE CASH', Status: 'AMO', Color: 'Exchange_tile AMO' },
      { Exchange: 'BSE CASH', Status: 'Unavailable', Color: 'Exchange_tile UNAV' },
      { Exchange: 'BSE Special PreOpen', Status: 'Matching Open', Color: 'Exchange_tile OPEN' },
      { Exchange: 'BSE DERIVATIVES', Status: 'Unavailable', Color: 'Exchange_tile UNAV' },
    ]);
    // Segment 2 has had no record and stays "-", while 6, which has no status here, reads 'OPEN'.
    expect(['1', 2, 6].map((id) => manager.GetMktStatus(id))).toEqual(['AMO', '-', 'OPEN']);
  });

  it('takes the table of refresh mode, where special pre-open sessions have keys of their own', () => {
    const manager = login('15$19$3');
    // Keys aren't plain segment ids here: 19 carries the special pre-open session of BSE, and
    // NSECOMM, whose segment id is 19, is found under 91. MSE has no such session in the table,
    // hence its "-".
    const table = new fn_HashTable({ 15: 'Pre Open', 91: 'Open', 19: 'SPOS Open', 3: 'Close' });
    const rows = manager.PopulateMarketStatusDictionary(1, table);
    expect(rows.map(({ Exchange, Status }) => [Exchange, Status])).toEqual([
      ['BSE CASH', 'Close'],
      ['BSE Special PreOpen', 'SPOS Open'],
      ['MSE EQ', 'Pre Open'],
      ['MSE EQ Special PreOpen', '-'],
      ['NSECOMM', 'Open'],
    ]);
    expect(manager.GetCurrentExchange('BSE')!.sBSESPOSStatus).toBe('SPOS Open');
  });
});

it('offers exchanges and instruments in the order of the pickers', () => {
  Global.dConfigMaster.MCXSX_OPTCUR_ACTIVE = 'ON';
  // Pairs come in picker order, not login order. Segment 2 gives two pairs with one mapped id, 3
  // maps to 8, 11 to 1024, and 17 adds none.
  const pairs = login('17$11$3$2').GetExcInstWithMappedSegmentId();
  expect(pairs.map((pair) => [pair.MappedExcInstName, pair.MappedMarketSegmentId])).toEqual([
    ['NSE FUT', 2],
    ['NSE OPT', 2],
    ['BSE E', 8],
    ['MSE F CUR', 1024],
    ['MSE O CUR', 1024],
  ]);
});
