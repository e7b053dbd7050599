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
}

/** A list that comes whole with one request. Who isn't logged in asks without a token. */
export class FetchedList<Row extends object> extends LoadedList<Row> {
  constructor(private source: ListSource<Row>) {
    super();
  }

  protected override async load(_page: number, signal: AbortSignal): Promise<Answer<Page<Row>> | undefined> {
    const { method, fields, read } = this.source;
    const content = fields();
    if (!content) return { reply: { rows: [] } };
    return request('trading', method, content, {
      signal,
      withoutToken: !Global.User.QCToken,
      read: (reply) =>
        reply.ResponseStatus === false ? this.refused(reply.ResponseString) : { rows: read(reply) },
    });
  }

  override identityOf(row: Row): string {
    return this.source.identityOf(row);
  }
}
