import { C_S_VENDOR_ECIPHER } from '@/core/constants';
import { Global } from '@/core/Global';
import { isOn } from './isOn';

const cipherFlags = [
  'FundTransfer',
  'DPGateway',
  'FundWithdrawal',
  'FundWithdrawalNCancel',
  'PositionConv',
] as const;

/**
 * Notes in the session user where the server wants a second factor: at login, for transactions and, for the
 * clients of a cipher card, for single kinds of them. An "off" clears no cipher flag that was on.
 */
export function readAuthenticationStatus(text: string, changesPassword: boolean): void {
  const user = Global.User;
  const fields = text.split('|');
  const on = fields.map((field) => field === '1');
  const withCipher = String(user.AuthVendorId) === C_S_VENDOR_ECIPHER;

  user.IsLoginLevel = !!on[0];
  if (withCipher) user.IsTransLevel = !!on[1];
  else if (on[1]) user.IsTransLevel = isOn('CONST_SECONDLEVEL_EVERYTIME_AUTH_STATUS');

  if (withCipher && fields.length > 2) {
    cipherFlags.forEach((flag, index) => (user.ECipherTransLevel[flag] ||= !!on[index + 2]));
    user.IsCipherEnabled ||= !!on[7];
    user.CipherValidity = Number.parseInt(fields[8] || '0', 10);
  }
  if (!changesPassword && user.SSOEnabled) user.IsLoginLevel = String(user.AuthVendorId) !== '0';
}
