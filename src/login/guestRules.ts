/*
 * Checks the fields that a guest form asks for and gives back one hint for each faulty one; an
 * empty result means that nothing stands in the way. The caller names the fields, so a rule for a
 * field that is not asked for has no effect.
 */
import type { FieldErrors } from './formErrors';
import type { GuestField } from './fn_GuestLogin';
import type { GuestDetails } from './guestDetails';

type Rule = [pattern: RegExp, hint: string];

/**
 * The lookahead limits the whole address to 50 characters. Before the "@" stand dotted parts or a
 * text in single quotes, after it a bracketed numeric address or a domain name.
 */
export const emailAddress =
  /^(?=.{1,50}$)([^<>()[\]\\.,;:@'\s]+(\.[^<>()[\]\\.,;:@'\s]+)*|'.+')@(\[\d{1,3}(\.\d{1,3}){3}\]|([A-Za-z\d-]+\.)+[A-Za-z]{2,})$/;

const password: Rule = [/^.{6,12}$/, 'Choose 6 to 12 characters.'];

/** The range from "A" to "z" takes in the six signs between the capitals and the small letters. */
const rules: Partial<Record<GuestField, Rule>> = {
  UserId: [/^[A-z][A-z\d]{1,9}$/, 'Enter 2 to 10 letters and digits, a letter first.'],
  name: [/^[A-z -]{1,20}$/, 'Enter up to 20 letters, blanks and hyphens.'],
  email: [emailAddress, 'Enter an address such as name@example.com.'],
  mobile: [/^\d{10}$/, 'Enter the 10 digits of your mobile number.'],
  password,
  ConfirmPassword: password,
  pin: [/^\d{6}$/, 'Enter the 6 digits of your postal code.'],
  selectOtherCountry: [/^[A-z -]+$/, 'Enter the name of your country.'],
};

/** What keeps a form from being sent, by field. */
export function guestFormErrors(
  fields: readonly GuestField[],
  form: GuestDetails,
  country: string,
): FieldErrors<GuestField> {
  const errors: FieldErrors<GuestField> = {};
  for (const field of fields) {
    const value = field === 'selectOtherCountry' ? country : form[field];
    const rule = rules[field];
    // Every pattern needs at least one character, so an empty value fails its rule. A field
    // without a rule, such as terms, only has to be filled or ticked.
    if (rule ? !rule[0].test(String(value)) : !value) errors[field] = rule?.[1] ?? 'This is needed.';
  }
  // Runs after the loop, so this text replaces a hint about the length.
  if (fields.includes('ConfirmPassword') && form.password !== form.ConfirmPassword) {
    errors.ConfirmPassword = 'The two passwords differ.';
  }
  return errors;
}
