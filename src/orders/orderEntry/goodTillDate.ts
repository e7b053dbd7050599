import { brokerNow, inDays } from '@/core/brokerClock';
import { C_V_REORDER_PAGENO } from '@/core/constants';
import { daysUntilExpiry, dayText } from '@/core/dates';
import { Global } from '@/core/Global';
import { brokerDay } from '@/core/newDay';
import { openDatePicker } from '@/core/services/datePicker';
import { wholeNumber } from './entries';
import { isFrom, isInCash, type OrderForm } from './form';

/** Shares: the broker says how long an order may stand, and how long it does unless the client chooses. */
export function FillGTDDaysforEquitities(form: OrderForm): void {
  offerDates(form, inDays(wholeNumber(Global.Constants.C_S_GTD_DEFAULT_DAYS)), form.ModifyFlag);
}

/** Contracts: an order can stand until they expire. */
export function FillGTDDaysforMCX(form: OrderForm): void {
  offerDates(form, latestDate(form), form.ModifyFlag || isFrom(form, C_V_REORDER_PAGENO));
}

const latestDate = (form: OrderForm): Date =>
  inDays(
    isInCash(form)
      ? wholeNumber(Global.Constants.C_S_GTD_MAX_DAYS)
      : Math.max(0, daysUntilExpiry(form.SelExpire, brokerNow()) ?? 0),
  );

function offerDates(form: OrderForm, preselected: Date, keepsDate: boolean): void {
  form.SelDate = (keepsDate && form.bookedTill) || preselected;
  limitDates(form);
}

/** The limits follow the broker's day. */
function limitDates(form: OrderForm): void {
  form.SelMinDate = brokerDay();
  form.SelMaxDate = dayText(latestDate(form));
}

export function OpenDatePicker(form: OrderForm): void {
  if (!form.SelMaxDate) return;
  limitDates(form);
  openDatePicker({
    chosen: form.SelDate || brokerNow(),
    today: brokerDay(),
    earliest: form.SelMinDate,
    latest: form.SelMaxDate,
    onSet: (date) => {
      form.dropReview();
      form.SelDate = date;
    },
  });
}
