import { Alerts } from '@/alerts/Alerts';
import type { fn_MWData } from './fn_MWData';

/** Gives a row the colour of its price alerts; one that waits counts more than one that has triggered. */
export function colourByAlerts(row: fn_MWData): void {
  row.AlertColor = Alerts.colourOf(row.ScripDetail.ScripDet) ?? 'AlertClass-gray';
}
