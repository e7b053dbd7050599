import { fixedDecimals, numberOf } from '@/core/numbers';

/** A price of the vendor with so many decimals; zero where it names none. */
export const vendorNumber = (text: string | undefined, decimals: number): string =>
  fixedDecimals(numberOf(text), decimals);
