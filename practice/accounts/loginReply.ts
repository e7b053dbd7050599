/*
 * Builds the text that answers a login: who the client is, where he may trade, which products he
 * may order there, and the host and port for his connections. loginReply gathers the fields in one
 * record, and writeReply turns that record into text. Building a reply also records the login,
 * because previousLogin stores the current time, so a second call for the same login would report
 * the first one as the previous visit.
 */
import * as segments from '@/core/constants/segments';
import * as constants from '@/core/constants';
import { segmentOf } from '@/core/segmentTable';
import { tillDate } from '../books/captions';
import type { Broker } from '../broker';
import { mostDays } from '../orders/requests/standingOrder';
import { tagged } from '../records';
import { newsCategory, newsVendor } from '../streaming/news';
import type { Client } from './clients';
import { previousLogin } from './lastLogin';
import { offersProduct, productNames } from './products';
import { quickLoginOf } from './quickLogin';
import type { Session } from './Sessions';

/**
 * Every id must be in the segment table: for an unknown one the lookup gives nothing, and reading
 * `mapped` throws. Order and length stay those of the ids.
 */
const mapped = (ids: number[]) => ids.map((id) => segmentOf(id)!.mapped);

/** Each field is closed by "|". */
export const writeReply = (fields: Record<string, string | number | boolean>): string =>
  `${tagged(Object.entries(fields))}|`;

/** All that the app has to know of a client who has logged in. */
export function loginReply(
  broker: Broker,
  client: Client,
  session: Session,
  code: string,
  text = '',
): string {
  // An address that uses the default port of its scheme gives an empty port here, and one that is
  // not absolute throws.
  const { hostname, port } = new URL(broker.address);
  // Read once, so that the manager time and the stored login time agree.
  const now = broker.market.now();
  // Months count from 0 in a Date, hence the 1. With the time added below, 5 March 2027, 9:07:00
  // becomes "2027,3,5,9,7,0", without leading zeros.
  const clock = [now.getFullYear(), now.getMonth() + 1, now.getDate()];
  // Split from cash so that the GTD field can list cash segments first, whatever their order in
  // the account.
  const derivatives = client.tradingSegments.filter((id) => segmentOf(id)?.kind !== 'cash');
  const cash = client.tradingSegments.filter((id) => segmentOf(id)?.kind === 'cash');

  // TSLAllowed joins the mapped ids bit by bit: 1, 2 and 8 would give 11, and no segments give 0.
  // Without an MPIN the spread at the end adds no fields at all.
  return writeReply({
    [constants.C_V_TAG_AUTHCODE]: code,
    [constants.C_V_TAG_ORDERRORSTRING]: text,
    [constants.C_V_TAG_SESSIONID]: session.token,
    [constants.C_V_TAG_USERNAME]: client.name,
    [constants.C_V_TAG_LOGINGROUPID]: client.groupId,
    [constants.C_V_TAG_USERCODE]: client.userCode,
    [constants.C_V_TAG_GROUPCODE]: '1',
    [constants.C_V_TAG_LOGINTHRUHARN]: true,
    [constants.C_V_TAG_HARNUSER]: true,
    [constants.C_V_TAG_SI_TEMPLATEID]: 'HTML5',
    [constants.C_V_TAG_MANAGERVERSION]: constants.C_S_MANAGER_VER_10005,
    [constants.C_V_TAG_MANAGERIP]: '1',
    [constants.C_V_TAG_MANAGERTIME]: [...clock, now.getHours(), now.getMinutes(), now.getSeconds()].join(','),
    [constants.C_S_TAG_LASTLOGONDATETIME]: previousLogin(client, now),
    [constants.C_V_TAG_LASTLOGINIPADDR]: hostname,
    [constants.C_V_TAG_CLIENTORDERNO]: broker.desk.numbers.last(client),

    [constants.C_S_TAG_EXCHANGEALLOWED]: client.segments.join('$'),
    [constants.C_S_TAG_LOGINALLOWED]: client.tradingSegments.join('$'),
    [constants.C_V_TAG_MARGINPLUSALLOWED]: client.tradingSegments
      .filter((id) => offersProduct(id, constants.C_S_PRODUCTTYPE_MP_VALUE))
      .join('$'),
    [constants.C_V_TAG_ALLOWEDPRODUCTSLIST]: '2@MF$3@IPO',
    [constants.C_V_TAG_MKT_PROT_PERC]: mapped(client.tradingSegments)
      .map((id) => `${id}:500`)
      .join('$'),
    [constants.C_V_TAG_COL]: client.tradingSegments.includes(segments.C_V_NSE_DERIVATIVES),
    [constants.C_V_TAG_JUMPBOTHLTPANDTRIGPRICE]: true,
    OEPRODUCT: client.tradingSegments.map((id) => `${id}:${productNames(id).join('$')}`).join(';'),
    TSLAllowed: mapped(client.tradingSegments).reduce((mask, id) => mask | id, 0),
    [constants.C_V_TAG_GTDCONFIGURATION]: `${mostDays}$1$${tillDate}`,
    [constants.C_V_TAG_GTDALLOWEDEXCHANGES]: `D:${mapped([...cash, ...derivatives]).join('$')}`,

    [constants.C_S_TAG_NEWS_VENDORCODE]: newsVendor,
    [constants.C_S_TAG_NEWS_CATEGORIES]: newsCategory,

    [constants.C_V_TAG_STREAMINGALLOWED]: true,
    [constants.C_V_TAG_MULTIQC]: 'ON',
    [constants.C_V_TAG_QCINTERACTIVEIP]: hostname,
    [constants.C_V_TAG_QCINTERACTIVEPORT]: port,
    [constants.C_V_TAG_QCINTERACTIVEWSSPORT]: port,
    [constants.C_V_TAG_QCBROADCASTIP]: hostname,
    [constants.C_V_TAG_QCBROADCASTPORT]: port,
    [constants.C_V_TAG_QCBROADCASTWSSPORT]: port,

    [constants.C_V_TAG_2FA_VENDORID]: client.secondFactor?.vendor ?? '0',
    mobile: client.mobile,
    email: client.email,
    DP_MAPPED: true,
    BANNED_SCRIP_POPUP: 'ON',
    GSM_GRADE_CATEGORY: 'ON',
    MYSTOCKEXISTS: 1,
    // Who has no MPIN is asked to choose one.
    ...(quickLoginOf(client).mpin && {
      MPINEXPIRYDAYS: 90,
      MPINSKIPPED: 0,
      MPININVALIDATTEMPT: quickLoginOf(client).wrongMPINs,
    }),
  });
}
