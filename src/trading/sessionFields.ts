import { Global } from '@/core/Global';

/** Who asks: the fields with which requests about withdrawals, allocations and shares on hold begin. */
export function sessionFields() {
  const { UserId, GroupId, HarnUser, LoginThruHarn, SITemplateId, ManagerVersion } = Global.User;
  return [UserId, GroupId, HarnUser, LoginThruHarn, SITemplateId, ManagerVersion];
}
