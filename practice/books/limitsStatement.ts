/*
 * Works out what a client may still trade with or withdraw, and writes it as a table of limits in
 * rupees. Orders and positions are reduced to funds used and gains, booked and open, for each kind
 * of asset; usedByAsset joins these into the amount taken. That amount is subtracted from the
 * balance, both in the statement and in freeOf, which answers for a single money product. Amounts
 * stay in paise until the table is written.
 */
import { segmentOf } from '@/core/segmentTable';
import type { Client } from '../accounts/clients';
import { accountOf, balanceOf, type MoneyProduct, moneyProducts } from '../accounts/money';
import type { Broker } from '../broker';
import type { Position } from '../orders/orders';
import { usedFunds } from '../orders/risk';
import { table } from '../records';
import { sidesOf } from './positionRows';

type Amounts = readonly [trading: number, ipo: number, mutualFunds: number];
type Row = [label: string, amounts: Amounts];

/**
 * The order is shared with the labels of the statement's parts, which are matched by index.
 */
const assets = ['equity', 'derivatives', 'commodity', 'currency'] as const;
type Asset = (typeof assets)[number];

/**
 * Equity outside the cash segment counts as derivatives; other assets keep their name in every
 * segment.
 */
function assetOf(segment: number): Asset {
  const { kind, asset } = segmentOf(segment)!;
  return asset === 'equity' && kind !== 'cash' ? 'derivatives' : asset;
}

/** What a position has gained today, in paise: with what was sold again, and with what is still there. */
function gainsOf(position: Position): { booked: number; open: number } {
  const { quote } = position;
  const { bought, boughtValue, sold, soldValue } = sidesOf(position, false);
  const closed = Math.min(bought, sold);
  // Turns price times quantity into paise, by the contract's multiplier and the quote's price
  // scale.
  const inPaise = (100 * quote.instrument.multiplier) / quote.instrument.locator;
  // With either side empty nothing is closed, and the averages would divide by zero.
  const booked = closed === 0 ? 0 : (soldValue / sold - boughtValue / bought) * closed;
  // The whole gain, from which the booked part is subtracted. Bought 10 for 1000, sold 4 for 440
  // and last at 120: booked is (110 - 100) * 4 = 40, the whole is 720 - 1000 + 440 = 160, and 120
  // is open.
  const all = (bought - sold) * quote.last - boughtValue + soldValue;
  return { booked: Math.round(booked * inPaise), open: Math.round((all - booked) * inPaise) };
}

const one = (amount: number): Amounts => [amount, 0, 0];
const sum = (amounts: readonly number[]) => amounts.reduce((all, amount) => all + amount, 0);
const minus = (amounts: Amounts, less: Amounts): Amounts => [
  amounts[0] - less[0],
  amounts[1] - less[1],
  amounts[2] - less[2],
];
/**
 * Blank rows that hold places, as readers go by a row's position.
 */
const noRows = (count: number): Row[] => Array.from({ length: count }, () => ['', [0, 0, 0]]);

/** What a client's orders and positions hold, and what these have gained today, in paise. */
function usedByAsset({ desk }: Broker, client: Client, wanted: readonly Asset[]) {
  // Assets that aren't wanted give 0 and keep their slot, so the four amounts stay in step with
  // the labels.
  const byAsset = (valueOf: (isOf: (held: Pick<Position, 'quote'>) => boolean) => number) =>
    assets.map((asset) =>
      wanted.includes(asset) ? valueOf(({ quote }) => assetOf(quote.instrument.segment) === asset) : 0,
    );
  const used = byAsset((isOf) => usedFunds(client, desk.orders.filter(isOf), desk.positions.filter(isOf)));
  const own = desk.positions.filter((position) => position.client === client);
  const gains = (kind: 'booked' | 'open') =>
    byAsset((isOf) => sum(own.filter(isOf).map((position) => gainsOf(position)[kind])));
  const [booked, open] = [gains('booked'), gains('open')];
  // With 500 used, a loss of 30 makes this 530, which is taken. A gain of 30 makes it 470, and 500
  // is taken.
  const utilised = sum(used) - sum(booked) - sum(open);
  // Losses count at once, gains once they are paid.
  return { used, booked, open, utilised, taken: Math.max(sum(used), utilised) };
}

/** What a client can take out of a product, in paise. */
export function freeOf(broker: Broker, client: Client, product: MoneyProduct): number {
  // Trading uses up the first column's money alone. All assets count here, even when the statement
  // is asked for one.
  const taken = product.column === 0 ? usedByAsset(broker, client, assets).taken : 0;
  return Math.max(0, balanceOf(client, product) - taken);
}

/** The limits of a client, with the rows in their fixed places. Newer managers tell more. */
export function limitsStatement(
  broker: Broker,
  client: Client,
  onlyAsset: string,
  isExtended: boolean,
): string {
  const wanted = assets.filter((asset) => onlyAsset === 'all' || asset === onlyAsset);
  const { used, booked, open, utilised, taken } = usedByAsset(broker, client, wanted);
  const { opening, paidIn, takenOut } = accountOf(client);
  // The casts rely on moneyProducts having three entries in the order of Amounts.
  const limit = moneyProducts.map((product) => balanceOf(client, product)) as unknown as Amounts;
  const free = moneyProducts.map((product) => freeOf(broker, client, product)) as unknown as Amounts;
  const parts = (amounts: number[]): Row[] =>
    ['Equity', 'Derivatives', 'Commodities', 'Currency'].map((label, index) => [label, one(amounts[index]!)]);
  const ofNewer = (rows: Row[]) => (isExtended ? rows : []);
  const ofOlder = (rows: Row[]) => (isExtended ? [] : rows);

  // The number of rows before each label is part of the format: the total limit is row 13, or row
  // 25 when extended. A row added or removed must be made up for in the blank ones.
  const rows: Row[] = [
    ['Deposits', opening as unknown as Amounts],
    ...ofNewer([['Cash deposit', one(opening[0]!)], ...noRows(5)]),
    ['Funds transferred today', paidIn as unknown as Amounts],
    ['Funds withdrawn or allocated', takenOut.map((paise) => -paise) as unknown as Amounts],
    ...ofOlder([['Ad hoc deposit', one(0)]]),
    ['Collateral benefit', one(0)],
    ...noRows(isExtended ? 6 : 3),
    ['Credit for sale', one(0)],
    ...noRows(isExtended ? 4 : 3),
    ...ofNewer([['Option credit for sale', one(0)], ...noRows(2)]),
    ['Total trading power limit', limit],
    ...ofNewer([['Multiplier', one(100)]]),
    ['Limit utilisation', one(sum(used))],
    ...parts(used),
    ['Booked profit and loss', one(sum(booked))],
    ...parts(booked),
    ['Mark-to-market profit and loss', one(sum(open))],
    ...parts(open),
    ['Total utilisation', one(utilised)],
    ['Net available', minus(limit, one(utilised))],
    ['Available for trading', minus(limit, one(taken))],
    ['Available for allocation or withdrawal', free],
  ];
  // Each row ends with the sum of its three amounts, and here paise become rupees.
  return table(
    rows.map(([label, amounts]) => [
      '+',
      label,
      ...[...amounts, sum(amounts)].map((paise) => (paise / 100).toFixed(2)),
    ]),
  );
}
