import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { chosenAgain } from '@/core/lists/chosenAgain';

export interface DPBankRecord {
  sDPBankId: string;
  sDPBankName: string;
}

export interface ClientBeneficiaryRecord {
  sDPBankId: string;
  BeneficiaryId: string;
  ClientBeneficiaryId: string;
}

/** A client's account at a depository. */
export interface DepositoryAccount {
  bank: DPBankRecord;
  beneficiary: ClientBeneficiaryRecord;
}

/** Where a client chooses an account. */
interface AccountChoice {
  DPBankList: DPBankRecord[];
  DPBankSel: DPBankRecord | undefined;
  allAccounts: ClientBeneficiaryRecord[];
  /** Those that can be chosen beside the bank. */
  ClientBenifList: ClientBeneficiaryRecord[];
  ClientBenifSel: ClientBeneficiaryRecord | undefined;
}

/** The client's banks and accounts have come. True where what he had chosen is no longer among them. */
export function offerBanks(
  choice: AccountChoice,
  banks: DPBankRecord[] = [],
  accounts: ClientBeneficiaryRecord[] = [],
): boolean {
  const bank = chosenAgain(banks, choice.DPBankSel, ({ sDPBankId }) => sDPBankId);
  choice.DPBankList = banks;
  choice.DPBankSel = bank.row;
  choice.allAccounts = accounts;
  return offerAccounts(choice) || bank.isGone;
}

/** The same once a bank has been chosen, which may have other accounts. */
export function offerAccounts(choice: AccountChoice): boolean {
  choice.ClientBenifList = accountsBeside(choice.DPBankSel, choice.allAccounts);
  const account = chosenAgain(choice.ClientBenifList, choice.ClientBenifSel, accountId);
  choice.ClientBenifSel = account.row;
  return account.isGone;
}

/** Accounts at two banks may have the same number. */
const accountId = ({ sDPBankId, ClientBeneficiaryId }: ClientBeneficiaryRecord): string =>
  `${sDPBankId}:${ClientBeneficiaryId}`;

export const isSameAccount = (one: DepositoryAccount, other: DepositoryAccount | undefined): boolean =>
  one.bank.sDPBankId === other?.bank.sDPBankId && accountId(one.beneficiary) === accountId(other.beneficiary);

/** The broker may want the accounts of the chosen bank only. */
function accountsBeside(
  bank: DPBankRecord | undefined,
  accounts: readonly ClientBeneficiaryRecord[],
): ClientBeneficiaryRecord[] {
  const ofBankOnly = Global.dConfigMaster.DISPLAY_MAPPED_DP_BANK === constants.C_S_ON;
  return accounts.filter(({ sDPBankId }) => !ofBankOnly || sDPBankId === bank?.sDPBankId);
}

const cashSegments = [
  [constants.C_V_NSE_CASH, constants.C_V_MAPPED_NSE_CASH],
  [constants.C_V_BSE_CASH, constants.C_V_MAPPED_BSE_CASH],
  [constants.C_V_MSX_CASH, constants.C_V_MAPPED_MSX_CASH],
] as const;

/** The mapped ids of the segments in which the client may trade shares. */
function tradedSegments(): string {
  const traded = cashSegments.filter(
    ([segment]) => Global.ExchManager?.LoginAllowed.getItem(segment) === constants.C_S_ON,
  );
  return traded.map(([, mapped]) => mapped).join(',');
}

/** What every request about an account at a depository begins with; who has none sends empty texts. */
export function accountFields({ bank, beneficiary }: Partial<DepositoryAccount>): unknown[] {
  const user = Global.User;
  return [
    user.UserId,
    user.GroupId,
    user.UserCode,
    user.GroupCode,
    user.HarnUser,
    user.LoginThruHarn,
    user.SITemplateId,
    user.ManagerVersion,
    user.UserName,
    bank?.sDPBankId ?? '',
    beneficiary?.BeneficiaryId ?? '',
    beneficiary?.ClientBeneficiaryId ?? '',
    tradedSegments(),
  ];
}

export const productWord = 'KOVA';
