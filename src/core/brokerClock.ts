import { Global } from './Global';

/**
 * The broker's time, in local fields wherever the device is: his clock at login and what has passed since. Where his
 * could not be read, it is the device's.
 */
export function brokerNow(): Date {
  const { HarnMgrDate, loggedInAt } = Global.User;
  if (Number.isNaN(HarnMgrDate.getTime())) return new Date();
  const now = new Date(HarnMgrDate);
  // In fields: the device's change to summer time is none of the broker's.
  now.setMilliseconds(now.getMilliseconds() + Date.now() - loggedInAt);
  return now;
}

/** This time of day, so many days from the broker's today. */
export function inDays(days: number): Date {
  const date = brokerNow();
  date.setDate(date.getDate() + days);
  return date;
}
