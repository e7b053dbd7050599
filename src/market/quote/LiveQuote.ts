import { LiveDepth } from '@/channel/LiveDepth';
import { LivePrices } from '@/channel/LivePrices';
import { isSameScrip } from '@/channel/ScripMap';
import { emptyLevels, type fn_BestFiveResponse, withLevels } from '@/channel/records/fn_BestFiveResponse';
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { isVendorMode } from '@/channel/vendorFeed';
import { C_S_REFRESH_MODE } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { fixedDecimals, numberOf } from '@/core/numbers';
import { ScreenModel } from '@/core/ScreenModel';
import { hasExpired } from '@/trading/hasExpired';
import { priceBand } from '@/trading/priceBand';
import { GetChangeInRs } from '@/trading/methods/changes';
import { GetLifeTimeHighCaption, GetLifeTimeLowCaption } from '@/trading/methods/securityInfo';
import { GetSpotMarketSegmentId } from '@/trading/methods/segments';
import { vendorKeyOf } from '../nameForVendor';
import type { SeenPrices } from '../rowActions';
import { codeOfUnderlying } from './companyCode';
import { NumbertoString, shownHour, shownMoment } from './writtenFigures';

/** The day of a scrip in texts; what is empty is not known. */
const noFigures = {
  ScripLTP: '',
  NetChangeInRs: '',
  /** As shown: "(-1.25%)". */
  ScripPercChange: '',
  ScripChangeCssClass: 'mwgridnochg',
  OpenPrice: '',
  HighPrice: '',
  LowPrice: '',
  ClosePrice: '',
  TotalBidQty: '',
  TotalAskQty: '',
  LUT: '',
  LTT: '',
  LTQ: '',
  ATP: '',
  LifeTimeHighPrice: '',
  LifeTimeLowPrice: '',
  Volume: '',
  /** The prices between which it can trade today. */
  DPR: '',
  DPRLow: '',
  TER: '',
  OI: '',
  PercOpenInt: '',
};
type Figures = typeof noFigures;

/** The prices and the depth of the scrip on show and, of a contract, the price of its underlying; all live. */
export class LiveQuote extends ScreenModel {
  B5Data = emptyLevels('-');
  figures: Figures = { ...noFigures };
  /** What is on show is of yesterday, until the first price of today has come. */
  isOld = false;
  SpotPrice = '';
  LifeTimeHighCaption = '';
  LifeTimeLowCaption = '';
  private depth = new LiveDepth((depth) => this.ProcessBestFiveResponse(depth));
  /** Before login the market-data vendor has prices and no depth. */
  private price = new LivePrices((price) => this.ReceiveTouchlineResponse(price));
  private spot = new LivePrices(({ LTP }) => (this.SpotPrice = String(LTP)), 'LTLREQ');

  /** Nothing of the scrip before stays. `seen` is what the list that it was opened from knew. */
  follow(scrip: fn_Scrip, seen?: SeenPrices): void {
    const { MktSegId } = scrip.ScripDet;
    this.LifeTimeHighCaption = GetLifeTimeHighCaption(MktSegId);
    this.LifeTimeLowCaption = GetLifeTimeLowCaption(MktSegId);
    this.B5Data = emptyLevels('-');
    this.figures = { ...noFigures };
    this.isOld = false;
    if (hasExpired(scrip)) return this.release();
    if (seen) Object.assign(this.figures, dayOf(seen, decimalsIn(seen.LTP)));
    if (isVendorMode()) this.price.follow([vendorKeyOf(scrip)]);
    else this.depth.follow(scrip);
    this.SendSpotTokenRequest(scrip);
  }

  /** What the next quote of the scrip begins with; nothing as long as it has no price of today. */
  get seen(): SeenPrices | undefined {
    const { ScripLTP, OpenPrice, HighPrice, LowPrice, ClosePrice } = this.figures;
    return numberOf(ScripLTP) && !this.isOld
      ? { LTP: ScripLTP, OpenPrice, HighPrice, LowPrice, ClosePrice }
      : undefined;
  }

