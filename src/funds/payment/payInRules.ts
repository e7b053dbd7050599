import * as ids from '@/core/constants/payments';

/** What makes a bank different from one to which money is simply paid. */
export interface BankRule {
  /** Money is put on hold at the bank, and can be released again, or not even that. */
  holds?: 'or releases' | 'only';
  /** No amount is entered: never, or unless money is released. */
  withoutAmount?: 'always' | 'to hold';
  /** A hold ends on a day. */
  ends?: true;
  /** The bank tells its balances, also that of the ledger, and does so as soon as the account is known. */
  balances?: 'on request' | 'at once';
  /** The bank knows the broker by a code, without which some won't do. */
  brokerCode?: 'wanted' | 'needed';
  customerNeeded?: true;
  /** The gateway may take a charge, and no small amounts. */
  charges?: true;
  hasMinimum?: true;
  /** A parameter of its own says whether the payment page holds or releases. */
  parameter?: 'PNBHoldRelease' | 'INGHoldRelease';
  /** Before the page opens the broker is asked; or it does without a page. */
  first?: 'validation' | 'transaction';
}

const rules: Record<string, BankRule | undefined> = {
  [ids.C_S_PNBHOLD_BANKID]: { holds: 'or releases', parameter: 'PNBHoldRelease' },
  [ids.C_S_INGHOLD_BANKID]: {
    holds: 'or releases',
    ends: true,
    parameter: 'INGHoldRelease',
    first: 'validation',
  },
  [ids.C_S_SIBHOLD_BANKID]: { holds: 'or releases', balances: 'on request' },
  [ids.C_S_CBIHOLD_BANKID]: { holds: 'or releases', withoutAmount: 'to hold' },
  [ids.C_S_OBCHOLD_BANKID]: { holds: 'or releases' },
  [ids.C_S_INDIANHOLD_BANKID]: { holds: 'or releases' },
  [ids.C_S_HDFCS2S_BANKID]: { holds: 'or releases', customerNeeded: true },
  [ids.C_S_ANDHRA_BANKID]: { holds: 'only' },
  [ids.C_S_UBIHOLD_BANKID]: { holds: 'or releases' },
  [ids.C_S_VOSKHOLD_BANKID]: { holds: 'or releases', balances: 'at once', first: 'transaction' },
  [ids.C_S_BANK_ID_UCOHOLDSYNC]: { withoutAmount: 'always' },
  [ids.C_S_BOMHOLD_BANKID]: { brokerCode: 'needed' },
  FED: { brokerCode: 'wanted' },
  INDIAN: { first: 'validation' },
  [ids.C_S_ATOMPG_BANKID]: { charges: true, hasMinimum: true },
  ATOMPGDC: { hasMinimum: true },
  BILL: { charges: true },
  TECHVIEW1: { charges: true },
};

export const ruleOf = (bankId: string): BankRule => rules[bankId.trim().toUpperCase()] ?? {};

/** Who carries a payment: six values joined by "#^#", any of which may be missing. */
export function readBankKey(key = '') {
  const [masterId = '', bankId = '', mappedId = '', agencyId = '', blockThirdParty = '', groupId = ''] =
    key.split('#^#');
  // Of "ATOM-123" the page wants the 123.
  const [, afterDash] = mappedId.split('-');
  return {
    masterId,
    bankId,
    mappedId: afterDash ?? mappedId,
    agencyId: agencyId.replace(' ', ','),
    /** "1": the money must come from an account in the client's own name. */
    blockThirdParty,
    groupId,
  };
}

export type BankKey = ReturnType<typeof readBankKey>;
