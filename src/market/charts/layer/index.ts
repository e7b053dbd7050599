/** The interactive chart for a page of its own: it makes a view and feeds it with scrips, bars and ticks. */
export { AdvancedView, BasicView } from './AdvancedView';
export type { ChartPanel, PanelSurface } from './ChartPanel';
export type { ChartView, DeviceKind } from './ChartView';
export * from './constants';
export { ScripData } from './ScripData';
export { ScripInfo } from './ScripInfo';
