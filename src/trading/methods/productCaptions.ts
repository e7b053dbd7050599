import * as products from '@/core/constants/products';
import type { fn_Constants } from '@/core/constants/fn_Constants';
import * as ids from '@/core/constants/segments';
import { Global } from '@/core/Global';

type Caption = Extract<keyof fn_Constants, `C_S_PRODUCTTYPE_${string}`>;

/** The broker may rename products at login, so only the names of their captions stand here. */
const captionNames = new Map<string, { plain: Caption; derivatives?: Caption }>([
  [
    products.C_S_PRODUCTTYPE_MARGIN_VALUE,
    { plain: 'C_S_PRODUCTTYPE_MARGIN_TEXT', derivatives: 'C_S_PRODUCTTYPE_INTRADAY_TEXT' },
  ],
  [
    products.C_S_PRODUCTTYPE_DELIVERY_VALUE,
    { plain: 'C_S_PRODUCTTYPE_DELIVERY_TEXT', derivatives: 'C_S_PRODUCTTYPE_CARRYFORWARD_TEXT' },
  ],
  [products.C_S_PRODUCTTYPE_MTF_VALUE, { plain: 'C_S_PRODUCTTYPE_MTF_TEXT' }],
  [products.C_S_PRODUCTTYPE_MP_VALUE, { plain: 'C_S_PRODUCTTYPE_MP_TEXT' }],
  [products.C_S_PRODUCTTYPE_PTST_VALUE, { plain: 'C_S_PRODUCTTYPE_PTST_TEXT' }],
  [
    products.C_S_PRODUCTTYPE_AMO_MARGIN_VALUE,
    { plain: 'C_S_PRODUCTTYPE_AMO_MARGIN_TEXT', derivatives: 'C_S_PRODUCTTYPE_AMO_INTRADAY_TEXT' },
  ],
  [
    products.C_S_PRODUCTTYPE_AMO_DELIVERY_VALUE,
    { plain: 'C_S_PRODUCTTYPE_AMO_DELIVERY_TEXT', derivatives: 'C_S_PRODUCTTYPE_AMO_CARRYFORWARD_TEXT' },
  ],
  [products.C_S_PRODUCTTYPE_BRACKET_VALUE, { plain: 'C_S_PRODUCTTYPE_BRACKET_ORDER_TXT' }],
]);

/** From these versions of the broker's manager on, derivatives have product captions of their own. */
const newerManagers = [
  products.C_S_MANAGER_VER_9105_PLUS,
  products.C_S_MANAGER_VER_9105_INTEGRATED,
  products.C_S_MANAGER_VER_10000,
  products.C_S_MANAGER_VER_10003,
  products.C_S_MANAGER_VER_10004,
  products.C_S_MANAGER_VER_10005,
];
const plainSegments = [
  ids.C_V_NSE_CASH,
  ids.C_V_BSE_CASH,
  ids.C_V_NSEL_DERIVATIVES,
  ids.C_V_MSX_CASH,
  ids.C_V_DSE_CASH,
  ids.C_V_DFM_CASH,
  ids.C_V_ADX_CASH,
];

/** Order messages know the captions of after-market orders by fewer versions and on more segments. */
const afterMarketInMessages = {
  managers: newerManagers.slice(0, 3),
  plain: plainSegments.slice(0, 5),
};

function captionOf(code: string, usesNewer: boolean): string {
  const names = captionNames.get(code);
  if (!names) return '';
  return Global.Constants[(usesNewer && names.derivatives) || names.plain];
}

export function GetProductType(
  code: string,
  segmentId: number | string,
  managerVersion = '',
  response = '',
): string {
  const usesNewer = newerManagers.includes(managerVersion) && !plainSegments.includes(Number(segmentId));
  const caption = captionOf(code, usesNewer);
  return (caption && response === 'ORDERRESP' ? `${caption} ProductType` : caption).trim();
}

/** The caption as it stands inside an order message: " MARGIN ProductType". */
export function productInMessages(code: string, segmentId: number | string): string {
  const id = Number(segmentId);
  const isAfterMarket =
    code === products.C_S_PRODUCTTYPE_AMO_MARGIN_VALUE ||
    code === products.C_S_PRODUCTTYPE_AMO_DELIVERY_VALUE;
  const { managers, plain } = isAfterMarket
    ? afterMarketInMessages
    : { managers: newerManagers, plain: plainSegments };
  const usesNewer = managers.includes(Global.User.ManagerVersion) && !plain.includes(id);
  const isOffer =
    usesNewer && !isAfterMarket && id === ids.C_V_OFS_IPO_BONDS && captionNames.get(code)?.derivatives;
  const caption = isOffer ? Global.Constants.C_S_PRODUCTTYPE_OFS_TXT : captionOf(code, usesNewer);
  return caption && ` ${caption} ProductType`;
}

/** The code of a caption as the broker names it now; of two products with one name the first counts. */
export function GetProductTypeValue(caption: string): string {
  const wanted = caption.trim();
  for (const [code, { plain, derivatives }] of captionNames) {
    const { Constants } = Global;
    if (Constants[plain] === wanted || (derivatives && Constants[derivatives] === wanted)) return code;
  }
  return '';
}

/** What a product is called since the login, which a book may still name as before. */
export const captionNow = (name: string): string =>
  (!GetProductTypeValue(name) && Global.dcProductTypeOldNewName.getItem(name.trim())) || name;

const afterMarketCaptions: [Caption, Caption][] = [
  ['C_S_PRODUCTTYPE_AMO_MARGIN_TEXT', 'C_S_PRODUCTTYPE_MARGIN_TEXT'],
  ['C_S_PRODUCTTYPE_AMO_DELIVERY_TEXT', 'C_S_PRODUCTTYPE_DELIVERY_TEXT'],
  ['C_S_PRODUCTTYPE_AMO_INTRADAY_TEXT', 'C_S_PRODUCTTYPE_INTRADAY_TEXT'],
  ['C_S_PRODUCTTYPE_AMO_CARRYFORWARD_TEXT', 'C_S_PRODUCTTYPE_CARRYFORWARD_TEXT'],
];

/** The caption of the same product in market hours; any other caption stays. */
export function GetAMOProductTypeValue(caption: string): string {
  const { Constants } = Global;
  const match = afterMarketCaptions.find(([afterMarket]) => Constants[afterMarket] === caption);
  return match ? Constants[match[1]] : caption;
}
