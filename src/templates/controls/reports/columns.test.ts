import { expect, it } from 'vitest';
import { figureOf } from './columns';

it.each([
  ['-1224000.50', '−12,24,000.50'],
  ['1,224,000', '12,24,000'],
  ['-', '-'],
  ['N.A.', 'N.A.'],
  ['-1500.50 DR', '−1,500.50 DR'],
])('writes %s as %s', (given, written) => expect(figureOf(given)).toBe(written));
