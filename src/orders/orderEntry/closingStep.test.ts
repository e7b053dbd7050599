/*
 * Runs `closingStep` over a table of orders and positions, and checks both the quantity that goes
 * out and the question that the client gets. A row names only what departs from a position just
 * read, with nothing in doubt.
 */
import { expect, it } from 'vitest';
import { closingStep, type KnownPosition } from './closingStep';

const unread = { isRead: false };

// After consent, 980 left of 990 passes because it is at least 891, nine tenths; 4 left of 8 is
// below 7.2, so the question comes again.
it.each<
  [
    quantity: number,
    left: number,
    more: Partial<KnownPosition> & { isAgreed?: boolean },
    closes: number,
    asks: string,
  ]
>([
  [10, 10, {}, 10, ''],
  [4, 10, {}, 4, ''],
  [1_000, 990, {}, 990, '990 are left now. Close 990?'],
  [10, 1, {}, 1, '1 is left now. Close 1?'],
  [10, 0, {}, 0, ''],
  [10, 0, { ...unread, isAgreed: true }, 0, ''],
  // He has agreed to 990, and another order goes on.
  [990, 980, { mayLack: 20, isAgreed: true }, 990, ''],
  [8, 4, { isAgreed: true }, 4, '4 are left now. Close 4?'],
  // The broker may not have counted what has just traded.
  [10, 10, { mayLack: 2 }, 10, 'a moment ago'],
  [5, 10, { mayLack: 2 }, 5, ''],
  [5, 10, { mayLack: Infinity }, 5, 'a moment ago'],
  // He does not say what is left.
  [10, 10, unread, 10, 'does not say what is left of your position. Do'],
  [
    10,
    10,
    { ...unread, mayLack: 2 },
    10,
    'does not say what is left of your position. An order of yours has closed',
  ],
  [10, 10, { ...unread, goesOn: true }, 10, ''],
  [10, 10, { ...unread, goesOn: true, mayLack: 2 }, 10, 'a moment ago'],
  [10, 8, { ...unread, goesOn: true }, 8, '8 are left now. Close 8?'],
])(
  'of an order for %i, with %i left and %o, closes %i and asks "%s"',
  (quantity, left, more, closes, asks) => {
    // The row's own values come last and override the defaults.
    const { isAgreed, ...known } = { isRead: true, goesOn: false, mayLack: 0, ...more };
    const step = closingStep(quantity, { left, ...known }, isAgreed);
    // An empty `asks` demands that there is no question at all; otherwise a part of its text is
    // enough.
    expect(step).toEqual({ quantity: closes, question: asks && expect.stringContaining(asks) });
  },
);
