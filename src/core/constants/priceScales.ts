export const C_V_NORMAL_DECIMALLOCATOR = 100; // a price travels multiplied by its locator
export const C_V_CURRENCY_DECIMALLOCATOR = 10000;
export const C_V_NSECDS_DECLOC = '10000000';
export const C_V_BSECDX_DECLOC = '10000000';
