import { Global } from '@/core/Global';

/** Who asks: the fields with which most requests about money and shares begin. */
export function requestHead(): unknown[] {
  const { UserId, GroupId, GroupCode, ManagerVersion, HarnUser, LoginThruHarn, SITemplateId } = Global.User;
  return [UserId, GroupId, GroupCode, ManagerVersion, HarnUser, LoginThruHarn, SITemplateId];
}
