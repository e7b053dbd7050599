/*
 * Feeds replies straight into the model's handler, with no service behind it, and checks the list
 * in `Global.MTimings` after an empty reply and again after two equal ones handled by two models.
 */
import { beforeEach, expect, it } from 'vitest';
import { Global } from '@/core/Global';
import { fn_ExchangeTimeModel } from './fn_ExchangeTimeModel';

beforeEach(() => (Global.MTimings = []));

it('keeps the trading hours for every later screen, and nothing of an empty reply', () => {
  const model = new fn_ExchangeTimeModel();
  model._responseTime({ ResponseStatus: true, ResponseString: '' });
  expect(Global.MTimings).toEqual([]);

  const reply = { ResponseStatus: true, ResponseString: 'NSE|9:15|15:30|16:00|8:45$MCX|9:00|23:30' };
  // Another screen has asked before this answer came.
  for (const asking of [model, new fn_ExchangeTimeModel()]) asking._responseTime(reply);
  // The reply was handled twice and still gives two rows, since each answer replaces the list; MCX
  // has three parts, so its last two fields are undefined.
  expect(Global.MTimings).toEqual([
    { ExchName: 'NSE', NOpen: '9:15', NClose: '15:30', AMOOpen: '16:00', AMOClose: '8:45' },
    { ExchName: 'MCX', NOpen: '9:00', NClose: '23:30', AMOOpen: undefined, AMOClose: undefined },
  ]);
  expect(model.result).toEqual(Global.MTimings);
});
