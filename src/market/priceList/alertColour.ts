import { Alerts, type ScripAlert } from '@/alerts/Alerts';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { isSameScrip } from '../scripKeys';

/** Gives a scrip the colour of its price alerts; one that waits counts more than one that has triggered. */
export function colourByAlerts(scrip: fn_Scrip): void {
  const ofScrip = ({ ScripData }: ScripAlert) => isSameScrip(ScripData, scrip.ScripDet);
  const alert = Alerts.ScripAlertList.find(ofScrip) ?? Alerts.ScripAlertLogList.find(ofScrip);
  scrip.AlertColor = alert?.AlertColor ?? 'AlertClass-gray';
}
