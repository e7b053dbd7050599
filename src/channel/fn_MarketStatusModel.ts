import { C_S_REFRESH_MODE, C_S_STREAMING_MODE, C_S_UNAVAILABLE_TEXT } from '@/core/constants';
import { fn_HashTable } from '@/core/fn_HashTable';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { marketOpens } from '@/core/newDay';
import { readTagValues } from '@/core/records';
import { ScreenModel } from '@/core/ScreenModel';
import type { fn_MktStatus } from '@/trading/exchManager/marketStatus';
import type { fn_MarketStatusResponse } from './records/fn_MarketStatusResponse';

declare module '@/core/TopicBus' {
  interface Topics {
    /** The web service has told the status of the markets. */
    GETMKTSTATUS: undefined;
  }
}

const segmentField = '1=';
const [marketType, statusFlag, auctionSession] = ['38', '85', '453'] as const;

/** The first status that is told of a market says nothing of when it has opened. */
const [open, ...unknown] = ['OPEN', '-', C_S_UNAVAILABLE_TEXT.toUpperCase()];

const hasOpened = ({ Exchange, Status }: fn_MktStatus, before: readonly fn_MktStatus[]): boolean => {
  const earlier = before.find((row) => row.Exchange === Exchange)?.Status.toUpperCase();
  return Status.toUpperCase() === open && !!earlier && ![open, ...unknown].includes(earlier);
};

/** Keeps the status of every market that the client may see, for the whole run and across logins. */
export class fn_MarketStatusModel extends ScreenModel {
  /** By name, as the market status screen shows them. */
  MktStatusList: fn_MktStatus[] = [];

  constructor() {
    super();
    Global.pubsub.subscribe('MKTSTATUSRES', (_topic, response) => this.takeResponse(response));
  }

  takeResponse({ ResponseString, ResponseFlag }: fn_MarketStatusResponse): void {
    if (!Global.ExchManager) return;
    if (ResponseFlag !== C_S_REFRESH_MODE) return this.ProcessMarketStatus(ResponseString);
    this.UpdateBindedObj(C_S_REFRESH_MODE, new fn_HashTable(readTagValues(ResponseString)));
    Global.pubsub.publish('GETMKTSTATUS');
  }

  /** Reads a socket's message: each segment is followed by the records of its markets. */
  ProcessMarketStatus(text: string): void {
    let segment = '';
    for (const field of text.split('|')) {
      if (field.startsWith(segmentField)) segment = field.slice(segmentField.length);
      if (!field.includes('$')) continue;
      const record = readTagValues(field, '$');
      Global.ExchManager?.FillMarketStatus(
        segment,
        record[marketType] ?? '',
        record[statusFlag] ?? '',
        record[auctionSession],
      );
    }
    this.UpdateBindedObj(C_S_STREAMING_MODE, '');
  }

  private UpdateBindedObj(mode: number, refreshed: fn_HashTable<string> | ''): void {
    const rows = Global.ExchManager?.PopulateMarketStatusDictionary(mode, refreshed) ?? [];
    if (rows.some((row) => hasOpened(row, this.MktStatusList))) marketOpens();
    this.MktStatusList = rows.sort((one, other) => (one.Exchange < other.Exchange ? -1 : 1));
  }
}

logFailures(fn_MarketStatusModel, 'tr_MarketStatusModel');
