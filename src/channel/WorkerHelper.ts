/*
 * Passes the channel's records to the app's bus and ties each topic to the type of its record.
 * ChannelResponses is merged into the bus's own Topics, so that publishers and subscribers are
 * checked against the same list. SendMessageToUI hands over the very object it gets, and
 * ResponseStore's records are such objects.
 */
import { toRaw } from 'vue';
import { Global } from '@/core/Global';
import type { Topics } from '@/core/TopicBus';
import type { fn_AppInfoResponse } from './records/fn_AppInfoResponse';
import type { fn_BestFiveResponse } from './records/fn_BestFiveResponse';
import type { fn_ExchangeStaticticsResponse } from './records/fn_ExchangeStaticticsResponse';
import type { fn_IndexDetailsResponse } from './records/fn_IndexDetailsResponse';
import type { fn_IndexInfoResponse } from './records/fn_IndexInfoResponse';
import type { fn_MarketStatusResponse } from './records/fn_MarketStatusResponse';
import type { fn_MostActiveResponse } from './records/fn_MostActiveResponse';
import type { fn_MultiTouchLineResponse } from './records/fn_MultiTouchLineResponse';
import type { fn_NewsResponse } from './records/fn_NewsResponse';
import type { fn_OnlineResponse } from './records/fn_OnlineResponse';
import type { fn_TERResponse } from './records/fn_TERResponse';
import type { fn_TopGainerResponse } from './records/fn_TopGainerResponse';
import type { fn_TradeTickerResponse } from './records/fn_TradeTickerResponse';

/** What the channel publishes, by topic. */
export interface ChannelResponses {
  /**
   * Touch lines and last prices both come on this topic, so a subscriber tells them apart by
   * Scrip.
   */
  MTLRES: fn_MultiTouchLineResponse;
  OLRES: fn_OnlineResponse;
  B5RES: fn_BestFiveResponse;
  TRADETICKERRES: fn_TradeTickerResponse;
  INDEXINFORES: fn_IndexInfoResponse;
  TGLRES: fn_TopGainerResponse;
  MASRES: fn_MostActiveResponse;
  MKTSTATUSRES: fn_MarketStatusResponse;
  AIRES: fn_AppInfoResponse;
  NEWSRES: fn_NewsResponse;
  INDEXDETAILSRES: fn_IndexDetailsResponse;
  TERRES: fn_TERResponse;
  ESRES: fn_ExchangeStaticticsResponse;
}

/**
 * Because of this merging a new topic needs a line in ChannelResponses and nothing else to be
 * known to the bus.
 */
declare module '@/core/TopicBus' {
  interface Topics extends ChannelResponses {}
}

/** Read for every price, which must not cost a template's tracking. */
const untracked = toRaw(Global);

/** The channel's only way out: records for the screens. */
export const WorkerHelper = {
  // The bus is looked up at each call, so one that is put into Global later is used as well.
  SendMessageToUI<Name extends keyof ChannelResponses>(topic: Name, record: Topics[Name]): void {
    untracked.pubsub.publish(topic, record);
  },
};
