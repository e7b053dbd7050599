import * as constants from '@/core/constants';
import { Global } from '@/core/Global';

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

/** The accounts that can be chosen beside a bank: the broker may want that bank's own only. */
export function accountsBeside(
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
