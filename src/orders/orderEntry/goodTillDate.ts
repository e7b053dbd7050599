import { brokerNow, inDays } from '@/core/brokerClock';
import { C_V_REORDER_PAGENO } from '@/core/constants';
import { daysUntilExpiry, dayText } from '@/core/dates';
import { Global } from '@/core/Global';
import { openDatePicker } from '@/core/services/datePicker';
import { wholeNumber } from './entries';
import { isFrom, type OrderForm } from './form';

/** Shares: the broker says how long an order may stand, and how long it does unless the client chooses. */
export function FillGTDDaysforEquitities(form: OrderForm): void {
  const { C_S_GTD_MAX_DAYS, C_S_GTD_DEFAULT_DAYS } = Global.Constants;
  const preselected = inDays(wholeNumber(C_S_GTD_DEFAULT_DAYS));
  offerDates(form, inDays(wholeNumber(C_S_GTD_MAX_DAYS)), preselected, form.ModifyFlag);
}

/** Contracts: an order can stand until they expire. */
export function FillGTDDaysforMCX(form: OrderForm): void {
  const latest = inDays(Math.max(0, daysUntilExpiry(form.SelExpire, brokerNow()) ?? 0));
  offerDates(form, latest, latest, form.ModifyFlag || isFrom(form, C_V_REORDER_PAGENO));
}

function offerDates(form: OrderForm, latest: Date, preselected: Date, keepsDays: boolean): void {
  // 0 is the order's last day: a change must not extend it unasked, also when that has passed.
  const days = wholeNumber(form.SelDay);
  const ownDays = keepsDays && !Number.isNaN(days);
  form.SelDate = ownDays ? inDays(Math.max(0, days)) : preselected;
  form.SelMinDate = dayText(brokerNow());
  form.SelMaxDate = dayText(latest);
}

export function OpenDatePicker(form: OrderForm): void {
  if (!form.SelMaxDate) return;
  openDatePicker({
    chosen: form.SelDate || brokerNow(),
    today: dayText(brokerNow()),
    earliest: form.SelMinDate,
    latest: form.SelMaxDate,
    onSet: (date) => {
      form.dropReview();
      form.SelDate = date;
    },
  });
}
