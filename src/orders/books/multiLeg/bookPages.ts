import { C_S_OB_PAGENO, C_V_TAG_LEGINDICATOR } from '@/core/constants';
import type { Page } from '@/core/lists/LoadedList';
import type { Field } from '@/core/records';
import type { WebServiceResponse } from '@/core/request';
import { fieldOf } from '../common/bookRequest';
import { type MultiLegBookRow, multiLegBookRow, type MultiLegRecord } from './MultiLegBookRow';

/** 4 spreads, 5 orders of two legs, 6 of three. */
export type LegIndicator = 4 | 5 | 6;

interface MultiLegBookReply {
  Table: MultiLegRecord[];
  Table1: { TotalPages?: number | string }[];
}

export const multiLegBookMethod = 'GetMultiOrderBookEmberonApp';

export const multiLegBookRequest = (kind: LegIndicator, page: number): Field[] => [
  fieldOf.segment(),
  fieldOf.userCode(),
  [C_V_TAG_LEGINDICATOR, kind],
  fieldOf.gatewayNumber(),
  fieldOf.symbol(),
  fieldOf.device(),
  fieldOf.manager(),
  fieldOf.afterMarket(),
  [C_S_OB_PAGENO, page],
  fieldOf.pageSize(),
  fieldOf.template(),
];

/** The service answers with a text that holds JSON, in place of the usual record. Rows are numbered from `first`. */
export function readMultiLegBook(reply: string | WebServiceResponse, first = 0): Page<MultiLegBookRow> {
  const text = typeof reply === 'string' ? reply : (reply.ResponseString ?? '');
  const { Table, Table1 } = JSON.parse(text) as MultiLegBookReply;
  const rows = Table.map((record, position) => multiLegBookRow(record, first + position));
  return { rows, pages: Table1[0]?.TotalPages };
}
