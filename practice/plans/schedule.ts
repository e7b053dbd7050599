/** When a plan buys or sells, by the codes that the app sends. */
export interface Schedule {
  /** "1" daily, "2" weekly, "3" fortnightly, "4" monthly. */
  frequency: string;
  /** Of a monthly plan: "1" a weekday such as the first Monday, "2" a date, "3" the date of its start. */
  option: string;
  /** "1" Monday to "5" Friday. */
  weekday: string;
  /** "1" the first of the month to "4" the fourth, "5" the last. */
  every: string;
  /** Day of the month. */
  date: string;
  start: Date | undefined;
  count: number;
}

const aDay = 24 * 60 * 60 * 1000;
const isWorkday = (day: Date) => day.getDay() > 0 && day.getDay() < 6;

function isLastOfItsKind(day: Date): boolean {
  return new Date(day.getTime() + 7 * aDay).getMonth() !== day.getMonth();
}

function isNamed(day: Date, { weekday, every }: Schedule): boolean {
  if (day.getDay() !== Number(weekday)) return false;
  return every === '5' ? isLastOfItsKind(day) : Math.ceil(day.getDate() / 7) === Number(every);
}

const fitsMonth: Record<string, (day: Date, schedule: Schedule) => boolean> = {
  1: isNamed,
  2: (day, { date }) => day.getDate() === Number(date),
  3: (day, { start }) => day.getDate() === start?.getDate(),
};

const fits: Record<string, (day: Date, schedule: Schedule) => boolean> = {
  1: isWorkday,
  2: (day, { weekday }) => day.getDay() === Number(weekday),
  3: (day, { date }) => [0, 15].some((later) => day.getDate() === Number(date) + later),
  4: (day, schedule) => fitsMonth[schedule.option]?.(day, schedule) ?? false,
};

/** The days of the instalments up to `until`, and the one after. */
export function instalmentDays(schedule: Schedule, until: Date): { past: Date[]; next: Date | undefined } {
  const past: Date[] = [];
  const { start, count, frequency } = schedule;
  if (!start) return { past, next: undefined };
  const last = new Date(until.getFullYear() + 1, until.getMonth(), until.getDate());
  for (let day = start; day <= last && past.length < count; day = nextDay(day)) {
    if (!fits[frequency]?.(day, schedule)) continue;
    if (day > until) return { past, next: day };
    past.push(day);
  }
  return { past, next: undefined };
}

const nextDay = (day: Date) => new Date(day.getFullYear(), day.getMonth(), day.getDate() + 1);
