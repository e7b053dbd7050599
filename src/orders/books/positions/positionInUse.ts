import { hasJustTraded } from '@/channel/accountNews';
import { isBeingOrdered, isConverting } from '@/channel/givenOrders';
import { isSameScrip, type ScripId } from '@/channel/ScripMap';
import { Global } from '@/core/Global';
import { request, type WebServiceResponse } from '@/core/request';
import { whileBusy } from '@/core/whileBusy';
import { groupDigits } from '@/trading/methods/numbers';
import { GetAMOProductTypeValue, GetProductTypeValue } from '@/trading/methods/productCaptions';
import { isMarketOpen } from '../../sendConfirmed';
import { findWaitingOrder } from '../orderBook/findOrder';
import type { OrderBookRow } from '../orderBook/OrderBookRow';
import type { NetPositionRow } from './NetPositionRow';
import { positionsMethod, positionsRequest, type PositionType, readPositions } from './positionBook';

/** A position of which the client closes or converts a part. */
export interface PositionInUse {
  scrip: ScripId;
  /** As the broker calls it. */
  product: string;
  /** The side of an order that closes it. */
  closingSide: string;
  /** What there is of it in its row. */
  quantityIn: (row: NetPositionRow) => number;
}

/** A position's row and its scrip's record may caption the product in different ways. */
const isSameProduct = (one: string, other: string): boolean =>
  one === other ||
  (GetProductTypeValue(one) !== '' && GetProductTypeValue(one) === GetProductTypeValue(other));

/** Whether an order of the book closes such a position. */
export const closes =
  ({ scrip, product, closingSide }: PositionInUse) =>
  ({ ScriptName, Buy_Sell, Product_Type }: OrderBookRow): boolean =>
    Buy_Sell === closingSide &&
    isSameScrip(ScriptName.ScripDet, scrip) &&
    isSameProduct(GetAMOProductTypeValue(Product_Type.trim()), product);

/** How much is left of it; nothing when that can't be learnt. */
export async function quantityLeft(
  { scrip, product, quantityIn }: PositionInUse,
  signal: AbortSignal,
): Promise<number | undefined> {
  const read = (reply: WebServiceResponse) => {
    const row = readPositions(reply).find(
      ({ ScriptName, Product_Type }) =>
        isSameProduct(Product_Type, product) && isSameScrip(ScriptName.ScripDet, scrip),
    );
    return row ? Math.max(0, quantityIn(row)) : 0;
  };
  const ask = (type: PositionType) =>
    request('trading', positionsMethod, positionsRequest(type), { signal, read });
  // Either view may leave out what the other has.
  const answers = await Promise.all([ask('0'), ask('1')]);
  const left = Math.max(...answers.map((answer) => answer?.reply ?? Infinity));
  return signal.aborted || !Number.isFinite(left) ? undefined : left;
}

export const changeOf = (left: number, use: string): string =>
  `Your position has changed meanwhile. ${left > 0 ? `${groupDigits(left)} are` : 'Nothing is'} left to ${use}.`;

/** The client decides in spite of what is in doubt. */
export const goOn = (...doubts: string[]): string => `${doubts.join(' ')} Do you want to go on?`;
const mayBeLess = (cause: string): string => `${cause} Less of it may be left than you see here.`;

export const notKnown = 'The broker does not say what is left of your position.';
export const justTraded = mayBeLess('An order of yours has closed a part of this position a moment ago.');

/** What is in doubt because the position doesn't show yet what takes of it; nothing without such a cause. */
export const doubtAbout = async (position: PositionInUse, signal: AbortSignal): Promise<string> =>
  hasJustTraded(position.scrip, position.closingSide) ? justTraded : doubtOfOrders(position, signal);

/** The same without trades, for who is asked about them later. */
export async function doubtOfOrders(position: PositionInUse, signal: AbortSignal): Promise<string> {
  const { scrip, product, closingSide } = position;
  const { MktSegId } = scrip;
  const manager = Global.ExchManager!;
  const code = manager.GetProductTypeValue(product, manager.GetMktStatus(MktSegId), MktSegId);
  if (isConverting(scrip)) return mayBeLess('A part of your position is still being converted.');
  if (isBeingOrdered(scrip, closingSide, code)) {
    return mayBeLess('The broker has not answered another order of yours that closes this position.');
  }
  if (isMarketOpen(MktSegId)) return '';
  const waiting = await findWaitingOrder(closes(position), signal);
  if (!waiting?.reply) return notKnown;
  return waiting.reply.row
    ? mayBeLess('Another order of yours that closes this position waits for the market to open.')
    : '';
}

/** Who must get out of a position is not held up by a broker who does not answer: it brings nothing then. */
export function inTime<Result>(reading: Promise<Result>, milliseconds = 3_000): Promise<Result | undefined> {
  const end = new Promise<undefined>((resolve) => setTimeout(() => resolve(undefined), milliseconds));
  return whileBusy(Promise.race([reading, end]));
}
