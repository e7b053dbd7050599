import { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import type { ScripId } from '@/channel/ScripMap';
import { isVendorMode } from '@/channel/vendorFeed';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import type { Topics } from '@/core/TopicBus';
import { GetScripDescForMW } from '@/trading/methods/scripDescriptions';
import { PriceList } from '../priceList/PriceList';
import { takePrice } from '../priceList/takePrice';
import { nameForVendor } from '../nameForVendor';
import { type ListedSegment, listedSegments } from './listedSegments';

/** A security as the lists of a segment name it. */
interface ListedScrip {
  ScripDetail: fn_Scrip;
  TradedPrice?: string;
  PrevClosePrice?: string;
  PriceFormat?: number;
  /** What it is listed for, such as "Val: 2,18,64,655". */
  note?: string;
}

/** The topics on which such lists come. */
export type ListTopic = 'TGLRES' | 'MASRES';

/** The lists that the server makes of a segment, such as its gainers. One is on show at a time. */
export interface Listing<Name extends ListTopic> {
  topic: Name;
  /** The first is on show at first. */
  sides: readonly [Side, Side];
  ask(segment: ListedSegment, side: Side): void;
  /** Nothing when the reply is about another list than this one. */
  read(reply: Topics[Name], side: Side): ListedScrip[] | undefined;
  /** A security whose price has moved so no longer belongs to the list. */
  drops?(side: Side, change: number): boolean;
}

export interface Side {
  id: 1 | 2;
  title: string;
}

/** How long an answer may take before the client is told that there is none. */
const patience = 15_000;

/** The securities of a segment that moved or traded most, with live prices. */
export class MoversPanel<Name extends ListTopic> extends PriceList {
  Exchanges: ListedSegment[] = [];
  SelectedExc: ListedSegment | undefined;
  side: Side;
  override readonly movesItself = true;
  private refreshTimer: ReturnType<typeof setInterval> | undefined;
  private patienceTimer: ReturnType<typeof setTimeout> | undefined;
  private listening = '';
  private askedAt = -Infinity;

  constructor(readonly listing: Listing<Name>) {
    super('MTLREQ');
    this.side = listing.sides[0];
  }

  /** While it is on show, the list is asked for again and again. */
  Activate(): void {
    this.Subscribe();
    this.ReinitializeExchange();
    this.listening ||= Global.pubsub.subscribe(this.listing.topic, (_topic, reply) => {
      this.takeReply(reply);
    });
    const period = Global.Constants.C_I_TIMER_PERIOD_IN_MILLISEC;
    clearInterval(this.refreshTimer);
    this.refreshTimer = setInterval(() => this.reload(), period);
    if (this.state !== 'ready' || performance.now() - this.askedAt >= period) this.reload();
  }

  override Deactivate(): void {
    clearInterval(this.refreshTimer);
    clearTimeout(this.patienceTimer);
    if (this.listening) Global.pubsub.unsubscribe(this.listening);
    this.listening = '';
    super.Deactivate();
  }

  /** The segments follow what the user may see; the chosen one stays as long as it is among them. */
  private ReinitializeExchange(): void {
    this.Exchanges = listedSegments();
    const chosen = this.SelectedExc?.ExchangeDesc;
    this.SelectedExc =
      this.Exchanges.find(({ ExchangeDesc }) => ExchangeDesc === chosen) ?? this.Exchanges[0];
  }

  OnExcChange(segment: ListedSegment): void {
    this.SelectedExc = segment;
    this.startAnew();
  }

  choose(id: Side['id']): void {
    if (id === this.side.id) return;
    this.side = this.listing.sides.find((side) => side.id === id)!;
    this.startAnew();
  }

  /** The rows of another list go at once. */
  private startAnew(): void {
    this.show([]);
    this.sorted = undefined;
    this.reload();
  }

  reload(): void {
    clearTimeout(this.patienceTimer);
    if (!this.SelectedExc) {
      this.state = 'ready';
      return;
    }
    this.state = 'loading';
    this.askedAt = performance.now();
    this.patienceTimer = setTimeout(() => (this.state = 'failed'), patience);
    this.listing.ask(this.SelectedExc, this.side);
  }

  /** A late reply about another segment, or the other list, changes nothing. */
  private takeReply(reply: Topics[Name]): void {
    const segment = this.SelectedExc?.MarketSegmentId;
    if (!isVendorMode() && Number(reply.SegmentId) !== segment) return;
    const listed = this.listing.read(reply, this.side);
    const ofSegment = listed?.filter(({ ScripDetail }) => Number(ScripDetail.ScripDet.MktSegId) === segment);
    if (!ofSegment) return;
    clearTimeout(this.patienceTimer);
    if (isVendorMode() && ofSegment.length === 0) {
      // Rows that are on show stay.
      this.state = 'ready';
      return;
    }
    this.showAgain(ofSegment.map(readyScrip));
    for (const scrip of ofSegment) this.takeListedPrice(scrip);
  }

  /** Until its first live price comes, a security has the one that it was listed with. */
  private takeListedPrice({ ScripDetail, note, ...listed }: ListedScrip): void {
    const row = this.rowOf(ScripDetail.ScripDet);
    if (!row) return;
    row.note = note;
    if (row.PercNetChangeRaw !== '') return;
    takePrice(
      row,
      Object.assign(new fn_MultiTouchLineResponse(), {
        LTP: listed.TradedPrice ?? '',
        ClosePrice: listed.PrevClosePrice ?? '',
        PriceFormat: listed.PriceFormat ?? 2,
      }),
    );
  }

  override ReceiveMWResponse(price: fn_MultiTouchLineResponse, scrip: ScripId): void {
    super.ReceiveMWResponse(price, scrip);
    const row = this.rowOf(scrip);
    if (!row || isVendorMode() || !this.listing.drops?.(this.side, Number(row.PercNetChangeRaw))) return;
    this.show(this.MWScripList.filter((other) => other !== row));
  }
}

function readyScrip({ ScripDetail }: ListedScrip): fn_Scrip {
  ScripDetail.MWSecurityDesc = GetScripDescForMW(ScripDetail);
  ScripDetail.Spread = '0';
  if (isVendorMode()) nameForVendor(ScripDetail, ScripDetail.CMOTCode ?? '0');
  return ScripDetail;
}
