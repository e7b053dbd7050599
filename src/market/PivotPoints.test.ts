/*
 * Runs LoadPPW against faked services and checks the state, the formatted central pivot and the
 * one request sent for each kind of reply.
 */
import { expect, it } from 'vitest';
import { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { settled, startWithFakeServices } from '@/testing/fakeServices';
import { PivotPoints } from './PivotPoints';

const day = (nMarketSegmentId: number, PrevHigh: string) => ({
  nToken: 22,
  nMarketSegmentId,
  PrevOpen: '100',
  PrevHigh,
  PrevLow: '99.90',
  PrevClose: '100.40',
});

// The first pivot is (101.50 + 99.90 + 100.40) / 3 = 100.60. Picking the row of segment 1 by its
// token alone would give 116.77.
it.each([
  ['of this scrip', { Table: [day(1, '150'), day(8, '101.50')] }, 'ready', '100.60'],
  ['in grouped digits', { Table: [day(8, '1,101.50')] }, 'ready', '433.93'],
  ['of others only', { Table: [day(1, '150')] }, 'empty', '0.0000'],
  ['of a scrip without trades', { Table: [day(8, '')] }, 'empty', '0.0000'],
  ['of nothing', 'damaged', 'failed', '0.0000'],
])('a reply with the previous day %s', async (_, reply, state, pivot) => {
  const services = startWithFakeServices();
  // The text 'damaged' becomes a lone "{", on which JSON.parse throws; the other replies pass
  // through unchanged.
  const ResponseString = JSON.stringify(reply).replace('"damaged"', '{');
  services.answer('GetPivotPointDataForZentra', { ResponseStatus: true, ResponseString });
  Object.assign(Global.User, { UserId: 'AB1234', UserCode: '7', QCToken: 'token' });
  const scrip = new fn_Scrip();
  Object.assign(scrip.ScripDet, { MktSegId: 3, MapMktSegId: '8', Token: '22' });
  const points = new PivotPoints(scrip);
  points.LoadPPW();
  // LoadPPW is not awaited, so its request and reply need these turns to finish.
  await settled(20);
  expect([points.state, points.points.PivotPoint]).toEqual([state, pivot]);
  expect(services.sent('GetPivotPointDataForZentra')).toEqual(['67=AB1234|397=7|5015=HTML5|8=22']);
});
