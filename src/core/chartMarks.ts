/**
 * Historic chart rows travel compact: each mark stands for a run of characters that the rows repeat often. The
 * chart service writes them with the same table, in this order. No mark occurs in a plain row.
 */
export const chartMarks: readonly (readonly [mark: string, run: string])[] = [
  ['Z', ',0,0,0,0,'],
  ['Y', ',0,0,0,'],
  ['X', ',0,0,'],
  ['W', ',0,'],
  ['V', '0,'],
  ['P', ',+'],
  ['M', ',-'],
  ['F', '5,'],
  ['A', '10'],
  ['B', '20'],
  ['C', '30'],
  ['D', '40'],
  ['E', '50'],
  ['G', '60'],
  ['H', '70'],
  ['I', '80'],
  ['J', '90'],
  ['a', '0'],
  ['b', '1'],
  ['c', '2'],
  ['d', '3'],
  ['e', '4'],
  ['f', '5'],
  ['g', '6'],
  ['h', '7'],
  ['i', '8'],
  ['j', '9'],
  ['K', '00'],
];
