import { Global } from '@/core/Global';
import { ChartView, type DeviceKind } from './ChartView';
import { type GraphType, GraphTypes, PointerGuideViewTypes, ViewTypes } from './constants';
import type { Indicator } from './Indicator';
import { newPanel } from './indicatorRecords';
import { IndicatorViewModal } from './IndicatorViewModal';
import { type IndicatorTemplate, keepTemplates, readTemplates } from './templateStore';

/** Pixels that the page keeps free around the chart. */
const controlBars = 70;
const marginAbove = 20;
const marginBeside = 24;
const guideWidths: Record<number, number> = {
  [PointerGuideViewTypes.None]: 0,
  [PointerGuideViewTypes.Collapsed]: 16,
};
const wholeGuide = 176;

/** Tells a client why the chart doesn't do what he asked for. */
const tell = (text: string) => Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
const confirm = (question: string) => Global.Popup.ask(Global.AppMsgBoxTitle, question);

/** The plain chart: one panel, a line, no cursor. */
export class BasicView extends ChartView {
  constructor(device: DeviceKind) {
    super(ViewTypes.Basic, device);
    this.currentSelectedPanel.priceGraphType = GraphTypes.Line;
    this.currentSelectedPanel.setChartCursor(0);
  }
}

/** The full chart: up to four panels, indicators with templates of them, and the values under the cursor. */
export class AdvancedView extends ChartView {
  readonly chartCursorViewOptions = [
    { CurName: 'Vertical', CurValue: 1 },
    { CurName: 'Horizontal', CurValue: 2 },
    { CurName: 'Both', CurValue: 3 },
    { CurName: 'None', CurValue: 0 },
  ];
  readonly priceGraphTypeOptions: readonly { GraphId: GraphType; GraphName: string }[] = [
    { GraphId: GraphTypes.Candle, GraphName: 'Candlestick' },
    { GraphId: GraphTypes.Line, GraphName: 'Line' },
    { GraphId: GraphTypes.Area, GraphName: 'Mountain' },
    { GraphId: GraphTypes.Bar, GraphName: 'Standard Bar Chart' },
  ];
  showControlPanels = true;
  advChartGuideViewStyle: number = PointerGuideViewTypes.Normal;
  /** The indicator that was picked on the chart. */
  SelectedIndicator: Indicator | null = null;
  readonly IndiViewModal = new IndicatorViewModal();
  showIndicatorDialog = false;
  IndicatorTemplateList: IndicatorTemplate[] = readTemplates();

  constructor(device: DeviceKind) {
    super(ViewTypes.Advance, device);
  }

  get SelectedIndicatorTitle(): string {
    return this.SelectedIndicator?.indicatorParams.title ?? 'Delete All';
  }

  /** How much of a page the panels and the values beside them take. */
  adjustadvChartContainer(pageWidth: number, pageHeight: number) {
    const height = pageHeight - (this.showControlPanels ? controlBars : 0) - marginAbove;
    const guide = guideWidths[this.advChartGuideViewStyle] ?? wholeGuide;
    return { panels: { width: pageWidth - guide - marginBeside, height }, guide: { width: guide, height } };
  }

  changePriceGraph(type: GraphType): void {
    this.currentSelectedPanel.chagePriceGraphType(type);
  }

  toggelPointGuide(): void {
    const isOpen = this.advChartGuideViewStyle === PointerGuideViewTypes.Normal;
    this.advChartGuideViewStyle = PointerGuideViewTypes[isOpen ? 'Collapsed' : 'Normal'];
  }

  /** Opens the dialog for a new indicator, for the one that was picked, or for one that has lost what it read. */
  ToggleIndicatorSettings(isEditing: boolean, isDirty = false): void {
    const { indicatorList, graphPanels, dirtyIndicators } = this.currentSelectedPanel;
    const edited = isDirty
      ? indicatorList.find(({ sequenceNo }) => sequenceNo === dirtyIndicators[0])
      : this.SelectedIndicator;
    if (isEditing && !edited) return;
    if (isEditing) this.IndiViewModal.openToEdit(edited!, isDirty, indicatorList, graphPanels);
    else this.IndiViewModal.openToAdd(indicatorList, graphPanels);
    this.showIndicatorDialog = true;
  }

