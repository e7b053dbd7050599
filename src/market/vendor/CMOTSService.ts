import { fn_MostActiveResponse } from '@/channel/records/fn_MostActiveResponse';
import { fn_TopGainerResponse } from '@/channel/records/fn_TopGainerResponse';
import { Global } from '@/core/Global';
import { Questions } from '@/core/Questions';
import { moversOf } from './movers';
import { PriceFeed } from './PriceFeed';

/**
 * The market-data vendor as a source of prices before login. What it says is published on the topics of the broker's
 * own prices, so that screens read both alike. For all else that it knows see `vendor`.
 */
export class CMOTSService extends PriceFeed {
  getTopGainners(exchange: string, instrument: string, segment: number): Promise<void> {
    return publishTopGainers('gainers', exchange, instrument, segment);
  }

  getTopLosers(exchange: string, instrument: string, segment: number): Promise<void> {
    return publishTopGainers('losers', exchange, instrument, segment);
  }

  getMASByVolume(exchange: string, instrument: string, segment: number): Promise<void> {
    return publishMostActive('volume', exchange, instrument, segment);
  }

  getMASByValue(exchange: string, instrument: string, segment: number): Promise<void> {
    return publishMostActive('value', exchange, instrument, segment);
  }
}

/** An answer doesn't say what it is about: only that to the last question is told, of gainers and losers as of others. */
const questions = new Questions();

/** Losers come as the gainers do: screens know which of them they have asked for. */
async function publishTopGainers(
  ranking: 'gainers' | 'losers',
  exchange: string,
  instrument: string,
  segment: number,
): Promise<void> {
  const movers = await moversOf(ranking, { exchange, instrument, segment }, questions.newest('TGLRES'));
  if (!movers) return;
  const reply = new fn_TopGainerResponse();
  const NoOfRecords = String(movers.recordcount);
  Global.pubsub.publish(
    'TGLRES',
    Object.assign(reply, { NoOfRecords, ResponseType: '1', SegmentId: '', TopGainerData: movers.rows }),
  );
}

async function publishMostActive(
  ranking: 'volume' | 'value',
  exchange: string,
  instrument: string,
  segment: number,
): Promise<void> {
  const movers = await moversOf(ranking, { exchange, instrument, segment }, questions.newest('MASRES'));
  if (!movers) return;
  const reply = new fn_MostActiveResponse();
  const NoOfRecords = String(movers.recordcount);
  Global.pubsub.publish(
    'MASRES',
    Object.assign(reply, { NoOfRecords, SegmentId: '', MostActiveData: movers.rows }),
  );
}
