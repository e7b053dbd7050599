import type { LiveQuote } from '@/market/quote/LiveQuote';
import { groupDigits } from '@/trading/methods/numbers';
import type { Figure } from '../controls/Figures.vue';

/** The four prices of the day, with a dash for what isn't known. */
export const dayPrices = (day: LiveQuote['figures']): Figure[] => [
  ['Open', groupDigits(day.OpenPrice) || '–'],
  ['High', groupDigits(day.HighPrice) || '–'],
  ['Low', groupDigits(day.LowPrice) || '–'],
  ['Close', groupDigits(day.ClosePrice) || '–'],
];
