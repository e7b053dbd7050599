import { shallowReactive } from 'vue';
import type { fn_NewsResponse } from '@/channel/records/fn_NewsResponse';
import { C_S_NEWS_NORMALNEWS_UNREAD } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';

type Kind = 'News' | 'Recommendation';

interface ScripNews {
  kind: Kind;
  headline: string;
  color: string;
}

/** The latest that came of each kind, by the ISIN that it concerns. */
const latest: Record<Kind, Map<string, ScripNews>> = {
  News: shallowReactive(new Map<string, ScripNews>()),
  Recommendation: shallowReactive(new Map<string, ScripNews>()),
};

/** An indicator has this colour until its news has been looked at, and then the one that the broker sets. */
export const unread = C_S_NEWS_NORMALNEWS_UNREAD;
const colorWhenRead = () => Global.dConfigMaster.CONST_NEWS_READ_INDICATOR_COLOUR ?? '';

/** Of the news that concerns no scrip in particular too; empty until some has come. */
export const generalNews = shallowReactive({ GlobalNewsIndicatorColor: '' });

const showsRecommendations = () => Global.dConfigMaster.VEXTO_MANUALRECOMMENDATION === 'ON';

function take({ OldToken, Active, ISINs, Headline: headline }: fn_NewsResponse): void {
  const kind = OldToken.startsWith('2') ? 'Recommendation' : 'News';
  if (kind === 'News') generalNews.GlobalNewsIndicatorColor = unread;
  else if (!showsRecommendations()) return;
  if (Active !== 'Y') return;
  for (const isin of ISINs) if (isin) latest[kind].set(isin, { kind, headline, color: unread });
}

export const fn_ShowScripNews = logged(take, 'fn_ShowScripNews', 'tr_MarketWatch');

export function newsOf({ ISIN }: fn_Scrip): ScripNews[] {
  return Object.values(latest).flatMap((news) => news.get(ISIN) ?? []);
}

function markRead(kind: Kind, { ISIN }: fn_Scrip): void {
  const news = latest[kind].get(ISIN);
  if (news) latest[kind].set(ISIN, { ...news, color: colorWhenRead() });
}

/** The client has looked at the news about a scrip, or at the news page. */
export function GlobalNewsIndicator(scrip?: fn_Scrip): void {
  if (scrip) markRead('News', scrip);
  else generalNews.GlobalNewsIndicatorColor = colorWhenRead();
}

/** The client has looked at the recommendation on a scrip. */
export function ShowReco(scrip: fn_Scrip): void {
  if (showsRecommendations()) markRead('Recommendation', scrip);
}

/** The next client may have other news. */
export function forgetNews(): void {
  Object.values(latest).forEach((news) => news.clear());
  generalNews.GlobalNewsIndicatorColor = '';
}
