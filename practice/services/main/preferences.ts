import { segmentOf } from '@/core/segmentTable';
import type { Handler } from '../load';

const defaultWatchList = '100';

/** One row a segment that the client trades in. */
export const GetUserPreferencesForApp: Handler = ({ session }) => {
  if (!session) return { ResponseStatus: false };
  const Table = session.client.tradingSegments.map((segment) => ({
    sExchangeName: String(segment),
    sDefaultWatchList: defaultWatchList,
    sProductType: segmentOf(segment)?.kind === 'cash' ? 'DELIVERY' : 'CARRYFORWARD',
    sPrefType: '',
    nProtPerc: 0,
    nDefaultProtPerc: 1,
  }));
  return { ResponseStatus: true, ResponseString: JSON.stringify({ Table }) };
};
