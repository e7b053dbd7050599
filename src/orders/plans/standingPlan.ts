import { type Day, readDay } from '@/core/days';
import { numberOf, ungrouped } from '@/core/numbers';
import type { WebServiceResponse } from '@/core/request';
import { monthlyOptionOf } from './planSchedule';
import { type PlanScrip, scripOfKey } from './planScrips';
import type { PlanKind } from './planSettings';
import { readTables } from './planTables';

/** A plan that stands, in the fields of the form that changes it. */
interface StandingPlan {
  scrip: PlanScrip;
  fields: {
    ToggleBuySellButton: PlanKind;
    SelectedExchange: string;
    SelInvestedBy: string;
    SelQuantity: string;
    SelCapPrice: string;
    SelectedFrequency: string;
    SelectedFrequencySpecific: string;
    SelectedFrequencyDay: string;
    SelectedFrequencyEvery: string;
    SelectedFrequencyDate: string;
    NoOfInstallments: string;
    StartDate: Day;
    /** What the broker has sent for a start date when it names no day. */
    unreadStart: string;
    LTP: string;
  };
}

const positions = { scrip: 5, cap: 9, start: 16 } as const;

/** The values that the form takes as they come. */
const plain = {
  LTP: 6,
  SelQuantity: 8,
  SelectedFrequency: 12,
  SelectedFrequencyDay: 13,
  NoOfInstallments: 14,
  SelectedFrequencyEvery: 19,
  SelInvestedBy: 20,
  ToggleBuySellButton: 22,
  SelectedFrequencyDate: 23,
  SelectedExchange: 26,
} as const;

/** Nothing when the reply holds no plan. */
export function readStandingPlan({ ResponseString }: WebServiceResponse): StandingPlan | undefined {
  const values = readTables(ResponseString)[0]?.[0];
  if (!values) return undefined;
  const taken = Object.fromEntries(
    Object.entries(plain).map(([field, position]) => [field, values[position] ?? '']),
  ) as Pick<StandingPlan['fields'], keyof typeof plain>;
  const start = values[positions.start] ?? '';
  const cap = values[positions.cap] ?? '';
  const StartDate = readDay(start);
  return {
    scrip: scripOfKey(values[positions.scrip] ?? ''),
    fields: {
      ...taken,
      // The form reads its figures as they are typed.
      SelQuantity: ungrouped(taken.SelQuantity),
      NoOfInstallments: ungrouped(taken.NoOfInstallments),
      SelCapPrice: numberOf(cap) === 0 ? '' : ungrouped(cap),
      SelectedFrequencySpecific: monthlyOptionOf(taken),
      StartDate,
      unreadStart: StartDate ? '' : start.trim(),
    },
  };
}
