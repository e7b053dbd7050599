import { EQSIPConstants } from '@/core/constants/EQSIPConstants';
import type { WebServiceResponse } from '@/core/request';
import { nameIn, type PickItem, pickItems, readTables, type Table } from './planTables';

const frequencies = {
  weekly: String(EQSIPConstants.C_V_EQSIP_WEEKLYFREQ),
  fortnightly: String(EQSIPConstants.C_V_EQSIP_FORTHNIGHTLYFREQ),
  monthly: String(EQSIPConstants.C_V_EQSIP_MONTHLYFREQ),
};
const options = {
  specificDays: String(EQSIPConstants.C_V_EQSIP_SPECIFICDAYS),
  specificDate: String(EQSIPConstants.C_V_EQSIP_SPECIFICDATE),
  allDates: String(EQSIPConstants.C_V_EQSIP_ALLDATE),
};

/** On which days a plan's instalments may fall, as its frequency offers them. */
interface ScheduleLists {
  days: PickItem[];
  /** "First", "Last" ... of a weekday in the month. */
  every: PickItem[];
  dates: PickItem[];
}

export const noLists: ScheduleLists = { days: [], every: [], dates: [] };

/** Days that the settings offer, for a frequency that brings none of its own. */
export interface UsualDays {
  weekly: PickItem[];
  monthly: PickItem[];
  every: PickItem[];
}

export function readSchedule(
  frequency: string,
  { ResponseString }: WebServiceResponse,
  usual: UsualDays,
): ScheduleLists {
  const [first, second, third] = readTables(ResponseString);
  const itemsOr = (table: Table | undefined, others: PickItem[]) =>
    table?.length ? pickItems(table) : others;
  if (frequency === frequencies.weekly) return { ...noLists, days: itemsOr(first, usual.weekly) };
  if (frequency === frequencies.fortnightly) return { ...noLists, dates: datesOf(first) };
  if (frequency !== frequencies.monthly) return noLists;
  return {
    days: itemsOr(first, usual.monthly),
    every: itemsOr(second, usual.every),
    dates: datesOf(third),
  };
}

/** Rows of lists such as "1,15". */
const datesOf = (table: Table = []): PickItem[] =>
  table.flatMap(([dates = '']) => dates.split(',')).map((date) => ({ Name: date, Value: date }));

export interface Schedule {
  SelectedFrequency: string;
  /** How a monthly plan finds its days. */
  SelectedFrequencySpecific: string;
  SelectedFrequencyDay: string;
  SelectedFrequencyEvery: string;
  SelectedFrequencyDate: string;
}

export const isMonthly = ({ SelectedFrequency }: Schedule): boolean =>
  SelectedFrequency === frequencies.monthly;

/** Which of the lists a schedule chooses from. */
export function choicesIn(schedule: Schedule): { day: boolean; every: boolean; date: boolean } {
  const { SelectedFrequency, SelectedFrequencySpecific: option } = schedule;
  const onDays = isMonthly(schedule) && option === options.specificDays;
  return {
    day: SelectedFrequency === frequencies.weekly || onDays,
    every: onDays,
    date:
      SelectedFrequency === frequencies.fortnightly ||
      (isMonthly(schedule) && option === options.specificDate),
  };
}

/** The days of a plan as "First Monday", "15", or what the broker calls those that need no further choice. */
export function daysInWords(
  schedule: Schedule,
  { days, every, dates }: ScheduleLists,
  monthlyOptions: PickItem[] = [],
): string {
  const chosen = choicesIn(schedule);
  const names = [
    chosen.every && nameIn(every, schedule.SelectedFrequencyEvery),
    chosen.day && nameIn(days, schedule.SelectedFrequencyDay),
    chosen.date && nameIn(dates, schedule.SelectedFrequencyDate),
  ];
  const hasNone = isMonthly(schedule) && !names.some((name) => name !== false);
  return hasNone
    ? nameIn(monthlyOptions, schedule.SelectedFrequencySpecific)
    : names.filter(Boolean).join(' ');
}

/** A choice that the list lacks gives way to its first one. */
export function keepOffered(schedule: Schedule, lists: ScheduleLists): void {
  const offered = (items: PickItem[], chosen: string) =>
    items.some(({ Value }) => Value === chosen) ? chosen : (items[0]?.Value ?? '');
  schedule.SelectedFrequencyDay = offered(lists.days, schedule.SelectedFrequencyDay);
  schedule.SelectedFrequencyEvery = offered(lists.every, schedule.SelectedFrequencyEvery);
  schedule.SelectedFrequencyDate = offered(lists.dates, schedule.SelectedFrequencyDate);
}

/**
 * The service does not say how a monthly plan finds its days, but what it has found them by. Where it names a date and
 * a weekday, nobody knows: the client chooses again.
 */
export function monthlyOptionOf({
  SelectedFrequencyDate: date,
  SelectedFrequencyEvery: every,
}: Pick<Schedule, 'SelectedFrequencyDate' | 'SelectedFrequencyEvery'>): string {
  const [byDate, byDays] = [Number(date) > 0, every !== '' && every !== '0'];
  if (byDate && byDays) return '';
  if (byDate) return options.specificDate;
  return byDays ? options.specificDays : options.allDates;
}