  /** Leaves the dialog. Without new settings, an indicator that has lost what it read goes as well. */
  async closingIndicatorSettings(isApplied: boolean): Promise<void> {
    const { IndiViewModal: dialog, currentSelectedPanel: panel } = this;
    const { edited, isDDirtyIndicator } = dialog;
    if (isApplied && !(edited ? this.changeIndicator(edited) : this.addIndicator())) return;
    if (!isApplied && isDDirtyIndicator && !(await confirm('Indicator will be deleted..'))) return;
    this.showIndicatorDialog = false;
    this.SelectedIndicator = null;
    if (!isDDirtyIndicator || !edited) return;
    panel.dirtyIndicators = panel.dirtyIndicators.filter((sequenceNo) => sequenceNo !== edited.sequenceNo);
    if (!isApplied) panel.deleteIndicators([edited]);
    if (panel.dirtyIndicators.length > 0) this.ToggleIndicatorSettings(true, true);
  }

  private addIndicator(): boolean {
    const { IndiViewModal: dialog, currentSelectedPanel: panel } = this;
    if (!dialog.isReady()) return false;
    if (panel.indicatorList.length >= this.maxIndicatorsCount) {
      tell(`Maximum ${this.maxIndicatorsCount} indicators can be added.`);
      return false;
    }
    if (!this.hasRoomFor(dialog.SelectedIndicatorParams.panel)) return false;
    panel.addIndicator(this.editedParams(), dialog.SelectedDataSource1);
    return true;
  }

  private changeIndicator(edited: Indicator): boolean {
    const { IndiViewModal: dialog, currentSelectedPanel: panel } = this;
    if (!dialog.isReady() || !this.hasRoomFor(dialog.SelectedIndicatorParams.panel)) return false;
    panel.UpdateIndicator(edited, this.editedParams(), dialog.SelectedDataSource1);
    return true;
  }

  private hasRoomFor(panel: number): boolean {
    const isFull = this.currentSelectedPanel.graphPanels.length >= this.maxIndicatorPanels;
    if (panel !== newPanel || !isFull) return true;
    tell(`Maximum ${this.maxIndicatorPanels} graph panels (including price and volume) can be added.`);
    return false;
  }

  private editedParams() {
    const { SelectedIndicatorParams, SelectedDataSource1 } = this.IndiViewModal;
    const params = SelectedIndicatorParams.getJSObj();
    if (params.dataSources.length > 0 && SelectedDataSource1) params.dataSources[0] = SelectedDataSource1.id;
    return params;
  }

  /** Deletes the picked indicator, or all where none is picked. */
  async confirmDeleteIndicators(): Promise<void> {
    const { currentSelectedPanel: panel, SelectedIndicator: picked } = this;
    if (!(await confirm('Are you sure?'))) return;
    const isRead = picked && panel.childrenOf(picked).length > 0;
    if (isRead && !(await confirm('Indicator is being used as parent of other indicators'))) return;
    panel.deleteIndicators(picked ? [picked] : undefined);
    this.SelectedIndicator = null;
    if (panel.dirtyIndicators.length > 0) this.ToggleIndicatorSettings(true, true);
  }

  /** False while there is nothing that could be saved, or chosen from. */
  canManageTemplates(toSave: boolean): boolean {
    const isEmpty = toSave
      ? this.currentSelectedPanel.indicatorList.length === 0
      : this.IndicatorTemplateList.length === 0;
    if (isEmpty) tell(`Minimum one ${toSave ? 'Indicator' : 'Template'} require`);
    return !isEmpty;
  }

  /** Keeps the current panel's indicators under a name. True when that is done. */
  async saveIndicatorTemplate(name: string): Promise<boolean> {
    const Name = name.toUpperCase();
    if (name.trim() === '') return false;
    const IndicatorList = this.currentSelectedPanel.getIndicatorParams();
    const known = this.IndicatorTemplateList.some((template) => template.Name === Name);
    const question = 'Indicator Template is already exist.\r\nDo you want to replace it?';
    if (known && !(await confirm(question))) return false;
    const saved = { Name, IndicatorList };
    this.keep(
      known
        ? this.IndicatorTemplateList.map((template) => (template.Name === Name ? saved : template))
        : [...this.IndicatorTemplateList, saved],
    );
    return true;
  }

  async deleteIndicatorTemplate({ Name }: IndicatorTemplate): Promise<boolean> {
    if (!(await confirm('Are you sure?'))) return false;
    this.keep(this.IndicatorTemplateList.filter((template) => template.Name !== Name));
    return true;
  }

  private keep(templates: IndicatorTemplate[]): void {
    this.IndicatorTemplateList = templates;
    keepTemplates(templates);
  }

  /** Puts a template's indicators in the place of those on the current panel. */
  loadIndicatorTemplate({ IndicatorList }: IndicatorTemplate): void {
    this.currentSelectedPanel.loadIndicators(IndicatorList);
    this.SelectedIndicator = null;
  }
}
