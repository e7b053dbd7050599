import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import type { Field } from '@/core/records';
import { type Answer, request } from '@/core/request';
import { type ChartCandle, intraday } from './chartRanges';
import { chartText, readHistoricRows, readIntradayRows } from './readChartRows';

export interface ChartedScrip {
  ScripDet: { MktSegId: number | string; MapMktSegId: number | string; Token: number | string };
  Symbol: string;
  DecimalLocator: number | string;
}

interface Wanted {
  /** The current day, or earlier ones. */
  dataType: number;
  /** Only what has changed since; 0 for everything. */
  since?: number;
  days?: number;
  /** A bar's period; 0 is a day. */
  period?: number;
  count?: number;
  /** Contracts that follow each other, as one. */
  isContinuous?: boolean;
}

/** Asks the chart service for the prices of a scrip, the oldest first; anybody may. */
export function fetchBars(
  { ScripDet, Symbol, DecimalLocator }: ChartedScrip,
  { dataType, since = 0, days = 0, period = 0, count = 0, isContinuous }: Wanted,
  signal: AbortSignal,
): Promise<Answer<ChartCandle[]> | undefined> {
  const fields: Field[] = [
    [constants.C_V_TAG_MKTSEGID, ScripDet.MapMktSegId],
    [constants.C_V_TAG_SCRIPTOKEN, ScripDet.Token],
    [constants.C_V_TAG_SYMBOL, Symbol],
    [constants.C_V_TAG_LUT, since],
    [constants.C_V_TAG_INTRAHIST_FLAG, 0],
    [constants.C_V_TAG_INTRADAY_DAYS, days],
    [constants.C_V_TAG_CHARTDATA_TYPE, dataType],
    [constants.C_V_TAG_CHARTTYPE, period],
    [constants.C_V_TAG_CHART_RECORDS, count],
    [constants.C_V_TAG_CHARTCONTINIOUS_FLAG, isContinuous ? 1 : ''],
    [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
  ];
  const locator = Number.parseInt(String(DecimalLocator), 10) || 100;
  const isCompressed = Number(Global.dConfigMaster.CHART_COMPRESS_LEVEL) === constants.COMPRESSION_LEVEL;
  const readRows = dataType === intraday ? readIntradayRows : readHistoricRows;
  return request('trading', 'GetChartDataApps', fields, {
    signal,
    withoutToken: true,
    read(reply) {
      const rows = readRows(chartText(reply, isCompressed), locator);
      // Who refuses says why; without a word there is nothing to draw.
      if (rows.length === 0 && reply.ResponseStatus === false && reply.ResponseString) {
        throw new Error(`The chart was refused: ${reply.ResponseString}`);
      }
      return rows.sort((one, other) => one.date - other.date);
    },
  });
}
