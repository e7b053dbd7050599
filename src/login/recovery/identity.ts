import { emailAddress } from '../guestRules';

/** A detail by which the broker knows a client, as the server asks for it. */
export interface IdentityField {
  /** What the server calls it. */
  name: string;
  /** What it takes: "E" an e-mail address, "M" a mobile number, "P" a PAN, or several such as "E,M". */
  type: string;
  text: string;
}

type Kind = 'E' | 'M' | 'P';

const checks: Record<Kind, RegExp> = {
  E: /^[a-z\d]([\w.-]*[a-z\d])?@([a-z\d][\w-]*[a-z\d]\.)+[a-z]{2,9}$/i,
  M: /^(?=.{1,10}$)\+?\d+$/,
  P: /^[a-z]{5}\d{4}[a-z]$/i,
};

/** How a field is typed that takes one kind only. */
const entries: Record<Kind, { input: object; pattern: RegExp }> = {
  E: { input: { type: 'email', maxlength: 50 }, pattern: emailAddress },
  M: { input: { type: 'tel', maxlength: 10 }, pattern: /^(?=.{10}$)\+?\d+$/ },
  P: { input: { type: 'text', maxlength: 10, autocapitalize: 'characters' }, pattern: /^.{10}$/ },
};

const isKind = (type: string): type is Kind => type in checks;

export const inputOf = ({ type }: IdentityField): object => (isKind(type) ? entries[type].input : {});

/** Whether a field could be sent as it stands. */
export const isTyped = ({ type, text }: IdentityField): boolean =>
  isKind(type) ? entries[type].pattern.test(text.trim()) : text.trim() !== '';

export function isOfItsType({ type, text }: IdentityField): boolean {
  const kinds = type.split(',').filter(isKind);
  return kinds.length === 0 || kinds.some((kind) => checks[kind].test(text.trim()));
}

/** The first entry of each kind, whichever field it stands in. */
export function identityIn(fields: readonly IdentityField[]) {
  const first = (kind: Kind) => fields.map(({ text }) => text.trim()).find((text) => checks[kind].test(text));
  return { Email: first('E')?.toLowerCase(), Mobile: first('M'), PAN: first('P')?.toUpperCase() };
}
