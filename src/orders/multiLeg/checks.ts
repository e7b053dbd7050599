import * as segments from '@/core/constants/segments';
import { Global } from '@/core/Global';
import { fixedDecimals, numberOf } from '@/core/numbers';
import { type Amount, isNumber, readAmount } from '@/trading/exchanges/engine/amounts';
import type { Leg, LegNumber } from './Leg';

/** Where a fault is shown. */
export type FaultyField = 'contract' | 'quantity' | 'price' | 'protection';

export interface Fault {
  field: FaultyField;
  /** The leg; a spread is one contract, the first. */
  leg?: LegNumber;
  text: string;
}

/** An order as it is checked: its contracts, and what holds for all of them. */
export interface CheckedOrder {
  isSpread: boolean;
  /** A spread alone, or a place for each leg. */
  lines: readonly (Leg | undefined)[];
  isAtMarket: boolean;
  /** The field is there; empty when it is not filled in. */
  protection: string | undefined;
}

const message = (key: string): string => Global.dMsgMaster[key] ?? '';

/** What is wrong with an order, everything at its place. Without sound contracts nothing else can be told. */
export function faultsOf(order: CheckedOrder): Fault[] {
  const ofContracts = order.isSpread ? spreadFaults(order) : legFaults(order);
  if (ofContracts.length > 0) return ofContracts;
  const lines = order.lines as readonly Leg[];
  return [
    ...lines.flatMap((leg, index) => [
      ...at('quantity', index, quantityFault(leg, index + 1)),
      ...at('price', index, order.isSpread ? spreadPriceFault(leg, order) : priceFault(leg)),
    ]),
    ...at('protection', undefined, protectionFault(order)),
  ];
}

const at = (field: FaultyField, index: number | undefined, text: string | undefined): Fault[] =>
  text === undefined ? [] : [{ field, text, ...(index !== undefined && { leg: (index + 1) as LegNumber }) }];

const spreadFaults = ({ lines }: CheckedOrder): Fault[] =>
  lines[0] ? [] : at('contract', undefined, 'Choose the spread');

const differ = (values: readonly unknown[]): boolean => new Set(values.map(String)).size > 1;
const repeat = (values: readonly unknown[]): boolean => new Set(values.map(String)).size < values.length;

function legFaults({ lines }: CheckedOrder): Fault[] {
  const isPair = lines.length === 2;
  const missing = lines.findIndex((leg) => !leg);
  if (missing >= 0) return at('contract', undefined, `Choose the contract of leg ${missing + 1}`);
  const legs = lines as readonly Leg[];
  if (differ(legs.map((leg) => leg.segment))) {
    const named = isPair ? 'Both Symbol selected is' : 'Selected Symbols are';
    return at('contract', undefined, `${named} of different segment.kindly select for same segment.`);
  }
  if (repeat(legs.map(({ key }) => key.Token))) {
    const text = isPair
      ? 'Both the Symbols should not be same..kindly change.'
      : 'Selected Symbols are same.kindly select different symbols.';
    return at('contract', undefined, text);
  }
  const { segment } = legs[0]!;
  const sharesUnderlying =
    segment === segments.C_V_NSE_DERIVATIVES || (!isPair && segment === segments.C_V_BSE_DERIVATIVES);
  const hasStrangers = sharesUnderlying && differ(underlyingsOf(legs));
  return at('contract', undefined, hasStrangers ? 'Scrip should be of same underlying.' : undefined);
}

/** Not every screen that hands over a contract knows its underlying's token; the symbol tells as much. */
function underlyingsOf(legs: readonly Leg[]): (number | string)[] {
  const tokens = legs.map(({ scrip }) => scrip.AssetToken);
  return tokens.every((token) => Number(token) > 0) ? tokens : legs.map(({ scrip }) => scrip.Symbol);
}

export function quantityFault({ quantity, caption, step, scrip }: Leg, number: number): string | undefined {
  const amount = readAmount(quantity);
  if (amount.text.includes('.')) return `Lot/Qty${message('ZQML47')}`;
  if (!isNumber(amount) || amount.value < 0) return message('ZQML44') + caption;
  if (amount.value === 0) return `Leg${number} Quantity Could not be zero/blank`;
  return amount.value % step === 0 ? undefined : message('ZQML46') + scrip.MarketLot;
}

/** A price is a multiple of the tick. Both are compared in the contract's own units. */
function tickFault(price: Amount, { scrip, locator, decimals }: Leg): string | undefined {
  const tick = numberOf(scrip.PriceTick);
  const isOnTick = !(tick > 0) || Math.round(price.value * locator) % tick === 0;
  return isOnTick ? undefined : message('ZQML62') + fixedDecimals(tick / locator, decimals);
}

function priceFault(leg: Leg): string | undefined {
  const price = readAmount(leg.price);
  const isSound = price.text.trim() !== '' && isNumber(price) && price.value >= 0;
  return isSound ? tickFault(price, leg) : 'Please enter valid Price';
}

/** A spread costs the difference of its legs, which may be below zero. */
function spreadPriceFault(spread: Leg, { isAtMarket }: CheckedOrder): string | undefined {
  if (isAtMarket) return undefined;
  const price = readAmount(spread.price);
  if (!isNumber(price)) return 'Please enter valid Price';
  return price.text.trim() === '' ? 'Price cannot be blank' : tickFault(price, spread);
}

const highestProtection = 99.99;

function protectionFault({ isSpread, lines, protection }: CheckedOrder): string | undefined {
  if (protection === undefined) return undefined;
  const { value } = readAmount(protection);
  if (!(value > 0)) return 'Please enter Protection Percentage';
  if (!isSpread && value > highestProtection)
    return 'Protection percent should be in the range of 0 to 99.99%';
  const listed = Global.User.MarketProtPercList.getItem(String(lines[0]!.mappedSegment));
  if (listed === undefined || listed === '') return undefined;
  const cap = Number(listed) / 100;
  return value > cap ? `${message('ZQML352')}${cap} %` : undefined;
}
