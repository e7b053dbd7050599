/*
 * Turns the validity code of an order into its caption, once for screens and once for messages.
 * Both ways share captionOf and differ in the highest code they accept for a segment. A code
 * without a caption gives an empty text.
 */
import * as orders from '@/core/constants/orderTypes';
import * as ids from '@/core/constants/segments';
import { Global } from '@/core/Global';
import { sameFor } from './sameFor';

/** By code, from 1. */
const captions = [
  '',
  orders.C_S_VALUE_DAY,
  orders.C_S_VALUE_GTD,
  orders.C_S_VALUE_GTC,
  orders.C_S_VALUE_IOC,
  orders.C_S_VALUE_EOS,
  orders.C_S_ORDER_FOK,
];
const bseCashCaptions = [
  '',
  orders.C_S_VALUE_EOSESS,
  orders.C_S_VALUE_EOTODY,
  orders.C_S_VALUE_EOSTLM,
  orders.C_S_VALUE_IOC,
];

const withFillOrKill = [
  ids.C_V_MCX_DERIVATIVES,
  ids.C_V_NSEL_DERIVATIVES,
  ids.C_V_MSX_DERIVATIVES,
  ids.C_V_NSX_DERIVATIVES,
  ids.C_V_MSX_FAO,
  ids.C_V_DSE_CASH,
  ids.C_V_BSECOMM_DERIVATIVES,
  ids.C_V_NSECOMM_DERIVATIVES,
  ids.C_V_ICEX_DERIVATIVES,
  ids.C_V_BSECDX_DERIVATIVES,
];

/** The highest code that has a caption: five on screens and four in messages, but for these segments. */
const highestOnScreens = new Map([
  ...sameFor([ids.C_V_NSE_CASH, ids.C_V_OFS_IPO_BONDS, ids.C_V_BSE_DERIVATIVES], 4),
  ...sameFor([...withFillOrKill, ids.C_V_MSX_CASH, ids.C_V_DGCX_DERIVATIVES, ids.C_V_BFX_DERIVATIVES], 6),
]);
/**
 * The limits differ from those on screens: code 5 on NSE cash has a caption here but not there,
 * and MSX cash stops at 5 instead of 6.
 */
const highestInMessages = new Map([
  ...sameFor(
    [ids.C_V_NSE_CASH, ids.C_V_MSX_CASH, ids.C_V_DFM_CASH, ids.C_V_ADX_CASH, ids.C_V_OFS_IPO_BONDS],
    5,
  ),
  ...sameFor(withFillOrKill, 6),
]);

function captionOf(segmentId: number, code: number, highest: number): string {
  // BSE cash numbers its validities differently, so the limit isn't used; its shorter list ends at
  // 4.
  if (segmentId === ids.C_V_BSE_CASH) return bseCashCaptions[code] ?? '';
  // Code 0 finds the empty first entry, and a code that isn't a number fails the comparison, so
  // both give an empty text.
  return (code <= highest && captions[code]) || '';
}

const withGoodTillDate = [ids.C_V_NSE_CASH, ids.C_V_BSE_CASH, ids.C_V_OFS_IPO_BONDS];

export function GetValdDesc(segmentId: number | string, code: number | string): string {
  const id = Number(segmentId);
  // This comes first because captionOf would otherwise give these segments the ordinary caption
  // for the code. Messages skip this step.
  if (Number(code) === orders.C_V_ORDER_EQUITY_GTD && withGoodTillDate.includes(id)) {
    return Global.Constants.C_S_VALUE_EQUITY_GTD;
  }
  return captionOf(id, Number(code), highestOnScreens.get(id) ?? 5);
}

export function validityInMessages(segmentId: number | string, code: number | string): string {
  const id = Number(segmentId);
  return captionOf(id, Number(code), highestInMessages.get(id) ?? 4);
}
