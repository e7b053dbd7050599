/*
 * Holds the panels of a chart page and passes commands, full data and ticks on to them. A change
 * of type or period and the exports act on the selected panel, full data goes to a panel by its
 * id, and a tick goes to each panel whose scrip it is for, on show or not. A layout lists the ids
 * of the panels on show, so a change of layout leaves the data of hidden ones alone. Until
 * Initialize has run, a change of period clears a panel but fetches nothing.
 */
import { logFailures, logFailure } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { saveFile } from '@/platform/saveFile';
import { ChartPanel } from './ChartPanel';
import * as limits from './constants';
import { PointerGuide } from './PointerGuide';
import type { DayPrices, ScripData } from './ScripData';
import type { ScripInfo } from './ScripInfo';

/** Phones, tablets and desktops. */
export type DeviceKind = 'M' | 'T' | 'D';

const { ChartDataTypes, DataPeriodTypes, defaultIntraDayPeriod } = limits;

const limitsOf: Record<DeviceKind, readonly [panels: number, indicators: number]> = {
  D: [limits.MaxIndicatorPanelsDesktop, limits.MaxIndicatorsDesktop],
  T: [limits.MaxIndicatorPanelsTablet, limits.MaxIndicatorsTablet],
  M: [limits.MaxIndicatorPanelsMobile, limits.MaxIndicatorsMobile],
};

/** So many panels, in rows and columns. */
interface ChartLayout {
  TotalPanels: number;
  Rows: number;
  Columns: number;
  /** Ids of the panels on show, by position. */
  panelList: number[];
}

/**
 * Panel ids start out equal to positions: layout(2, 1) shows panels 0 and 1, one below the other.
 */
const layout = (Rows: number, Columns: number): ChartLayout => ({
  TotalPanels: Rows * Columns,
  Rows,
  Columns,
  panelList: Array.from({ length: Rows * Columns }, (_, id) => id),
});

/** What the plain and the full chart have in common: panels, one of which the commands act on. */
export class ChartView extends ScreenModel {
  readonly chartPanels: ChartPanel[];
  currentSelectedPanel: ChartPanel;
  currentViewModeIndex = 0;
  /**
   * Each view has its own layouts, because changePanelView writes the panel ids into them.
   */
  readonly viewOptionPanelMap = [layout(1, 1), layout(2, 1), layout(1, 2), layout(2, 2)];
  readonly pointerGuide = new PointerGuide();
  readonly maxIndicatorPanels: number;
  readonly maxIndicatorsCount: number;

  constructor(
    readonly viewType: number,
    readonly Device: DeviceKind,
  ) {
    super();
    [this.maxIndicatorPanels, this.maxIndicatorsCount] = limitsOf[Device];
    const count = viewType === limits.ViewTypes.Advance ? 4 : 1;
    // A panel's id is its index in this array; lookups by id and the rotation in changePanelView
    // rely on that.
    this.chartPanels = Array.from({ length: count }, (_, id) => new ChartPanel(id, Device !== 'M'));
    this.currentSelectedPanel = this.chartPanels[0]!;
    this.setCurrentSelectedPanel(this.currentSelectedPanel);
  }

  /** Begins with one scrip; `onPeriodChange` fetches what a panel is to show, now and whenever that changes. */
  Initialize(
    scrip: ScripInfo,
    type: number,
    period: number,
    onPeriodChange: (panel: ChartPanel) => void,
  ): void {
    for (const panel of this.chartPanels) panel.onPeriodChange = () => onPeriodChange(panel);
    const [first] = this.chartPanels;
    first!.showScrip(scrip);
    // The type is set before the period, since changeChartPeriod hands both to the panel's data
    // and then calls the callback, which needs the scrip as well.
    first!.chartDataType = type;
    first!.changeChartPeriod(period);
  }

  get layout(): ChartLayout {
    return this.viewOptionPanelMap[this.currentViewModeIndex]!;
  }

  get shownPanels(): ChartPanel[] {
    return this.layout.panelList.map((id) => this.chartPanels[id]!);
  }

  setCurrentSelectedPanel(panel: ChartPanel): void {
    // The old panel loses its mark first, so that selecting the same panel again leaves it marked.
    this.currentSelectedPanel.isCurrentSelectedPanel = false;
    this.currentSelectedPanel = panel;
    this.currentSelectedPanel.isCurrentSelectedPanel = true;
  }

  /** The current panel comes first, those with a scrip follow in turn, and empty ones fill what is left. */
  changePanelView(index: number): void {
    // The index goes first, because the layout getter used below depends on it.
    this.currentViewModeIndex = index;
    const start = this.currentSelectedPanel.id;
    // With panel 2 current and scrips on 0, 2 and 3, the turn is 2, 3, 0, 1. A layout of two
    // panels then shows 2 and 3, one of four shows 2, 3, 0, 1.
    const inTurn = [...this.chartPanels.slice(start), ...this.chartPanels.slice(0, start)];
    const filled = inTurn.filter((panel) => panel.isPanelHasValidScrip);
    const empty = this.chartPanels.filter((panel) => !panel.isPanelHasValidScrip);
    this.layout.panelList = [...filled, ...empty].slice(0, this.layout.TotalPanels).map(({ id }) => id);
  }

  updateFullScripData(id: number, data: ScripData): void {
    this.chartPanels[id]?.updateFullScripData(data);
  }

  /** A panel that fails on a tick costs the others nothing. */
  addIntraDayTick(
    segment: number | string,
    token: number | string,
    time: number,
    volume: number,
    price: number,
    day?: DayPrices,
  ): void {
    for (const panel of this.chartPanels) {
      if (!panel.scripInfo.isFor(segment, token)) continue;
      try {
        panel.addIntraDayTick(time, volume, price, day);
      } catch (error) {
        logFailure(error, 'addIntraDayTick', 'hchart_c_indicator');
      }
    }
  }

  changeChartType(type: number): void {
    // Bars of the old period make no sense for another type, so each type begins with its own
    // default; the type must be in place before the period change triggers the fetch.
    this.currentSelectedPanel.chartDataType = type;
    this.changeChartPeriod(type === ChartDataTypes.Intraday ? defaultIntraDayPeriod : DataPeriodTypes.Daily);
  }

  /** Seconds of an intraday bar, or one of `DataPeriodTypes`. */
  changeChartPeriod(period: number): void {
    this.currentSelectedPanel.changeChartPeriod(period);
  }

  saveChartAsImage(): void {
    const { currentSelectedPanel: panel } = this;
    // Without a surface there is no picture, and toBlob may give null; in both cases no file is
    // saved. The panel is held in a constant, as toBlob answers later, when another one may be
    // selected.
    panel
      .picture()
      ?.toBlob((picture) => picture && saveFile(picture, panel.getExportFileName('png')), 'image/png');
  }

  saveChartAsCSV(): void {
    const { currentSelectedPanel: panel } = this;
    const table = new Blob([panel.getChartDataAsCSVText()], { type: 'text/csv;charset=utf-8' });
    saveFile(table, panel.getExportFileName('csv'));
  }
}

logFailures(ChartView, 'hchart_c_ChartViews');
