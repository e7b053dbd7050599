/** What the broker has told: to everybody, or to one kind of user. */
export interface Notification {
  /** "A" everybody, "R" clients, "G" guests. */
  mode: 'A' | 'R' | 'G';
  /**
   * An age and not a date, so an entry never goes stale. Title and text speak from that moment: at
   * 44 hours, "opens tomorrow" is about a day that has already begun.
   */
  hoursAgo: number;
  /**
   * Free text, unlike the mode, so a new topic needs no change to the type.
   */
  topic: string;
  title: string;
  text: string;
}

/**
 * Grouped by mode, with the newest first inside a group, but not sorted as a whole: the ages run
 * 1, 20, 44, 3, 2. Code that mixes modes and needs them by time has to sort. The array is one
 * shared object, so a change to it shows wherever it is imported.
 */
export const notifications: Notification[] = [
  {
    mode: 'A',
    hoursAgo: 1,
    topic: 'System Alerts',
    title: 'Markets close at 15:30 today',
    text: 'Trading in shares and derivatives ends at the usual time. Commodities trade until 23:30.',
  },
  {
    mode: 'A',
    hoursAgo: 20,
    topic: 'Corporate actions',
    title: 'Caldera Steel: interim dividend',
    text: 'Caldera Steel Ltd pays 6.50 a share. Buy before the record date to receive it.',
  },
  {
    mode: 'A',
    hoursAgo: 44,
    topic: 'IPO',
    title: 'Vindhya Minerals opens tomorrow',
    text: 'Price band 118 to 124, lots of 120 shares. The issue stays open for three days.',
  },
  {
    mode: 'R',
    hoursAgo: 3,
    topic: 'Margin',
    title: 'Your margin is enough',
    text: 'All your open positions are covered for today.',
  },
  {
    mode: 'G',
    hoursAgo: 2,
    topic: 'Welcome',
    title: 'Good to see you',
    text: 'Open an account to buy what you watch.',
  },
];

/** What the broker's analysts advise: a line each time they speak. */
export const advice = [
  {
    symbol: 'JALTECH',
    isLong: true,
    lines: [
      { text: 'Buy between 3,400 and 3,420 for 3,560, stop loss 3,350', price: 3410, isBuy: true },
      { text: 'Book half at 3,490, move the stop loss to 3,410', price: 3490, isBuy: false },
    ],
  },
  {
    symbol: 'BRIGHTWAY',
    isLong: false,
    lines: [{ text: 'Sell below 411 for 398, stop loss 417', price: 411, isBuy: false }],
  },
  {
    symbol: 'KESARFOODS',
    isLong: true,
    lines: [{ text: 'Buy at market for 2,480 in three months', price: 0, isBuy: true }],
  },
];
