import { inDays } from '@/core/brokerClock';
import * as statuses from '@/core/constants/orderStatuses';
import { C_S_COMMA_DELIMITER } from '@/core/constants';
import { Check_N_AppendZero, monthNames } from '@/core/dates';
import { none, orNone } from '@/core/texts';
import { GetValdDesc } from '@/trading/methods/validityCaptions';
import { type BookedOrder, termsFrom } from '../common/BookedOrder';
import { scripOf } from '../common/bookScrip';
import { type OrderRecord, readOrderRecord } from '../common/orderRecord';
import { isDeviceAllowed, sideOfCode, sideStyle, statusStyle } from '../common/rowFacts';

/** One order that stands until its date. `Status` is that of the order as a whole. */
export interface GTDBookRow extends BookedOrder {
  /** Of the exchange's order of today. */
  ordStatus: string;
  GTD_Ord_Id: string;
  GTDDays: string;
  QtyOpen: string;
  QtyExe: string;
  QtyCancelled: string;
  PreviousTradedQty: string;
  Series: string;
  /** The date until which the order stands. */
  OrderDate: string;
  /** The order can be withdrawn and changed. */
  isActive: boolean;
}

export const fieldsOfRow = 25;
const wholeRecord = 47;

/** The exchange has the order in its hands. */
const untouchable: string[] = [
  statuses.C_S_ORDERSTATUS_FROZEN_TEXT,
  statuses.C_S_ORDERSTATUS_OMSXMITTED_TEXT,
];

export function gtdBookRow(fields: string[]): GTDBookRow {
  const field = (position: number) => fields[position] ?? '';
  const shown = (position: number) => orNone(fields[position]);
  const ScriptData = fields.at(-1)!;
  const segmentId = Number.parseInt(field(23), 10);
  const record = ScriptData.split(C_S_COMMA_DELIMITER);
  if (record.length < wholeRecord) throw new Error('its order record is cut short');
  const ofOrder = (position: number) => orNone(record[position]);
  const scrip = scripOf(readOrderRecord(ScriptData), segmentId);
  const Buy_Sell = sideOfCode(field(2));
  const status = record[38]!;
  return {
    ModifyFlag: field(0),
    CancelFlag: field(1),
    Buy_Sell,
    ScriptName: scrip,
    Qty: ofOrder(39),
    Price: shown(5),
    ordStatus: shown(6),
    Status: ofOrder(38),
    Pending_Qty: ofOrder(40),
    GTD_Ord_Id: ofOrder(45),
    Time: shown(12),
    ...termsFrom(8, fields),
    Validity: record[43] ? validityOf(segmentId, record[43]) : none,
    GTDDays: ofOrder(44),
    QtyOpen: ofOrder(40),
    QtyExe: ofOrder(41),
    QtyCancelled: ofOrder(42),
    PreviousTradedQty: ofOrder(46),
    Script_Css: sideStyle(Buy_Sell),
    StatusColor: statusStyle(
      status,
      statuses.C_S_ORDERSTATUS_ACTIVE_TEXT,
      statuses.C_S_ORDERSTATUS_COMPLETED_TEXT,
    ),
    ScriptData,
    Series: scrip.Series,
    OrderDate: dateAfter(record[44]!),
    isActive:
      status === statuses.C_S_ORDERSTATUS_ACTIVE_TEXT &&
      !untouchable.includes(field(6)) &&
      isDeviceAllowed(scrip.ScripDet.MapMktSegId),
    iRowSeq: 0,
    OrdDetailsVisible: false,
  };
}

const validityOf = (segmentId: number, code: string): string =>
  GetValdDesc(segmentId, Number.parseInt(code, 10));

/** The day so many days from today, such as "08-FEB-2027"; none when the book gives no number of days. */
function dateAfter(days: string): string {
  if (!/^\s*\d+\s*$/.test(days)) return none;
  const date = inDays(Number(days));
  return [Check_N_AppendZero(date.getDate()), monthNames[date.getMonth()], date.getFullYear()].join('-');
}

/** The order for its actions. The book keeps validity and days of these orders at the end of their record. */
export function gtdOrder({ ScriptData, ScriptName }: GTDBookRow): OrderRecord {
  const record = ScriptData.split(C_S_COMMA_DELIMITER);
  const segmentId = Number(ScriptName.ScripDet.MktSegId);
  const validity = validityOf(segmentId, record[43] ?? '');
  return { ...readOrderRecord(ScriptData), validity, days: record[44] ?? '' };
}
