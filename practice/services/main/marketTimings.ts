import { table } from '../../records';
import { answered, type Handler } from '../handlers';

/** Trading hours of each exchange, and the hours in which orders for the next day are taken. */
export const GetMarketTimingsDetailsApps: Handler = () =>
  answered(
    table([
      ['NSE', '09:15 AM', '03:30 PM', '04:00 PM', '08:45 AM'],
      ['BSE', '09:15 AM', '03:30 PM', '04:00 PM', '08:45 AM'],
      ['MCX', '09:00 AM', '11:30 PM', '11:55 PM', '08:45 AM'],
      ['NSECDS', '09:00 AM', '05:00 PM', '05:30 PM', '08:45 AM'],
    ]),
  );
