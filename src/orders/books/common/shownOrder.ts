import { C_S_ORDER_STOPLOSS_TEXT } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { numberOf } from '@/core/numbers';
import { inWords, none } from '@/core/texts';
import { groupDigits } from '@/trading/methods/numbers';
import { contractOf } from '@/trading/methods/scripDisplay';
import { priceName } from '../../names';
import type { BookedOrder } from './BookedOrder';
import { type StatusStyle, tradedQuantity } from './rowFacts';

/** "40 of 1,000" while an order waits for more, and its quantity once it is over. */
export function tradedOf(total: number | string, pending: number | string, status: StatusStyle): string {
  if (status !== 'pending') return groupDigits(total);
  const traded = tradedQuantity(total, pending);
  if (Number.isNaN(traded)) return `${none} of ${groupDigits(total)}`;
  return `${groupDigits(traded)} of ${groupDigits(traded + numberOf(pending))}`;
}

export const statusName = (status: string, isCancelling: boolean): string =>
  isCancelling ? 'Cancelling' : inWords(status);

/** What makes the price of a booked order. */
export type Priced = Pick<BookedOrder, 'Price' | 'Trigger_Price' | 'Order_Type'>;

/** Only a stop loss waits for its trigger. */
const triggerOf = ({ Trigger_Price, Order_Type }: Priced): string =>
  Order_Type.trim().startsWith(C_S_ORDER_STOPLOSS_TEXT) ? Trigger_Price : '';

/** An order without a price is one at market only where its type says so. */
const isPriceKnown = ({ Price, Order_Type }: Priced): boolean =>
  !/^[-\s]*$/.test(Price) || Order_Type.includes('MKT');

/** What a booked order trades at. */
export const priceOf = (order: Priced): string =>
  isPriceKnown(order) ? priceName(order.Price, triggerOf(order)) : none;

/** It has no price but that trigger. */
export const hasTriggerOnly = (order: Priced): boolean =>
  isPriceKnown(order) && numberOf(order.Price) === 0 && numberOf(triggerOf(order)) > 0;

/** What stands below the name of a row. The terms of a contract have a line for themselves, as in the watch list. */
export function noteOf(scrip: fn_Scrip, facts: readonly string[]): string {
  const known = facts.filter((fact) => fact !== '' && fact !== none).join(' · ');
  return [contractOf(scrip), known].filter(Boolean).join('\n');
}

/** What `ScripName` draws as a text, by which a column knows its width: brackets stand for the frames of tags. */
export const taggedName = (
  scrip: Pick<fn_Scrip, 'DisplaySymbol' | 'DisplayExchange'>,
  side?: string,
): string => `${side ? `[${side}] ` : ''}${scrip.DisplaySymbol} [${scrip.DisplayExchange}]`;
