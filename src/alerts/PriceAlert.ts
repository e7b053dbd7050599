import type { ScripId } from '@/channel/ScripMap';
import { C_S_TAG_ALERT_IN_QUEUE, C_S_TAG_ALERT_SUCCESS } from '@/core/constants';
import { type Dictionary, dictionary } from '@/core/Global';
import { ungrouped } from '@/core/numbers';
import type { WebServiceResponse } from '@/core/request';
import { GetMarketSegmentID } from '@/trading/methods/segments';

/** What an alert watches for: a figure of the market, compared with another or with a typed value. */
export interface AlertTerms {
  Param1: number;
  Operator: number;
  Param2: number;
  UseValue: string;
  /** The ways in which the client hears of it, a bit each. */
  MsgMode: number;
  Remark: string;
  /** Stands until it is cancelled, not for a day only. */
  GTC: boolean;
}

/** A price alert as the broker keeps it. */
export interface PriceAlert extends AlertTerms {
  ScripData: ScripId;
  Symbol: string;
  InstName: string;
  /** The locator of the scrip's prices. */
  Decimals: string;
  Condition: string;
  /** What the broker says of how long it stands. */
  GTCVal: string;
  /** The broker's number of it. */
  QueryStampId: number;
  /** The broker's number of its kind of condition. */
  PredefinedId: number;
  /** Changed or removed, and not yet read again. */
  DisplayMsg: string;
  CanPerformAction: boolean;
  Triggered: boolean;
  SetTime: string;
  TriggeredTime: string;
}

/** Reads a table of the trading service: its rows as records, by the names of their cells. */
export function readCells({ ResponseStatus, ResponseObject }: WebServiceResponse): Dictionary[] {
  if (!ResponseStatus) throw new Error('The table was refused');
  const { dtRows } = JSON.parse(ResponseObject ?? '') as {
    dtRows: { dtCells: { CellId: string; CellValue: unknown }[] }[];
  };
  return dtRows.map(({ dtCells }) => {
    const record = dictionary();
    for (const { CellId, CellValue } of dtCells) record[CellId] = String(CellValue ?? '');
    return record;
  });
}

const whole = (text: string | undefined): number => Number.parseInt(text ?? '', 10) || 0;

export function priceAlert(cells: Dictionary, hasTriggered: boolean): PriceAlert {
  const either = (...names: string[]) =>
    names.map((name) => cells[name]).find((value) => value !== undefined) ?? '';
  return {
    ScripData: {
      MktSegId: GetMarketSegmentID(whole(either('nMarketSegmentId', 'MarketSegmentID'))),
      Token: either('nToken', 'Token'),
    },
    Param1: whole(cells.bParam1),
    Param2: whole(cells.bParam2),
    Operator: whole(cells.bOperator),
    UseValue: ungrouped(either('fVal1')),
    GTC: either('nGTC', 'GTC') !== '0',
    GTCVal: either('GTC'),
    Remark: either('pRemarks', 'Remarks'),
    MsgMode: whole(cells.nMessageBox),
    Condition: either('Alert Condition'),
    Decimals: either('fDecimals'),
    InstName: either('pInstrumentName'),
    Symbol: either('pSymbol'),
    QueryStampId: whole(cells.QueryStampId),
    PredefinedId: whole(cells.PredefinedId),
    Triggered: hasTriggered || cells.nTriggered === '1',
    SetTime: either('Set Time'),
    TriggeredTime: either('Triggered Time'),
    DisplayMsg: C_S_TAG_ALERT_SUCCESS,
    CanPerformAction: !hasTriggered,
  };
}

/** The broker has taken a change; the alert itself is read again in a moment. */
export const inQueue = { DisplayMsg: C_S_TAG_ALERT_IN_QUEUE, CanPerformAction: false };
