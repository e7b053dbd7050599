import { C_S_FIELD_DELIMITER } from '../constants';
import { Global } from '../Global';
import type { Field } from '../records';
import { type Answer, request, type WebServiceResponse } from '../request';
import { LoadedList, type Page } from './LoadedList';

/** Where a list of the trading service comes from. */
export interface ListSource<Row> {
  method: string;
  /** Nothing when there is no reason to ask. */
  fields: () => Field[] | undefined;
  read: (reply: WebServiceResponse) => Row[];
  identityOf: (row: Row) => string;
  /** Who isn't logged in asks for it, too, without a token. */
  isOpenToAll?: boolean;
  /** The service may say no and send its rows all the same. */
  sendsRowsAnyway?: boolean;
}

/** A list that comes whole with one request. */
export class FetchedList<Row extends object> extends LoadedList<Row> {
  override readonly isOpenToAll: boolean;

  constructor(private source: ListSource<Row>) {
    super();
    this.isOpenToAll = source.isOpenToAll === true;
  }

  protected override async load(_page: number, signal: AbortSignal): Promise<Answer<Page<Row>> | undefined> {
    const { method, fields, read } = this.source;
    const content = fields();
    if (!content) return { reply: { rows: [] } };
    return request('trading', method, content, {
      signal,
      withoutToken: !Global.User.QCToken,
      read: (reply) => (this.isRefusal(reply) ? this.refused(reply.ResponseString) : { rows: read(reply) }),
    });
  }

  private isRefusal({ ResponseStatus, ResponseString = '' }: WebServiceResponse): boolean {
    const hasRows = this.source.sendsRowsAnyway && ResponseString.includes(C_S_FIELD_DELIMITER);
    return ResponseStatus === false && !hasRows;
  }

  override identityOf(row: Row): string {
    return this.source.identityOf(row);
  }
}
