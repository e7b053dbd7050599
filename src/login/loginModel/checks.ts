/*
 * Checks what was typed for a login or a password change before anything is sent. findErrors looks
 * at the fields one by one and can return several errors, while newPasswordProblem compares the
 * values with each other and stops at the first problem. Both only return their findings; showing
 * them is left to the caller.
 */
import { Global } from '@/core/Global';
import { settings } from '@/core/settings';
import { type FoundError, withDelimiters } from '../formErrors';
import { hasLetterOrDigit, isDefaultPassword, isMixed } from '../passwordPolicy';

export type LoginField = 'UserId' | 'UserPassword' | 'NewPassword' | 'ConfirmPassword';

type Typed = Record<LoginField, string>;

const blank: [field: LoginField, messageKey: string][] = [
  ['UserId', 'ZQML3'],
  ['UserPassword', 'ZQML6'],
  ['NewPassword', 'ZQML271'],
  ['ConfirmPassword', 'ZQML254'],
];

/**
 * A field may stand here twice and then be reported twice. The order matters to whoever keeps just
 * the first error of a field, as byField does.
 */
const policy: [field: LoginField, keeps: (password: string) => boolean, text: string][] = [
  ['UserPassword', hasLetterOrDigit, 'Password does not meet the policy requirement or cannot be blank'],
  ['UserPassword', isMixed, 'Password does not meet the policy requirement or cannot be blank'],
  ['NewPassword', hasLetterOrDigit, 'New Password does not meet the policy requirement or cannot be blank'],
  [
    'ConfirmPassword',
    hasLetterOrDigit,
    'Confirm Password does not meet the policy requirement or does not matches new password or cannot be blank',
  ],
  ['NewPassword', isMixed, 'New Password  does not meet the policy requirement or cannot be blank'],
  ['ConfirmPassword', isMixed, 'Confirm Password does not meet the policy requirement or cannot be blank'],
];

/** What is missing; if nothing is, what can't be sent or breaks the password policy. */
export function findErrors(typed: Typed, changesPassword: boolean): FoundError<LoginField>[] {
  // A plain login looks at the id and the password only, so whatever is left in the other two
  // fields can't block it.
  const asked = (field: LoginField) => changesPassword || field === 'UserId' || field === 'UserPassword';
  const missing = blank.filter(([field]) => asked(field) && !typed[field].trim());
  // Blank fields hide all other errors: with the id "a/b" and no password, only the password is
  // reported.
  if (missing.length > 0) return missing.map(([field, key]) => [field, Global.dMsgMaster[key]]);
  const broken = policy.filter(([field, keeps]) => asked(field) && !keeps(typed[field]));
  // Only the id is searched for delimiters, because passwords travel encrypted.
  return [
    ...withDelimiters({ UserId: typed.UserId }),
    ...broken.map(([field, , text]) => [field, text] as const),
  ];
}

interface Problem {
  field: LoginField;
  /** Of the alert. */
  title: string;
  text: string;
}

/** Why the new password can't be taken. */
export function newPasswordProblem(typed: Typed): Problem | undefined {
  const { UserId, UserPassword, NewPassword, ConfirmPassword } = typed;
  const message = (field: LoginField, key: string) => {
    return { field, title: 'Login Error!', text: Global.dMsgMaster[key] ?? '' };
  };
  const fixed = (text: string): Problem => ({ field: 'NewPassword', title: Global.AppMsgBoxTitle, text });
  if (isDefaultPassword(NewPassword, settings().defaultAccountPassword)) {
    return message('NewPassword', 'ZQML280');
  }
  // An empty confirmation passes here; findErrors reports it as missing when the password is being
  // changed.
  if (ConfirmPassword && ConfirmPassword !== NewPassword) return message('ConfirmPassword', 'ZQML16');
  if (UserPassword === NewPassword) return fixed('New password cannot be same as old password');
  // The password is compared as typed and also trimmed in capitals, so " ab12 " is refused for the
  // id "AB12".
  if ([NewPassword, NewPassword.trim().toUpperCase()].includes(UserId)) {
    return fixed('New password cannot be same as UserId');
  }
  return undefined;
}
