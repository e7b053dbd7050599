/*
 * Fetches the news rows of the scrip on show and builds the address of the broker's news pages for
 * it. GetNewsData remembers the scrip it was last given, so a call without one asks again for the
 * same scrip; OpenNewsDetail works from that scrip too and does nothing before there is one. Rows
 * and state change together once an answer has come, and release drops the question that is still
 * open.
 */
import * as constants from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { Questions } from '@/core/Questions';
import type { Field } from '@/core/records';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { openWebPage } from '@/login/openWebPage';
import { mappedSegmentIdOnWire } from '@/trading/methods/segments';
import type { InformationState } from './ScripInformation';

export interface NewsRow {
  Headline?: string;
  NewsDate?: string;
  Category?: string;
}

const newsCategoriesTag = 424;
const isShare = ({ ScripDet }: fn_Scrip) =>
  [constants.C_V_NSE_CASH, constants.C_V_BSE_CASH].includes(Number(ScripDet.MktSegId));

/** The news about the scrip on show, for clients who have some kinds of news. */
export class ScripNews extends ScreenModel {
  state: InformationState = 'loading';
  NewsData: NewsRow[] = [];
  private scrip: fn_Scrip | undefined;
  private questions = new Questions();

  static get isAllowed(): boolean {
    return Global.User.QCToken !== '' && Global.User.NewsCategories !== '';
  }

  /** What is there stays until the new is, but for that of another scrip. */
  async GetNewsData(scrip = this.scrip): Promise<void> {
    if (!scrip || !ScripNews.isAllowed) return;
    // The comparisons here and in the next line need the former scrip, so they stand before the
    // assignment below. Going back to 'loading' after a failure matters at the end: a second
    // failure then gives 'failed' again, not 'old'.
    if (scrip !== this.scrip) this.NewsData = [];
    if (scrip !== this.scrip || this.state === 'failed') this.state = 'loading';
    this.scrip = scrip;
    const { User } = Global;
    const fields: Field[] = [
      [constants.C_V_TAG_MKTSEGID, mappedSegmentIdOnWire(scrip.ScripDet.MktSegId)],
      [constants.C_V_TAG_SCRIPTOKEN, scrip.ScripDet.Token],
      ...(isShare(scrip) ? [] : [[constants.C_S_TAG_ASSETTOKEN, scrip.AssetToken] as const]),
      [constants.C_S_TAG_ISIN_NO, scrip.ISIN],
      [constants.C_V_TAG_USERID, User.UserId],
      [constants.C_V_TAG_GROUPID, User.GroupId],
      [newsCategoriesTag, User.NewsCategories],
      [constants.C_V_TAG_SI_TEMPLATEID, User.SITemplateId],
    ];
    const answer = await request('trading', 'GetNewsData', fields, {
      signal: this.questions.newest(),
      withoutToken: true,
      read: ({ ResponseStatus, ResponseString = '' }) => {
        // A refusal has to throw: the answer then comes without a reply, and the rows already
        // there are kept.
        if (!ResponseStatus) throw new Error('The news were refused');
        const { Table1 } = JSON.parse(ResponseString) as { Table1: NewsRow[] };
        return Array.from(Table1);
      },
    });
    if (!answer) return;
    // An empty list is a reply too, so it replaces the rows and counts as 'ready'. Without a
    // reply, 'loading' means that nothing had come for this scrip, hence 'failed'; rows from an
    // earlier answer become 'old'.
    this.NewsData = answer.reply ?? this.NewsData;
    this.state = answer.reply ? 'ready' : this.state === 'loading' ? 'failed' : 'old';
  }

  get hasPage(): boolean {
    return !!Global.dConfigMaster.NEWS_MIS_URL;
  }

  /** The broker's pages with all that is written about the scrip. */
  OpenNewsDetail(): void {
    const { scrip } = this;
    if (!scrip) return;
    const { User, dConfigMaster, ExchManager } = Global;
    const parameters = new URLSearchParams({
      MemberId: '3',
      GroupId: User.GroupId,
      ClientId: User.UserId,
      Token: User.AppSessionId,
      ISIN: scrip.ISIN,
      MA: Object.keys(ExchManager?.ExchangeAllowedWithNames.items ?? {}).join(','),
      MktSeg: String(mappedSegmentIdOnWire(scrip.ScripDet.MktSegId)),
      Tkn: String(scrip.ScripDet.Token),
      AssTkn: String(scrip.AssetToken),
      SCRIP: scrip.MWSecurityDesc,
    });
    openWebPage(`${dConfigMaster.NEWS_MIS_URL}?${parameters}`, 'over the app');
  }

  release(): void {
    this.questions.drop();
  }
}
