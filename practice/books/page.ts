import { C_S_OB_PAGENO, C_S_OB_PAGESIZE } from '@/core/constants';
import type { WebServiceResponse } from '@/core/request';
import type { Call } from '../services/handlers';

const usualSize = 20;

export interface Page<Row> {
  rows: Row[];
  pages: number;
}

export function pageOf<Row>(rows: readonly Row[], number: number, size: number): Page<Row> {
  const length = size > 0 ? size : usualSize;
  const first = Math.max(0, number - 1) * length;
  return { rows: rows.slice(first, first + length), pages: Math.ceil(rows.length / length) };
}

/** The page that a request asks for. */
export const requestedPage = <Row>({ fields }: Call, rows: readonly Row[]): Page<Row> =>
  pageOf(rows, Number(fields[C_S_OB_PAGENO]), Number(fields[C_S_OB_PAGESIZE]));

/** Rows as the app reads them, and the number of pages that there are. */
export const written = ({ rows, pages }: Page<string>): WebServiceResponse => ({
  ResponseStatus: true,
  ResponseString: rows.join('$'),
  TotalRecords: String(pages),
});
