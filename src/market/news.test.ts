/*
 * Checks how news marks change from unread to read, by feeding reports in through
 * `fn_ShowScripNews` and reading them back with `newsOf`. The news module keeps its state between
 * tests, so each one starts by forgetting it.
 */
import { beforeEach, expect, it } from 'vitest';
import { fn_NewsResponse } from '@/channel/records/fn_NewsResponse';
import { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { startWithFakeServices } from '@/testing/fakeServices';
import { fn_ShowScripNews, forgetNews, generalNews, GlobalNewsIndicator, newsOf, ShowReco } from './news';

const alpha = Object.assign(new fn_Scrip(), { ISIN: 'INE1' });
/**
 * The first digit of `OldToken` decides the kind: '13' is news, '23' a recommendation.
 */
const report = (OldToken: string, Headline: string, ISINs = ['INE1', 'INE2']) =>
  fn_ShowScripNews(Object.assign(new fn_NewsResponse(), { OldToken, Headline, ISINs, Active: 'Y' }));
const marks = () => newsOf(alpha).map(({ headline, color }) => `${headline}: ${color}`);

beforeEach(() => {
  startWithFakeServices();
  Global.dConfigMaster.CONST_NEWS_READ_INDICATOR_COLOUR = 'gray';
  forgetNews();
});

it('marks the scrips that news is about until the client has looked at it', () => {
  report('13', 'Old');
  report('13', 'New');
  // Without an ISIN a report reaches no scrip, so 'New' stays the latest for `alpha`.
  report('13', 'Elsewhere', ['']);
  expect([marks(), generalNews.GlobalNewsIndicatorColor]).toEqual([['New: 1'], '1']);
  GlobalNewsIndicator(alpha);
  expect([marks(), generalNews.GlobalNewsIndicatorColor]).toEqual([['New: gray'], '1']);
  GlobalNewsIndicator();
  expect(generalNews.GlobalNewsIndicatorColor).toBe('gray');
});

it('recommendations have marks of their own, where the broker gives any', () => {
  report('23', 'Buy');
  expect(marks()).toEqual([]);
  Global.dConfigMaster.VEXTO_MANUALRECOMMENDATION = 'ON';
  // The first report was discarded rather than held back, so it has to come again once
  // recommendations are on.
  report('23', 'Buy');
  GlobalNewsIndicator(alpha);
  expect([marks(), generalNews.GlobalNewsIndicatorColor]).toEqual([['Buy: 1'], '']);
  ShowReco(alpha);
  expect(marks()).toEqual(['Buy: gray']);
});
