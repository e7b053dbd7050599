import * as ids from '@/core/constants/payments';

/** These banks answer with the shares, and hold and release them at once. */
const answering: string[] = [
  ids.C_S_BOM_BANKID,
  ids.C_S_SIB_BANKID,
  ids.C_S_CBI_BANKID,
  ids.C_S_OBC_BANKID,
  ids.C_S_HDFC_BANKID,
  ids.C_S_ANDHRA_BANKID,
  ids.C_S_UBI_BANKID,
  ids.C_S_VOSKHOLD_BANKID,
  ids.C_S_DP_SHCIL_BANKID,
];

/** Where a bank shows the shares: in its answer, or on a page of its own, over the app or in the browser. */
type Way = 'answer' | 'page over the app' | 'page in the browser';

const pages: Record<string, Way | undefined> = {
  [ids.C_S_BANK_ID_UCOHOLDSYNC]: 'page over the app',
  [ids.C_S_PNB_BANKID]: 'page in the browser',
};

export const wayOf = (bankId: string): Way | undefined =>
  answering.includes(bankId) ? 'answer' : pages[bankId];

export const hasLivePrices = (bankId: string | undefined): boolean => bankId === ids.C_S_VOSKHOLD_BANKID;

/** Holds are made on this bank's own page. */
export const canHoldHere = (bankId: string | undefined): boolean => bankId !== ids.C_S_BANK_ID_UCOHOLDSYNC;
