import { fixedDecimals } from '@/core/numbers';

type TrendClass = 'mwgridbuy' | 'mwgridsell' | 'mwgridnochg';

/** The change, its percentage in brackets, its trend and, for those who sort by it, the bare percentage. */
type ChangeRecord = [change: string, percentage: string, trend: TrendClass, rawPercentage?: string];

/**
 * The change of a price against the last close, both in rupees. Without either there is none: a scrip that has not
 * traded yet has a last price of "0.00", and has not lost everything.
 */
export function GetChangeInRs(
  LTP: number | string | undefined,
  ClosePrice: number | string | undefined,
  nFormat: number,
  isMktWatch?: unknown,
): ChangeRecord {
  const close = Number.parseFloat(String(ClosePrice));
  const last = Number.parseFloat(String(LTP));
  const difference = last && ClosePrice ? last - close : 0;
  const change = fixedDecimals(difference || 0, nFormat);
  // The percentage follows from the change as it is shown.
  const percentage = fixedDecimals(close ? (Number(change) / close) * 100 : 0, 2);
  const sign = Number(change) < 0 ? '-' : '';
  const trend = sign ? 'mwgridsell' : Number(change) > 0 ? 'mwgridbuy' : 'mwgridnochg';
  const record: ChangeRecord = [change, `(${sign}${percentage.replace('-', '')}%)`, trend];
  if (isMktWatch !== undefined && isMktWatch !== null) record.push(percentage);
  return record;
}
