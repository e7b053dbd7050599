import { C_V_BSE_CASH, C_V_NSE_CASH, C_V_NSE_DERIVATIVES } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { IsAllowedClientFacility } from '@/core/permissions';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import { GetMappedMarketSegmentId } from '@/trading/methods/segments';
import { askedScrip } from './askedScrip';

/** Where a security trades besides, and how its shares are called there. */
interface Place {
  segment: number;
  series: string;
}
const places = new Map<number, Place>([
  [C_V_NSE_CASH, { segment: C_V_BSE_CASH, series: 'A' }],
  [C_V_BSE_CASH, { segment: C_V_NSE_CASH, series: 'EQ' }],
  [C_V_NSE_DERIVATIVES, { segment: C_V_NSE_CASH, series: 'EQ' }],
]);

const isOnStock = ({ InstrumentName }: fn_Scrip) => ['FUTSTK', 'OPTSTK'].includes(InstrumentName);

/** Everybody may see all prices before login; clients have segments of their own. */
export function isSegmentOffered(segment: number): boolean {
  const mapped = GetMappedMarketSegmentId(segment);
  return !Global.User.QCToken || IsAllowedClientFacility(Global.DeviceType, mapped);
}

const nameOf = (segment: number | string, symbol: string) => `${segment}:${symbol}`;

/** The same security on the other exchange, or the share that a contract is about. */
export class OtherExchange extends ScreenModel {
  /** What a tap leads to; nothing as long as it isn't known. */
  scrip: fn_Scrip | undefined;
  /** All that were on show or found during the visit: the way back asks for nothing. */
  private known = new Map<string, fn_Scrip>();
  private questions = new Questions();

  async look(shown: fn_Scrip): Promise<void> {
    const { Symbol: symbol, InstrumentName, ScripDet } = shown;
    const signal = this.questions.newest();
    this.scrip = undefined;
    this.known.set(nameOf(ScripDet.MktSegId, symbol), shown);
    const place = places.get(Number(ScripDet.MktSegId));
    const isContract = Number(ScripDet.MktSegId) === C_V_NSE_DERIVATIVES;
    if (!place || shown.isIndex || (isContract && !isOnStock(shown)) || !isSegmentOffered(place.segment))
      return;
    const name = nameOf(place.segment, symbol);
    this.scrip = this.known.get(name);
    if (this.scrip) return;
    const instrument = isContract ? 'EQUITIES' : InstrumentName;
    const terms = { segmentId: place.segment, instrument, symbol, series: place.series };
    const found = (await askedScrip('LoadAppScripDetailsForEQ', terms, signal))?.reply?.scrip;
    if (!found) return;
    this.known.set(name, found);
    this.scrip = found;
  }

  release(): void {
    this.questions.drop();
  }
}
