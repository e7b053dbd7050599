import {
  C_V_ALLOWED_NEWS_CAT,
  C_V_TAG_MKTSEGID,
  C_V_TAG_SCRIPTOKEN,
  C_V_TAG_SI_TEMPLATEID,
} from '@/core/constants';
import { Global } from '@/core/Global';
import type { ListSource } from '@/core/lists/FetchedList';

/** One piece of advice on a scrip. */
export interface RecommendationLine {
  id: string;
  text: string;
  enteredTime: string;
  /** Address of the research note. */
  note: string;
  price: string;
  side: 'BUY' | 'SELL';
}

export interface Recommendation {
  id: string;
  scripName: string;
  /** As the server gives it: the segment's mapped id. */
  mappedSegmentId: string;
  token: string;
  kind: 'Long Call' | 'Short Call';
  lines: RecommendationLine[];
}

interface RecommendationRow {
  sRecoId: string;
  sScripDesc: string;
  nMarketSegmentId: number;
  nToken: number;
  /** Markup that holds a `recochild` for each line, with its facts as attributes. */
  sRecoDetails: string;
}

/** The markup comes from outside: it is read in a document of its own, where nothing runs or loads. */
function readRecommendation(row: RecommendationRow): Recommendation {
  const { body } = new DOMParser().parseFromString(row.sRecoDetails, 'text/html');
  const children = [...body.querySelectorAll(':scope > * recochild')];
  const value = (child: Element | undefined, name: string) => child?.getAttribute(name) ?? '';
  return {
    id: String(row.sRecoId),
    scripName: row.sScripDesc,
    mappedSegmentId: String(row.nMarketSegmentId),
    token: String(row.nToken),
    kind: value(children[0], 'slongshort') === 'L' ? 'Long Call' : 'Short Call',
    lines: children.map((child) => ({
      id: value(child, 'srecoid'),
      text: value(child, 'sformattedreco'),
      enteredTime: value(child, 'denteredtime'),
      note: value(child, 'surl'),
      price: value(child, 'enteredprice'),
      side: value(child, 'nbuysell') === '1' ? 'BUY' : 'SELL',
    })),
  };
}

const everything = '-1';

export const recommendations: ListSource<Recommendation> = {
  method: 'GetRecommendations',
  fields: () =>
    Global.User.QCToken
      ? [
          [C_V_TAG_MKTSEGID, everything],
          [C_V_TAG_SCRIPTOKEN, everything],
          [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
          [C_V_ALLOWED_NEWS_CAT, Global.User.NewsCategories],
        ]
      : undefined,
  read({ ResponseStatus, ResponseString }) {
    if (!ResponseStatus) throw new Error('The recommendations were refused');
    const { Table = [] } = JSON.parse(ResponseString ?? '') as { Table?: RecommendationRow[] };
    return Table.map(readRecommendation);
  },
  identityOf: ({ id }) => id,
};
