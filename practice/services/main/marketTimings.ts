import { table } from '../../records';
import { answered, type Handler } from '../handlers';

/** Trading hours of each exchange, and the hours in which orders for the next day are taken. */
export const GetMarketTimingsDetailsApps: Handler = () =>
  answered(
    table([
      ['NSE', '09:15', '15:30', '16:00', '08:45'],
      ['BSE', '09:15', '15:30', '16:00', '08:45'],
      ['MCX', '09:00', '23:30', '23:55', '08:45'],
      ['NSECDS', '09:00', '17:00', '17:30', '08:45'],
    ]),
  );
