import { brokerNow } from '@/core/brokerClock';
import { daysUntilExpiry } from '@/core/dates';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { fullNameOf } from './methods/scripDisplay';

/** The year that shares have in place of an expiry. */
const never = '1980';

/** Its last day is past: it can not be traded any more, and another contract may have its token. */
export const hasExpired = ({ ExpiryDate }: Pick<fn_Scrip, 'ExpiryDate'>): boolean =>
  !ExpiryDate.includes(never) && (daysUntilExpiry(ExpiryDate, brokerNow()) ?? 0) < 0;

/** For who has had it on a form overnight. */
export const expiryNotice = (scrip: fn_Scrip): string => `${fullNameOf(scrip)} has expired.`;
