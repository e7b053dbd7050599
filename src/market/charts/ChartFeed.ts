import { LivePrices } from '@/channel/LivePrices';
import { numberOf } from '@/core/numbers';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import { segmentOf } from '@/core/segmentTable';
import { scripDetailsOf } from '@/trading/scripDetails';
import { type ChartedScrip, fetchBars } from './chartRequest';
import { historic, intraday } from './chartRanges';
import { fillDays, fillMinutes } from './fillScripData';
import * as HTMLChart from './layer';

/** So many calendar days of single minutes lead up to the current one. */
const daysOfMinutes = 5;

/** Feeds a chart view with the scrip that its page was opened for: history first, then live prices. */
export class ChartFeed extends ScreenModel {
  /** What the client waits for, or has to ask for again. */
  state: 'loading' | 'ready' | 'empty' | 'failed' = 'loading';
  private scrip: ChartedScrip | undefined;
  private questions = new Questions();
  private prices = new LivePrices(({ LTP, Volume }) => {
    if (this.state !== 'ready' || !this.scrip) return;
    const { MktSegId, Token } = this.scrip.ScripDet;
    this.view.addIntraDayTick(MktSegId, Token, Date.now(), numberOf(Volume), numberOf(LTP));
  });

  constructor(private view: HTMLChart.ChartView) {
    super();
  }

  async open(segment: string, token: string, type: number, period: number): Promise<void> {
    this.state = 'loading';
    const id = { MktSegId: Number(segment), Token: token };
    const answer = await scripDetailsOf(id, this.questions.newest('scrip'));
    if (!answer) return;
    if (answer.failure) {
      this.state = 'failed';
      return;
    }
    const details = answer.reply;
    // An index has no terms.
    const DecimalLocator = Number(details?.DecimalLocator) || 100;
    const ScripDet = { ...id, MapMktSegId: segmentOf(id.MktSegId)?.mapped ?? id.MktSegId };
    this.scrip = { ScripDet, Symbol: details?.Symbol ?? '', DecimalLocator };
    const decimals = Math.max(2, Math.round(Math.log10(DecimalLocator)));
    const info = new HTMLChart.ScripInfo(token, segment, token, this.scrip.Symbol, decimals);
    this.view.Initialize(info, type, period, (panel) => void this.load(panel));
    this.prices.follow([id]);
  }

  /** Fetches what a panel is to show. */
  async load(panel: HTMLChart.ChartPanel): Promise<void> {
    const { scrip } = this;
    if (!scrip) return;
    // Further panels begin with the same scrip.
    if (!panel.isPanelHasValidScrip) panel.scripInfo = this.view.chartPanels[0]!.scripInfo;
    const { chartDataType, dataPeriod } = panel;
    const isIntraday = chartDataType === HTMLChart.ChartDataTypes.Intraday;
    const isContinuous = chartDataType === HTMLChart.ChartDataTypes.Continuous;
    this.state = 'loading';
    const wanted = isIntraday
      ? { dataType: intraday, days: daysOfMinutes }
      : { dataType: historic, isContinuous };
    const answer = await fetchBars(scrip, wanted, this.questions.newest(`panel ${panel.id}`));
    if (!answer) return;
    if (!answer.reply) {
      this.state = 'failed';
      return;
    }
    const data = new HTMLChart.ScripData(chartDataType, dataPeriod);
    (isIntraday ? fillMinutes : fillDays)(data, answer.reply);
    this.view.updateFullScripData(panel.id, data);
    this.state = answer.reply.length > 0 ? 'ready' : 'empty';
  }
}
