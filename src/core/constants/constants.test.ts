/*
 * Checks the constants as a whole: that the families can be merged into one module without losing
 * a name, and that certain surprising values and equalities stay as they are.
 */
import { expect, it } from 'vitest';
import * as constants from '.';

/**
 * The index is left out because it passes on the names of the others, which would make them count
 * as repeated.
 */
const modules = import.meta.glob<Record<string, unknown>>(
  ['./*.ts', '!./index.ts', '!./EQSIPConstants.ts', '!./*.test.ts'],
  {
    eager: true,
  },
);

// `export *` drops a name without a word when two families export it.
it('offers every constant of every family under a name of its own', () => {
  const names = Object.values(modules).flatMap((family) => Object.keys(family));
  // Keeps the later occurrences only: in A, B, A the last A has first index 0, not 2, so the
  // result is A.
  const repeated = names.filter((name, index) => names.indexOf(name) !== index);

  // Guards against a pattern that matches no files, with which the two checks below would pass on
  // empty lists.
  expect(names.length).toBeGreaterThan(1000);
  expect(repeated).toEqual([]);
  // Comparing with an empty list, rather than a count, makes a failure print the names concerned.
  expect(names.filter((name) => !(name in constants))).toEqual([]);
});

// Pins these values so that nobody "corrects" them to suit their names.
it('keeps the values that their names contradict', () => {
  expect(constants.C_S_MENU_MARGINREPORT).toBe('272');
  expect(constants.C_S_INSTRUMENT_AUCTSI_TEXT).toBe('AUCTSO');
  expect(constants.C_S_MANAGER_VER_10000).toBe('10.0.0.2');
  expect(constants.C_S_REFRESH_MODE).toBe(1);
});

it('names the currency exchanges as their segments are captioned, which price alerts rely on', () => {
  expect(constants.C_S_NSX_EXCHANGE_TEXT).toBe(constants.C_S_NSX_FUTURES_DESC);
  expect(constants.C_S_BSECDX_EXCHANGE_TEXT).toBe(constants.C_S_BSECDX_FUTURES_DESC);
});
