import { type Day, writeDay } from '@/core/days';

/** A day as the reports about money and shares are asked for it: "03:15:2027". */
export const reportDay = (day: Day): string => writeDay(day, 'mm:dd:yyyy');
