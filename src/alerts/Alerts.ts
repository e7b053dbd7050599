import type { fn_ScripKey } from '@/core/fn_ScripKey';

/** The price alerts of one scrip. */
export interface ScripAlert {
  ScripData: Pick<fn_ScripKey, 'MktSegId' | 'Token'>;
  /** "AlertClass-orange": waiting; "AlertClass-green": triggered. */
  AlertColor: string;
}

/** Published on "ALERTRES" after each change of an alert; an update names no scrip. */
export interface AlertResponse {
  ScripDet?: ScripAlert['ScripData'];
  AlertColor?: string;
}

/** The client's price alerts by scrip: those that wait and those that have triggered. */
export const Alerts = {
  ScripAlertList: [] as ScripAlert[],
  ScripAlertLogList: [] as ScripAlert[],
};
