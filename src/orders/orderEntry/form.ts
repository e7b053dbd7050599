import { C_S_VALUE_GTD, C_V_BSE_CASH, C_V_NSE_CASH } from '@/core/constants';
import { Global } from '@/core/Global';
import { priceDecimals } from '@/trading/exchManager/lots';
import type { fn_ExchManager } from '@/trading/fn_ExchManager';
import type { fn_OrderEntryViewModel } from '../fn_OrderEntryViewModel';

export type OrderForm = fn_OrderEntryViewModel;

export const fileTag = 'tr_OrderEntry';
export const alertTitle = 'Order Entry';

/** What is asked on the way from the form to its confirmation, one thing after the other. */
export const review = 'review';
/** All of that way, from the client's tap until the confirmation opens or he is told why not. */
export const wholeReview = 'whole review';

export const tell = (text: string, onRead?: () => void): void =>
  Global.Popup.showAlert(alertTitle, text, onRead);

/**
 * Asks something on the way from the form to the order. Anything but "Yes" keeps the client on the form, and so does
 * an answer that comes after the form has moved on.
 */
export async function agrees(
  form: Pick<OrderForm, 'questions'>,
  question: string,
  title = alertTitle,
): Promise<boolean> {
  const signal = form.questions.newest(review);
  return (await Global.Popup.ask(title, question, { signal })) && !signal.aborted;
}

export function exchangeManager(): fn_ExchManager {
  if (!Global.ExchManager) throw new Error('Nobody is logged in');
  return Global.ExchManager;
}

/** Whether the order came from one of these screens, by their numbers. */
export const isFrom = ({ PageSource }: OrderForm, ...sources: number[]): boolean =>
  sources.includes(Number(PageSource));

export const isManual = ({ PageSource }: OrderForm): boolean => PageSource === 'MANUAL';

export const isIn = ({ MarketSegmentId }: OrderForm, ...segments: number[]): boolean =>
  segments.includes(Number(MarketSegmentId));

/** Shares of the two exchanges that have rules of their own for them. */
export const isInCash = (form: OrderForm): boolean => isIn(form, C_V_NSE_CASH, C_V_BSE_CASH);

type ProductOf = Pick<OrderForm, 'SelProduct'>;

export const isMarginPlus = ({ SelProduct }: ProductOf): boolean =>
  SelProduct === Global.Constants.C_S_PRODUCTTYPE_MP_TEXT;

export const isBracket = ({ SelProduct }: ProductOf): boolean =>
  SelProduct === Global.Constants.C_S_PRODUCTTYPE_BRACKET_ORDER_TXT;

/** Whether an order stands until a date that it names. */
export const isTillDate = (validity: string): boolean =>
  [C_S_VALUE_GTD, Global.Constants.C_S_VALUE_EQUITY_GTD].includes(validity);

/** Margin-plus and bracket orders carry a second leg that closes the position at a loss. */
export const hasSecondLeg = (order: ProductOf): boolean => isMarginPlus(order) || isBracket(order);

export const decimalsOf = ({ MarketSegmentId, SelDecimalloc }: OrderForm): number =>
  priceDecimals(MarketSegmentId, String(SelDecimalloc).length - 1);
