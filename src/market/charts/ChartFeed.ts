import { LivePrices } from '@/channel/LivePrices';
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { configuredMilliseconds } from '@/core/configuredTimes';
import { numberOf } from '@/core/numbers';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import { segmentOf } from '@/core/segmentTable';
import { wireDecimals } from '@/trading/methods/priceDecimals';
import { scripDetailsOf } from '@/trading/scripDetails';
import { decimalsOfIndex } from '../indices/decimalsOfIndex';
import { timeOfPrice } from '../indices/shownTime';
import { type ChartedScrip, fetchBars } from './chartRequest';
import { historic, intraday } from './chartRanges';
import { fillDays, fillMinutes } from './fillScripData';
import * as HTMLChart from './layer';

/** So many calendar days of single minutes lead up to the current one. */
const daysOfMinutes = 5;

/** Prices that come further apart have left out bars: the device slept, or the line was gone. */
const longestSilence = () => Math.max(30_000, 3 * configuredMilliseconds('AUTOREFRESH_TIMER_VALUE'));

/** Feeds a chart view with the scrip that its page was opened for: history first, then live prices. */
export class ChartFeed extends ScreenModel {
  private scrip: (ChartedScrip & { isIndex: boolean }) | undefined;
  /** How far each panel has come, by its id. */
  private panels: Record<number, 'loading' | 'ready' | 'failed'> = {};
  private hasFailed = false;
  private questions = new Questions();
  private prices = new LivePrices((price) => this.take(price));
  private lastHeard = 0;
  private lastTick = '';
  /** Bars that come later may end before the last price, and the next one may take long. */
  private last: fn_MultiTouchLineResponse | undefined;

  constructor(private view: HTMLChart.ChartView) {
    super();
  }

  /** What the client waits for, or has to ask for again. */
  get state(): 'loading' | 'ready' | 'failed' {
    const states = Object.values(this.panels);
    if (this.hasFailed || states.includes('failed')) return 'failed';
    return states.length === 0 || states.includes('loading') ? 'loading' : 'ready';
  }

  /** The page could not be prepared. */
  fail(): void {
    this.hasFailed = true;
  }

  async open(segment: string, token: string, type: number, period: number): Promise<void> {
    this.hasFailed = false;
    const id = { MktSegId: Number(segment), Token: token };
    const answer = await scripDetailsOf(id, this.questions.newest('scrip'));
    if (!answer) return;
    if (answer.failure) return this.fail();
    const details = answer.reply;
    // An index has no terms.
    const DecimalLocator = Number(details?.DecimalLocator) || 100;
    const ScripDet = { ...id, MapMktSegId: segmentOf(id.MktSegId)?.mapped ?? id.MktSegId };
    this.scrip = { ScripDet, Symbol: details?.Symbol ?? '', DecimalLocator, isIndex: !details };
    const decimals = details
      ? wireDecimals(DecimalLocator, ScripDet.MapMktSegId)
      : decimalsOfIndex({ Symbol: '', ScripDet });
    const info = new HTMLChart.ScripInfo(token, segment, token, this.scrip.Symbol, decimals);
    this.view.Initialize(info, type, period, (panel) => void this.load(panel));
    this.lastHeard = Date.now();
    this.prices.follow([{ ...id, isIndex: !details }]);
  }

  private take(price: fn_MultiTouchLineResponse): void {
    // Browsers slow a hidden page down: what it misses is read again once it is seen.
    if (!this.scrip || document.hidden) return;
    const isWhole = Date.now() - this.lastHeard < longestSilence();
    this.lastHeard = Date.now();
    if (!isWhole) for (const panel of this.view.chartPanels) void this.load(panel);
    this.last = price;
    if (this.state !== 'loading') this.addTick();
  }

  private addTick(): void {
    const { last, scrip } = this;
    if (!last || !scrip) return;
    const { LTP, LTT, LUT, Volume, OpenPrice, HighPrice, LowPrice } = last;
    const { isIndex, ScripDet } = scrip;
    const time = timeOfPrice(isIndex ? LUT : LTT);
    const tick = [time, Volume, LTP].join(' ');
    // A price that comes again is no further trade.
    if (time === undefined || tick === this.lastTick) return;
    this.lastTick = tick;
    const day = { open: numberOf(OpenPrice), high: numberOf(HighPrice), low: numberOf(LowPrice) };
    const { MktSegId, Token } = ScripDet;
    this.view.addIntraDayTick(MktSegId, Token, time, numberOf(Volume), numberOf(LTP), day);
  }

  /** Asks once more for what did not come. False when not even the scrip is known. */
  retry(): boolean {
    for (const panel of this.view.chartPanels) if (this.panels[panel.id] === 'failed') void this.load(panel);
    return this.scrip !== undefined;
  }

  /** Further panels begin with the same scrip: its days, its weeks, its months. */
  fillEmptyPanels(): void {
    const { scripInfo } = this.view.chartPanels[0]!;
    for (const panel of this.view.shownPanels) {
      if (!this.scrip || panel.isPanelHasValidScrip) continue;
      panel.showScrip(scripInfo);
      panel.chartDataType = HTMLChart.ChartDataTypes.Historical;
      panel.changeChartPeriod(panel.id);
    }
  }

  private async load(panel: HTMLChart.ChartPanel): Promise<void> {
    const { scrip } = this;
    if (!scrip || !panel.isPanelHasValidScrip) return;
    const { id, chartDataType, dataPeriod } = panel;
    const isIntraday = chartDataType === HTMLChart.ChartDataTypes.Intraday;
    const isContinuous = chartDataType === HTMLChart.ChartDataTypes.Continuous;
    this.panels[id] = 'loading';
    const wanted = isIntraday
      ? { dataType: intraday, days: daysOfMinutes }
      : { dataType: historic, isContinuous };
    const answer = await fetchBars(scrip, wanted, this.questions.newest(`panel ${id}`));
    if (!answer) return;
    this.panels[id] = answer.reply ? 'ready' : 'failed';
    if (!answer.reply) return;
    const data = new HTMLChart.ScripData(chartDataType, dataPeriod);
    (isIntraday ? fillMinutes : fillDays)(data, answer.reply);
    this.view.updateFullScripData(id, data);
    this.lastTick = '';
    if (this.state !== 'loading') this.addTick();
  }
}
