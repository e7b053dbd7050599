import { C_S_INSTRUMENT_EQUITIES_TEXT, CONST_LOT_CAPTION } from '@/core/constants';
import { readAmount } from './amounts';
import type { Check } from './Check';
import { message } from './messages';
import type { Order } from './Order';

const isBelow = (smallest: number, { disclosedQuantity }: Order) => smallest > disclosedQuantity.value;

const tooSmall = ({ disclosedCaption, quantityCaption }: Order, share: string) =>
  [
    'DiscQty',
    `${message('ZQML51')}${disclosedCaption} The ${disclosedCaption}${share}${quantityCaption}`,
  ] as const;

/** At least one in so many is disclosed: 4 asks for a quarter. */
export const oneIn = (parts: number, key: string): Check =>
  function* (order) {
    if (isBelow(order.quantity.value / parts, order)) yield tooSmall(order, message(key));
  };

/** At least a percentage that the broker sets; without one, any part will do. */
export const percentage = (read: () => string | number | undefined): Check =>
  function* (order) {
    const percent = readAmount(read());
    if (!isBelow((order.quantity.value * percent.value) / 100, order)) return;
    yield tooSmall(order, `${message('ZQML306')}${percent.text}% of `);
  };

export const oneInTen = (field: string): Check =>
  function* (order) {
    if (isBelow(order.quantity.value / 10, order)) yield [field, message('ZQML49')];
  };

/** For some instruments only, or for the others another rule. */
export const forInstruments =
  (instruments: readonly string[], rule: Check, otherwise: Check = () => []): Check =>
  (order, rules) =>
    (instruments.includes(order.instrument) ? rule : otherwise)(order, rules);

const wholeContracts: Check = function* ({ disclosedQuantity, quantity }) {
  if (disclosedQuantity.value === quantity.value) return;
  yield [
    'DiscQty1',
    `${message('ZQML51')}Disc${CONST_LOT_CAPTION}The Disc${CONST_LOT_CAPTION}${message('ZQML54')}${CONST_LOT_CAPTION}`,
  ];
};

/** A tenth of shares, and contracts whole. */
export const equityDisclosedShare = forInstruments(
  [C_S_INSTRUMENT_EQUITIES_TEXT],
  oneInTen('DiscQty1'),
  wholeContracts,
);
