import { C_V_TAG_SESSIONID } from '@/core/constants';
import { answered, type ClientCall, forClient, type Handler, refused } from '../services/handlers';

/**
 * Answers a report as its vendor does: he takes these fields only, and in this order. Clients are told of their own
 * account only. A list of records is joined as most vendors write it.
 */
export const report = (
  vendor: string,
  tags: string,
  answer: (call: ClientCall) => (string | number)[][] | string,
): Handler =>
  forClient(
    (call) => {
      const given = call.text.split('|').map((field) => field.split('=')[0]);
      if (call.fields.VENDORNAME !== vendor || given.join(' ') !== `VENDORNAME ${tags}`) {
        console.warn(`Practice broker: ${vendor} doesn't take "${given.join(' ')}"`);
        return refused;
      }
      const rows = answer(call);
      if (rows.length === 0) return refused;
      return answered(typeof rows === 'string' ? rows : rows.map((row) => row.join('|')).join('$'));
    },
    ({ fields }) => ({ userId: fields.CLIENTCODE ?? fields.UNAME, token: fields[C_V_TAG_SESSIONID] }),
  );

/** The same web method answers for several vendors, of whom the broker has one. */
export const byVendor =
  (vendors: Record<string, Handler>): Handler =>
  (call) =>
    vendors[call.fields.VENDORNAME ?? '']?.(call) ?? refused;

/** "31-01-2027" as "2027-01-31" */
export const yearFirst = (day = ''): string => day.split('-').reverse().join('-');

/** "2027-01-31" as "31/01/2027" */
export const slashed = (day: string): string => day.split('-').reverse().join('/');

/** Vendors write a field as "name=value". */
export const named = (fields: Record<string, string | number>): string[] =>
  Object.entries(fields).map(([name, value]) => `${name}=${value}`);
