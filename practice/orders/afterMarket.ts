import * as products from '@/core/constants/products';

/** Orders for the next session bear product codes of their own. */
const duringMarketHours = new Map<string, string>([
  [products.C_S_PRODUCTTYPE_AMO_MARGIN_VALUE, products.C_S_PRODUCTTYPE_MARGIN_VALUE],
  [products.C_S_PRODUCTTYPE_AMO_DELIVERY_VALUE, products.C_S_PRODUCTTYPE_DELIVERY_VALUE],
]);

export const isAfterMarket = (product: string): boolean => duringMarketHours.has(product);

export const inMarketHours = (product: string): string => duringMarketHours.get(product) ?? product;
