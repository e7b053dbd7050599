import { dayText } from '../dates';
import { ViewGlobal } from '../ViewGlobal';

interface DateQuestion {
  chosen: Date;
  /** Days as "2027-01-31"; a bound that is left out bounds nothing. */
  earliest?: string;
  latest?: string;
  /** Hears of the date when the client confirms it. */
  onSet(date: Date): void;
}

export interface DatePickerScope {
  date: string;
  earliest?: string;
  latest?: string;
}

/** Asks for a day. Nothing changes until the client presses "Set". */
export function openDatePicker({ chosen, earliest, latest, onSet }: DateQuestion): void {
  const scope: DatePickerScope = { date: dayText(chosen), earliest, latest };
  void ViewGlobal.Popup.show({
    title: 'Select a Date',
    template: 'DatePicker',
    scope,
    buttons: [{ text: 'Close' }, { text: 'Set', kind: 'main' }],
  }).then((button) => {
    const [year = 0, month = 0, day = 0] = scope.date.slice(0, 10).split('-').map(Number);
    if (button === 2) onSet(new Date(year, month - 1, day));
  });
}
