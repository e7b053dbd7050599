import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import type { Page } from '@/core/lists/LoadedList';
import type { Field } from '@/core/records';
import { type Answer, request, type WebServiceResponse } from '@/core/request';

const everything = '0';
const usualPageSize = '20';

/** The page size that the broker sets for this kind of device. */
export function pageSize(): string {
  const device = Global.applicationType === Global.TABLET ? 'TABLET' : 'MOBILE';
  return Global.dConfigMaster[`ORDTRDBOOK_${device}_DOWNLOAD_PAGESIZE`] || usualPageSize;
}

/** Fields that several book requests have; each book sends its own choice in its own order. */
export const fieldOf = {
  segment: () => [constants.C_V_TAG_MKTSEGID, everything],
  userCode: () => [constants.C_V_TAG_USERCODE, Global.User.UserCode],
  token: () => [constants.C_V_TAG_SCRIPTOKEN, everything],
  gatewayNumber: () => [constants.C_V_TAG_GATEWAYORDERNO, ''],
  symbol: () => [constants.C_V_TAG_SYMBOL, ''],
  exchangeNumber: () => [constants.C_V_TAG_ORDEXCHORDERNO, ''],
  device: () => [constants.C_V_TAG_ISTABLETDEVICE, constants.C_S_HTML_MOBILE_DEVICE],
  manager: () => [constants.C_V_TAG_MANAGERVERSION, Global.User.ManagerVersion],
  afterMarket: () => [constants.C_V_TAG_AMOLICENSEALLOWED, '1'],
  pageSize: () => [constants.C_S_OB_PAGESIZE, pageSize()],
  template: () => [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
} satisfies Record<string, () => Field>;

/** What the books of single orders begin with: each order, of any kind. */
export const everyOrder = (): Field[] => [
  fieldOf.segment(),
  fieldOf.userCode(),
  fieldOf.token(),
  fieldOf.gatewayNumber(),
  fieldOf.symbol(),
  fieldOf.exchangeNumber(),
  fieldOf.device(),
  fieldOf.manager(),
  [constants.C_V_TAG_ORDERTYPE, '0'],
  fieldOf.afterMarket(),
];

/** Asks for a page of a book; `readRows` throws when the reply is none. */
export function requestPage<Row>(
  method: string,
  fields: readonly Field[],
  signal: AbortSignal,
  readRows: (reply: WebServiceResponse) => Row[],
): Promise<Answer<Page<Row>> | undefined> {
  const read = (reply: WebServiceResponse) => ({ rows: readRows(reply), pages: reply.TotalRecords });
  return request('trading', method, fields, { signal, read });
}