  release(): void {
    this.depth.release();
    this.price.release();
    this.spot.release();
  }

  private SendSpotTokenRequest({ AssetToken, InstrumentName, ScripDet, Spread }: fn_Scrip): void {
    const MktSegId = GetSpotMarketSegmentId(Number(ScripDet.MktSegId));
    const hasUnderlying = InstrumentName !== 'EQUITIES' && numberOf(AssetToken) > 0 && MktSegId > 0;
    const underlying = { MktSegId, Token: AssetToken, CMOTCode: codeOfUnderlying(ScripDet) };
    const wanted = hasUnderlying && !numberOf(Spread) ? [underlying] : [];
    // Contracts on the same underlying share its price, which comes again with its next trade only.
    const [known] = this.spot.followed;
    if (!known || !wanted.some((scrip) => isSameScrip(scrip, known))) this.SpotPrice = '';
    this.spot.follow(wanted);
  }

  private ProcessBestFiveResponse(depth: fn_BestFiveResponse): void {
    this.isOld = false;
    this.B5Data = withLevels(this.B5Data, depth.BestFiveData);
    const [lowest, highest] = depth.DPR ? priceBand(depth.DPR) : [];
    // A limit of 0 is none.
    const priced = (price = 0) => (price === 0 ? '' : price.toFixed(depth.PriceFormat));
    const { LTP, OpenPrc, HighPrc, LowPrc, ClosePrc } = depth;
    const day = { LTP, OpenPrice: OpenPrc, HighPrice: HighPrc, LowPrice: LowPrc, ClosePrice: ClosePrc };
    this.figures = {
      ...dayOf(day, depth.PriceFormat),
      TotalBidQty: depth.TotBuyQty ?? '',
      TotalAskQty: depth.TotSellQty ?? '',
      LUT: shownMoment(depth.LUT),
      LTT: shownHour(depth.LTT),
      LTQ: depth.LTQ ?? '',
      ATP: depth.ATPPrc ?? '',
      LifeTimeHighPrice: depth.YrHighPrc ?? '',
      LifeTimeLowPrice: depth.YrLowPrc ?? '',
      Volume: NumbertoString(depth.Volume || 0),
      DPR: priced(highest),
      DPRLow: priced(lowest),
      // It counts only where prices are polled.
      TER: Global.User.LoginMode === C_S_REFRESH_MODE ? (depth.TER ?? '') : '',
      OI: depth.OI ?? '',
      PercOpenInt: depth.PercOpenInt ?? '',
    };
  }

  private ReceiveTouchlineResponse(price: fn_MultiTouchLineResponse): void {
    this.isOld = false;
    this.figures = {
      ...noFigures,
      ...dayOf(price, price.PriceFormat),
      LUT: price.LUT ?? '',
      LifeTimeHighPrice: String(price.LifeTimeHigh ?? ''),
      LifeTimeLowPrice: String(price.LifeTimeLow ?? ''),
      Volume: NumbertoString(price.Volume || 0),
      OI: price.OpenInt ?? '',
      PercOpenInt: price.PercOpenInt,
    };
  }
}

const decimalsIn = (price: string): number => price.split('.')[1]?.length ?? 2;

type DayPrices = { [Price in keyof SeenPrices]?: number | string };

function dayOf({ LTP, OpenPrice, HighPrice, LowPrice, ClosePrice }: DayPrices, decimals: number) {
  const [NetChangeInRs, ScripPercChange, ScripChangeCssClass] = GetChangeInRs(LTP, ClosePrice, decimals);
  // Those of spreads come without the zeros at their end.
  const known = (price: number | string | undefined) =>
    numberOf(price) ? fixedDecimals(numberOf(price), decimals) : '';
  return {
    ScripLTP: fixedDecimals(numberOf(LTP), decimals),
    NetChangeInRs,
    ScripPercChange,
    ScripChangeCssClass,
    OpenPrice: known(OpenPrice),
    HighPrice: known(HighPrice),
    LowPrice: known(LowPrice),
    ClosePrice: known(ClosePrice),
  };
}
