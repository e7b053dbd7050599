/*
 * Serves a news feed worked out from the clock alone, with nothing stored between requests. Time
 * is cut into beats, and the number of a beat decides a headline's id, date and story, so the same
 * headline comes back unchanged until twenty newer ones have pushed it out.
 */
import type { Pages } from '..';
import { json } from '../../web/replies';

const stories: [title: string, description: string][] = [
  ['Rupee opens 6 paise higher against the dollar', 'Dealers point to inflows into shares and a softer dollar abroad.'],
  ['Harbour Bank third-quarter profit rises 14 per cent, bad loans fall', 'Net profit for the three months to December came to Rs. 1,206 crore against Rs. 1,058 crore a year ago. Gross bad loans fell to 1.92 per cent of the book.'],
  ['Crude slips below 74 dollars as stocks build', 'Stocks rose by three million barrels last week, more than had been expected.'],
  ['Caldera Steel starts its second line at Vasai a month early', 'The line adds 400,000 tonnes a year. Full output is planned for the summer.'],
  ['Gold holds near a two-week high before the central bank’s minutes', 'The minutes may say how soon rates will be lowered.'],
  ['Monsoon reservoir levels at 71 per cent of capacity', 'That is four points above the average of ten years.'],
]; // prettier-ignore

const lifetime = 20;
/**
 * In milliseconds.
 */
const beat = 90_000;

/** A headline every minute and a half; the feed holds the last twenty. */
export const pages: Pages = {
  '*': ({ broker: { market } }) => {
    const last = Math.floor(market.now().getTime() / beat);
    const items = Array.from({ length: lifetime }, (_, age) => {
      const number = last - age;
      // The stories repeat in turn. Number 100 takes 100 % 6 = 4, the fifth story, and is dated at
      // the start of its beat, 100 * 90 seconds after the epoch.
      const [title, description] = stories[number % stories.length]!;
      return { guid: `news-${number}`, date: new Date(number * beat).toISOString(), title, description };
    });
    return json({ items });
  },
};
