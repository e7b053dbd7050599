/*
 * Checks a conversion as the client entered it and describes the position that a conversion
 * request is about. conversionError returns the first problem with the field it belongs to, or
 * nothing when the entry will do. positionOf gives the scrip, the product and a way to read from a
 * row the quantity that the request draws on.
 */
import * as segments from '@/core/constants/segments';
import type { PosConvRequest } from '@/channel/records/PosConvRequest';
import { C_S_ORDER_BUY_TEXT, C_S_ORDER_SELL_TEXT, C_V_ORDER_SELL } from '@/core/constants';
import { numberOf } from '@/core/numbers';
import { segmentIds } from '@/core/segmentTable';
import { readAmount } from '@/trading/exchanges/engine/amounts';
import type { fn_PosConvModel, QuantityLabel } from '../fn_PosConvModel';
import type { NetPositionRow } from './NetPositionRow';
import type { PositionInUse } from './positionInUse';

const delivered = segmentIds('derivatives', 'equity');

/** Contracts of these segments may end in a delivery of shares. */
export const isDeliverable = (segmentId: number | string): boolean => delivered.includes(Number(segmentId));

/**
 * Elsewhere any whole quantity up to the position's will do.
 */
const segmentsOfLots = [
  segments.C_V_NSE_CASH,
  segments.C_V_NSE_DERIVATIVES,
  segments.C_V_BSE_DERIVATIVES,
  segments.C_V_NCDEX_DERIVATIVES,
];

/** Positions there can be converted by the lot only. */
export const inWholeLots = (segmentId: number | string): boolean =>
  segmentsOfLots.includes(Number(segmentId));

type Entry = Pick<
  fn_PosConvModel,
  'SelToProd' | 'positionQuantity' | 'ModifiedQuantity' | 'MktSegId' | 'Lot'
>;

export interface ConversionError {
  /**
   * Names the entry that the text is about.
   */
  field: 'To Product' | 'Quantity';
  text: string;
}

/** The first thing that is wrong with a conversion as entered. */
export function conversionError(entry: Entry): ConversionError | undefined {
  // The product comes first, so a wrong quantity is reported only once a product is chosen.
  if (!entry.SelToProd) return { field: 'To Product', text: 'To Product cannot be empty' };
  const text = quantityError(entry);
  return text === undefined ? undefined : { field: 'Quantity', text };
}

/**
 * With a position of 100 and a lot of 25, 0 is too little, 125 too much, 12.5 not whole and 30 no
 * multiple of the lot, while 50 passes. A position whose own quantity is unknown is refused before
 * any of this.
 */
function quantityError({ positionQuantity, ModifiedQuantity, MktSegId, Lot }: Entry): string | undefined {
  const quantity = readAmount(ModifiedQuantity).value;
  if (!Number.isInteger(positionQuantity)) return 'Quantity value is invaild';
  if (quantity <= 0) return 'Please enter Quantity between 0 and original quantity / Lot';
  // Written as a negation so that NaN, for which every comparison is false, is refused too.
  if (!(quantity <= positionQuantity)) return 'Value greater than original quantity / Lot';
  if (!Number.isInteger(quantity)) return 'Quantity value is invaild';
  // 30 % 25 leaves 5 and is refused. A lot of 0 or one that is no number gives NaN, which is
  // refused as well.
  const isWhole = !inWholeLots(MktSegId) || quantity % Number(Lot) === 0;
  return isWhole ? undefined : 'Entered quantity not in multiples of Market Lot';
}

/**
 * The net quantity is counted in the direction of the request: for a sold position -30 gives 30,
 * and if the holding has since turned to 30 bought, the result is -30. Bought and sold quantities
 * are taken without their sign.
 */
const quantitiesIn: Record<QuantityLabel, (row: NetPositionRow, isSold: boolean) => number> = {
  'Net Quantity': ({ Net_Qty }, isSold) => (isSold ? -Net_Qty : Net_Qty),
  'Buy Quantity': ({ Buy_Qty }) => Math.abs(numberOf(Buy_Qty)),
  'Sell Quantity': ({ Sell_Qty }) => Math.abs(numberOf(Sell_Qty)),
};

export interface PositionToConvert extends PositionInUse {
  /** So much of this is to be converted. */
  quantity: number;
  kind: QuantityLabel;
}

/** What a request converts, as it is found among the positions. */
export function positionOf(
  { MktSegId, Token, productHeld, NetPosSelQty: kind }: fn_PosConvModel,
  { BuySell, Quantity }: PosConvRequest,
): PositionToConvert {
  // The side in the request is text, so the constant is made text before comparing. Closing takes
  // the opposite side.
  const isSold = BuySell === String(C_V_ORDER_SELL);
  return {
    scrip: { MktSegId, Token },
    product: productHeld,
    closingSide: isSold ? C_S_ORDER_BUY_TEXT : C_S_ORDER_SELL_TEXT,
    // A function and not a number, so that the same quantity can be read from whichever row is
    // passed in.
    quantityIn: (row) => quantitiesIn[kind](row, isSold),
    quantity: Number(Quantity),
    kind,
  };
}
