/*
 * Runs the chart screen in one of two modes, chosen on entry by the configuration. An outside page
 * needs just an address; the app's own chart needs a model, which loads bars for the chosen range
 * and follows live prices. Changes of range go through GetChartData, and leaving the screen drops
 * the model and the address, so each entry starts anew.
 */
import { C_S_STATE_NAME_CHART } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { handedOverTo } from '@/core/openScreen';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { isWebPage } from '@/platform/openBrowser';
import type { Side } from '@/trading/openOrder';
import { PlaceOrder } from '../rowActions';
import { chartPageAddress } from './chartPageAddress';
import { areaChart, candleChart, type ChartHost, lineChart, priceMaskOf } from './chartOptions';
import { historic, intraday } from './chartRanges';
import { fn_BasicChartModel } from './fn_BasicChartModel';

interface ChartChoice {
  Display: string;
  value: number;
}

const noAddress = 'Chart URL not set, Please contact Administrator';

/**
 * The chart of one scrip over the whole screen: the app's own, or an outside page that the broker has configured in
 * its place.
 */
export class ChartCtrl extends ScreenModel implements ScreenController, ChartHost {
  /**
   * The value is sent as the count of a historic request, so 1Y asks with 260 and MAX with 0. The
   * first entry is also the one that UserSelectedData returns to.
   */
  readonly HistoricOptionArry: readonly ChartChoice[] = [
    { Display: '5D', value: 5 },
    { Display: '1M', value: 30 },
    { Display: '1Y', value: 260 },
    { Display: '2Y', value: 520 },
    { Display: '5Y', value: 1300 },
    { Display: 'MAX', value: 0 },
  ];
  readonly ChartTypeOptionArry: readonly ChartChoice[] = [
    { Display: 'Candle', value: candleChart },
    { Display: 'Line', value: lineChart },
    { Display: 'Area', value: areaChart },
  ];
  scrip: fn_Scrip | null = null;
  /** The outside page is shown, or that it has no address. */
  showCharIQ = false;
  chartUrl = '';
  ChartIQErrMessage = '';
  objChartObject: fn_BasicChartModel | null = null;
  /** Earlier days are on show, not the current one. */
  IsHistoryShow = false;
  HistoricSelectedOptionValue = this.HistoricOptionArry[0]!;
  UserSelectedChartType = this.ChartTypeOptionArry[1]!;
  readonly _margintop = 20;
  readonly _marginright = 40;
  readonly _marginbottom = 40;
  readonly _marginleft = 60;
  readonly _PlotColor = '--plot';

  get _decimalFormat(): string {
    return this.scrip ? priceMaskOf(this.scrip, this.objChartObject?.live.LiveLTP) : '';
  }

  get isIndexChart(): boolean {
    return this.scrip?.isIndex ?? false;
  }

  entering(): void {
    this.scrip = handedOverTo<fn_Scrip>(C_S_STATE_NAME_CHART) ?? null;
    this.showCharIQ = Global.dConfigMaster.CHART_IQ_DISPLAY_FLAG === '1';
    // Without a scrip handed over, neither chart is prepared.
    if (!this.scrip) return;
    // With an outside page the model stays null, and the optional calls on it elsewhere do
    // nothing.
    if (this.showCharIQ) return this.setChartUrl(this.scrip);
    this.objChartObject = new fn_BasicChartModel(this);
    this.objChartObject.Initialize(this.scrip);
    // Starts the first load, on the current day. The model must exist and know its scrip by now,
    // since GetChartData would silently skip a missing one.
    this.UserSelectedData(0);
    this.objChartObject.live.follow(this.scrip);
  }

  leaving(): void {
    // Takes back the free rotation that setChartUrl allowed.
    Device.orientation.lockPortrait();
    this.objChartObject?.DestroyView();
    this.objChartObject = null;
    this.chartUrl = '';
  }

  /** The page turns with the phone. */
  private setChartUrl(scrip: fn_Scrip): void {
    Device.orientation.unlock();
    const address = chartPageAddress(scrip) ?? '';
    // An address that isn't a web page counts as none: chartUrl stays empty and the message is
    // shown in its place, the configured one if there is any.
    this.chartUrl = isWebPage(address) ? address : '';
    this.ChartIQErrMessage = this.chartUrl ? '' : Global.dMsgMaster.XQ1018 || noAddress;
  }

  /** 0 shows the current day, 1 earlier ones. */
  UserSelectedData(choice: number): void {
    this.IsHistoryShow = choice === 1;
    // Switching between the current day and earlier ones always begins at 5D again, whatever range
    // was chosen before.
    this.HistoricSelectedOptionValue = this.HistoricOptionArry[0]!;
    this.GetChartData();
  }

  OnHistorySelectionChange(range: ChartChoice): void {
    // The same range again loads nothing, so another try after a failure has to call GetChartData
    // itself.
    if (range.value === this.HistoricSelectedOptionValue.value) return;
    this.HistoricSelectedOptionValue = range;
    this.GetChartData();
  }

  OnChartTypeSelectionChange(type: number): void {
    // The type must be one of the three listed, as the assertion hides a failed search.
    this.UserSelectedChartType = this.ChartTypeOptionArry.find(({ value }) => value === type)!;
    this.objChartObject?.ChangeChartType();
  }

  /** Loads what is chosen; also once more after a failure. */
  GetChartData(): void {
    ViewGlobal.Progress.showLoader();
    const [type, count] = this.IsHistoryShow
      ? [historic, this.HistoricSelectedOptionValue.value]
      : [intraday, 0];
    // The selection has to be in the model before PopulateJSChart runs. For 1Y of history it is
    // historic with 260, for the current day intraday with 0.
    this.objChartObject?.UserChartClick(type, 0, 0, count, 0);
    void this.objChartObject?.PopulateJSChart();
  }

  openOrderEntry(side: Side): void {
    if (!this.scrip) return;
    // Without a model both prices go to the order entry as empty strings.
    const { LiveLTP = '', ClosePrice = '' } = this.objChartObject?.live ?? {};
    PlaceOrder(side, { ScripDetail: this.scrip, LTP: LiveLTP, ClosePrice: String(ClosePrice) });
  }
}

logFailures(ChartCtrl, 'ctrl_Chart');
