import { groupDigits } from '@/trading/methods/numbers';

/** An amount of the statement with its digits grouped. One that is missing keeps its dashes. */
export const amountText = (amount: string): string => groupDigits(amount).replace(/^-(?=\d)/, '−');

/** The same with its currency. */
export const rupeesIn = (amount: string): string => amountText(amount).replace(/^−?(?=\d)/, '$&₹');
