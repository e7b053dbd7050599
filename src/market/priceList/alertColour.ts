import { Alerts, type ScripAlert } from '@/alerts/Alerts';
import { isSameScrip } from '@/channel/ScripMap';
import type { fn_MWData } from './fn_MWData';

/** Gives a row the colour of its price alerts; one that waits counts more than one that has triggered. */
export function colourByAlerts(row: fn_MWData): void {
  const ofScrip = ({ ScripData }: ScripAlert) => isSameScrip(ScripData, row.ScripDetail.ScripDet);
  const alert = Alerts.ScripAlertList.find(ofScrip) ?? Alerts.ScripAlertLogList.find(ofScrip);
  row.AlertColor = alert?.AlertColor ?? 'AlertClass-gray';
}
