/*
 * Checks how the exchange rules classes turn raw market-status records into the texts a user
 * reads. A record goes in through PopulateMarketStatus as segment id, market type and flag, with a
 * session number for some auctions. The result is read back through GetStatus, GetSPOSStatus or
 * GetAuctionStatusData. An instance keeps what it was told, so within a test the outcome depends
 * on the order of the records.
 */
import { beforeEach, expect, it } from 'vitest';
import { startWithMessageKeys } from '@/testing/exchangeOrders';
import type { ExchangeRulesClass } from './ExchangeRules';
import { fn_BFX } from './fn_BFX';
import { fn_BSE } from './fn_BSE';
import { fn_BSECDX } from './fn_BSECDX';
import { fn_BSECOMM } from './fn_BSECOMM';
import { fn_DSE } from './fn_DSE';
import { fn_ICEX } from './fn_ICEX';
import { fn_MCX } from './fn_MCX';
import { fn_MCXSX } from './fn_MCXSX';
import { fn_NCDEX } from './fn_NCDEX';
import { fn_NSE } from './fn_NSE';
import { fn_NSECOMM } from './fn_NSECOMM';
import { fn_NSEL } from './fn_NSEL';
import { fn_NSEOTS } from './fn_NSEOTS';
import { fn_NSX } from './fn_NSX';
import { fn_UCX } from './fn_UCX';

beforeEach(() => {
  startWithMessageKeys();
});

/** The field that keeps a segment's text, and what a market flag of "0" means there. */
it.each<[ExchangeRulesClass, number, string, string]>([
  [fn_NSE, 1, 'sNSEStatus', 'Pre Open'],
  [fn_NSE, 2, 'sNSEDervStatus', 'Pre Open'],
  [fn_BSE, 3, 'sBSEStatus', 'Pre Open'],
  [fn_BSE, 4, 'sBSEDervStatus', 'Pre Open'],
  [fn_DSE, 17, 'sDSEEQStatus', 'Unavailable'],
  [fn_NSEOTS, 33, 'sNSEOTSStatus', 'Unavailable'],
  [fn_BSECDX, 38, 'sBSECDXStatus', 'Unavailable'],
  [fn_MCXSX, 11, 'sMSXStatus', 'Unavailable'],
  [fn_MCXSX, 15, 'sMCXSXEQStatus', 'Pre Open'],
  [fn_MCXSX, 16, 'sMCXSXFAOStatus', 'Unavailable'],
  [fn_BFX, 25, 'sBFXStatus', 'Unavailable'],
  [fn_NSX, 13, 'sNSXStatus', 'Unavailable'],
  [fn_MCX, 5, 'sMCXStatus', 'Unavailable'],
  [fn_ICEX, 34, 'sICEXStatus', 'Unavailable'],
  [fn_BSECOMM, 18, 'sBSECOMMStatus', 'Unavailable'],
  [fn_NSEL, 9, 'sNSELStatus', 'Unavailable'],
  [fn_NCDEX, 7, 'sNCDEXStatus', 'Unavailable'],
  [fn_NSECOMM, 19, 'sNSECOMStatus', 'Unavailable'],
])('%o tells the status of segment %i', (Rules, segmentId, field, beforeOpen) => {
  const rules = new Rules('');
  // Feeds one record to the shared instance and reads the text back. State carries over between
  // calls, so the expectations below form one sequence.
  const after = (marketType: string, flag: string) => {
    rules.PopulateMarketStatus(String(segmentId), marketType, flag);
    return rules.GetStatus(segmentId);
  };
  // Before the first record the field holds "-" while GetStatus answers 'Unavailable', so the two
  // can't stand in for each other.
  expect([rules[field as 'sText'], rules.GetStatus(segmentId)]).toEqual(['-', 'Unavailable']);
  expect(after('1', '0')).toBe(beforeOpen);
  expect(after('1', '1')).toBe('Open');
  expect(after('7', '1')).toBe('AMO');
  expect(rules[field as 'sText']).toBe('AMO');
  // Flag "0" for market type "7" ends AMO, and the text is 'Open' again, as the last record of
  // market type "1" had left it.
  expect(after('7', '0')).toBe('Open');
  expect(after('1', '4')).toBe('Post Closing');
  expect(after('1', '5')).toBe('Close');
});

it('knows an extended market in NSE derivatives only', () => {
  const nse = new fn_NSE('');
  // Both segments get the same record, yet segment 1 stays 'Unavailable'.
  for (const segment of ['1', '2']) nse.PopulateMarketStatus(segment, '2', '1');
  expect([nse.GetStatus(1), nse.GetStatus('2')]).toEqual(['Unavailable', 'Extended Market']);
});

it('ignores segments that are not its own or have no id', () => {
  const mcx = new fn_MCX('');
  mcx.PopulateMarketStatus('6', '1', '1');
  // Segment 5 belongs to MCX but has had no record, hence 'Unavailable'; ids that MCX doesn't keep
  // give an empty text instead.
  expect([mcx.GetStatus(5), mcx.GetStatus(6), mcx.GetStatus(1)]).toEqual(['Unavailable', '', '']);
  const ucx = new fn_UCX('');
  ucx.PopulateMarketStatus(undefined as never, '1', '1');
  expect([ucx.GetStatus(undefined as never), ucx.sUCXDervNormalMkt]).toEqual(['', '-']);
});

it('tells the special pre-open session', () => {
  const [bse, mse] = [new fn_BSE(''), new fn_MCXSX('')];
  // Market type "12" is where the exchanges part: BSE moves on to matching with flag "1", while
  // MSE with flag "0" still reads 'SPOS Open'.
  const texts = ['10', '12', '13'].map((marketType) => {
    bse.PopulateMarketStatus('3', marketType, '1');
    mse.PopulateMarketStatus('15', marketType, '0');
    return [bse.GetSPOSStatus(), mse.GetSPOSStatus()];
  });
  expect(texts).toEqual([
    ['SPOS Open', 'SPOS Open'],
    ['Matching Open', 'SPOS Open'],
    ['SPOS Close', 'SPOS Close'],
  ]);
});

it('tells the auctions', () => {
  const [nse, mcx, icex] = [new fn_NSE(''), new fn_MCX(''), new fn_ICEX('')];
  nse.PopulateMarketStatus('1', '12', '1', '3');
  nse.PopulateMarketStatus('1', '6', '0');
  mcx.PopulateMarketStatus('5', '9', '1', '4');
  icex.PopulateMarketStatus('34', '9', '1', '4');
  const rows = (rules: typeof nse) =>
    rules
      .GetAuctionStatusData()
      .map((row) => [row.SessionType, row.SessionNumber, row.SessionStatus].join(' '));
  expect(rows(nse)).toEqual(['Call Auction 3 Open', 'Call Auction 2 6 Close']);
  expect(rows(mcx)).toEqual([
    'Auction Buy In - -',
    'Auction Sell Out 4 Open',
    'Auction Trading Buy In - -',
    'Auction Trading Sell out - -',
  ]);
  // The same record that filled this row for MCX, type "9" with session 4, leaves it at its dashes
  // for ICEX.
  expect(rows(icex)[1]).toBe('Auction Sell Out - -');
});
