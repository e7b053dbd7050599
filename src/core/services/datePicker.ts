import { dayText } from '../dates';
import { dateOfDay, type Day, type DayLimits, today as deviceToday, withinLimits } from '../days';
import { ViewGlobal } from '../ViewGlobal';

interface DateQuestion extends DayLimits {
  chosen: Date;
  /** Where it isn't the device's. */
  today?: Day;
  /** Hears of the date when the client confirms it. */
  onSet(date: Date): void;
}

export interface DatePickerScope extends DayLimits {
  date: Day;
  today: Day;
}

/** Asks for a day. Nothing changes until the client presses "Set". */
export function openDatePicker({
  chosen,
  today = deviceToday(),
  earliest,
  latest,
  onSet,
}: DateQuestion): void {
  const limits = { earliest, latest };
  const scope: DatePickerScope = { date: withinLimits(dayText(chosen), limits), today, ...limits };
  void ViewGlobal.Popup.show({
    title: 'Select a Date',
    template: 'DatePicker',
    scope,
    buttons: [{ text: 'Close' }, { text: 'Set', kind: 'main' }],
  }).then((button) => {
    if (button === 2) onSet(dateOfDay(scope.date)!);
  });
}
