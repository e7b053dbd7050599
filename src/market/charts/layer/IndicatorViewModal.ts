/*
 * Keeps the state of the indicator dialog: the chosen kind, its parameters, and the series and
 * panels on offer. One of the two open methods fills the lists and then chooses a kind, which
 * loads its defaults; for an existing indicator its own parameters replace them. The edits stay in
 * a copy here, so leaving the dialog changes nothing on the chart. The caller asks isReady first
 * and then reads the parameters and the source from here.
 */
import { deepCopy } from '@/core/deepCopy';
import { ScreenModel } from '@/core/ScreenModel';
import { IndicatorSources } from './constants';
import { type Indicator, sourceIdOf } from './Indicator';
import { type CatalogueEntry, indicatorCatalogue, IndicatorTypes } from './indicatorCatalogue';
import { IndicatorParams } from './IndicatorParams';
import { type DataSource, lineStyles, newPanel } from './indicatorRecords';

/**
 * These have no parent, so an indicator takes such a series from the scrip's data by its id.
 */
const ownSeries: readonly DataSource[] = Object.entries(IndicatorSources).map(([name, id]) => ({ id, name }));
const furthestLevel = 100_000_000;

/**
 * The id has to be in the catalogue: an unknown one gives undefined, and choosing that as the kind
 * throws.
 */
const entryOf = (id: number) => indicatorCatalogue.find((entry) => entry.id === id)!;

/** The dialog in which an indicator is chosen and set, to add it or to change it. */
export class IndicatorViewModal extends ScreenModel {
  SelectedIndicatorParams = new IndicatorParams();
  SelectedDataSource1: DataSource | undefined;
  /** The series that the indicator can read: the scrip's, and the lines of indicators before it. */
  DataSourceList1: DataSource[] = [...ownSeries];
  PanelList: { id: number; name: string }[] = [];
  /** The level that is being typed. */
  hLinePoint = '';
  hLineError = '';
  /** The indicator that is changed; a new one without. */
  edited: Indicator | undefined;
  /** It has lost what it read: without new settings it goes. */
  isDDirtyIndicator = false;
  private selected: CatalogueEntry = entryOf(IndicatorTypes.SimpleMovingAverage);

  get SelectedIndicator(): CatalogueEntry {
    return this.selected;
  }

  /** Choosing a kind begins with its defaults. */
  set SelectedIndicator(entry: CatalogueEntry) {
    this.selected = entry;
    const params = deepCopy(entry.defaultParams);
    this.SelectedIndicatorParams.loadParams(params);
    // The source is looked up in the current list, so the list must be filled before a kind is
    // chosen. A kind that names no source gets the closing price.
    this.SelectedDataSource1 = this.sourceOf(params.dataSources[0] ?? IndicatorSources.Close);
    this.hLinePoint = this.hLineError = '';
  }

  get LineStyleList(): { id: number; name: string }[] {
    return Object.entries(lineStyles)
      .map(([name, id]) => ({ id, name }))
      .filter(({ id }) => this.selected.hasHistogram || id !== lineStyles.Histogram);
  }

  openToAdd(indicators: readonly Indicator[], graphPanels: readonly number[]): void {
    this.edited = undefined;
    this.isDDirtyIndicator = false;
    this.updatePanelList(graphPanels);
    // This precedes the choice of a kind, which would otherwise pick its source from the list of
    // the last opening.
    this.updateDatasource1(indicators);
    this.SelectedIndicator = entryOf(IndicatorTypes.SimpleMovingAverage);
  }

  openToEdit(
    edited: Indicator,
    isDirty: boolean,
    indicators: readonly Indicator[],
    graphPanels: readonly number[],
  ): void {
    this.edited = edited;
    this.isDDirtyIndicator = isDirty;
    this.updatePanelList(graphPanels);
    // Only indicators with a lower number are offered. That keeps an indicator from reading itself
    // or a later one, and so rules out circles.
    this.updateDatasource1(indicators.filter(({ sequenceNo }) => sequenceNo < edited.sequenceNo));
    this.SelectedIndicator = entryOf(edited.indicatorParams.id);
    // The setter above has just loaded the defaults of the kind; the indicator's own values now
    // replace them.
    this.SelectedIndicatorParams.loadParams(edited.indicatorParams);
    const [source] = edited.indicatorParams.dataSources;
    // If the line it read is gone, say 103002 after indicator 3 was deleted, this gives undefined.
    // The default source is dropped too, and isReady stays false until another is chosen.
    if (source !== undefined) this.SelectedDataSource1 = this.sourceOf(source);
  }

  private updatePanelList(graphPanels: readonly number[]): void {
    this.PanelList = [...graphPanels.map((id) => ({ id, name: String(id) })), { id: newPanel, name: 'New' }];
  }

  private updateDatasource1(indicators: readonly Indicator[]): void {
    this.DataSourceList1 = [
      ...ownSeries,
      ...indicators.flatMap(({ sequenceNo, IndicatorData, DisplayName }) =>
        IndicatorData.map(({ name, data }, line) => ({
          id: sourceIdOf(sequenceNo, line + 1),
          name: IndicatorData.length > 1 ? `${DisplayName}: ${name}` : DisplayName,
          parent: data,
          parentId: sequenceNo,
        })),
      ),
    ];
  }

  private sourceOf(id: number): DataSource | undefined {
    return this.DataSourceList1.find((source) => source.id === id);
  }

  addHLinePoint(): void {
    // An empty result means that the level was added. After an error the text stays in the field
    // to be corrected.
    this.hLineError = this.tryHLinePoint(String(this.hLinePoint).trim());
    if (this.hLineError === '') this.hLinePoint = '';
  }

  private tryHLinePoint(text: string): string {
    const { SelectedIndicatorParams: params } = this;
    const level = Number.parseFloat(text);
    if (text === '') return 'Empty value is not allowed...';
    // Numbers are compared, not texts: "70.0" is refused where 70 exists.
    if (params.hLines.includes(level)) return 'Line is already exist...';
    // What is no number is no level either.
    if (Math.abs(level) <= furthestLevel) return params.addHLinePoint(level);
    return `Line value can be in range of [-${furthestLevel}  to ${furthestLevel}] only`;
  }

  /** Whether the indicator can be added as it is; the fields say what is wrong. */
  isReady(): boolean {
    // The check has to run first, as it sets the flag that the next line reads.
    this.SelectedIndicatorParams.checkInvalidIputs();
    return !this.SelectedIndicatorParams.hasInvalidInputs && this.hasLine && this.hasSource;
  }

  get hasLine(): boolean {
    return this.SelectedIndicatorParams.styles.some(({ enabled }) => enabled);
  }

  get hasSource(): boolean {
    // A kind that takes no source is ready without one.
    return !this.selected.hasSource || this.SelectedDataSource1 !== undefined;
  }
}
