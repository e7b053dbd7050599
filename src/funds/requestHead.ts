import { Global } from '@/core/Global';

/** Who asks: the fields with which most requests about money and shares begin. */
export function requestHead(): unknown[] {
  const { UserId, GroupId, GroupCode, ManagerVersion, HarnUser, LoginThruHarn, SITemplateId } = Global.User;
  return [UserId, GroupId, GroupCode, ManagerVersion, HarnUser, LoginThruHarn, SITemplateId];
}

/** Values of the server's own lists go back as they came. What was typed has to be made safe before. */
export const asReceived = (values: readonly unknown[]): string =>
  values.map((value) => String(value ?? '')).join('|');

/** Typed text without the signs that would end its field, or the request. */
export const withoutDelimiters = (typed: string): string => typed.replace(/[|/]/g, '');
