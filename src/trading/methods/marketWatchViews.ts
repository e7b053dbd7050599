import { C_S_FACILITY_HEATMAP } from '@/core/constants';
import * as views from '@/core/constants/watchLists';
import { Global } from '@/core/Global';
import { IsAllowedClientFacility } from '@/core/permissions';

/** The layouts that a market watch can have, by their bit in the configuration. */
const layouts: [bit: number, view: string, isAllowed?: () => boolean][] = [
  [views.C_V_TAG_GRIDVIEW, views.C_S_TAG_GRIDVIEW],
  [views.C_V_TAG_BLOCKVIEW, views.C_S_TAG_BLOCKVIEW],
  [views.C_V_TAG_HEATMAP, views.C_S_TAG_HEATMAP, () => IsAllowedClientFacility(C_S_FACILITY_HEATMAP)],
  [views.C_V_TAG_PIVOTPOINT, views.C_S_TAG_PP, () => Global.applicationType === Global.DESKTOP],
];

export function GetMKTWatchViews(): string[] {
  const installed = Number.parseInt(Global.dConfigMaster.MARKETWATCH_MULTIVIEW ?? '', 10);
  return layouts
    .filter(([bit, , isAllowed]) => installed & bit && isAllowed?.() !== false)
    .map(([, view]) => view);
}

/** The set of columns that the server sends for a view. */
export const GetColProfIdMktWatch = (view: string): number => (view === views.C_S_TAG_PP ? 7 : 3);
