import { emailAddress } from '../guestRules';

/** A detail by which the broker knows a client, as the server asks for it. */
export interface IdentityField {
  label: string;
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
const entries: Record<Kind, { label: string; input: object; pattern: RegExp }> = {
  E: { label: 'E-mail ID', input: { type: 'email', maxlength: 50 }, pattern: emailAddress },
  M: { label: 'Mobile', input: { type: 'tel', maxlength: 10 }, pattern: /^(?=.{10}$)\+?\d+$/ },
  P: {
    label: 'PAN',
    input: { type: 'text', maxlength: 10, autocapitalize: 'characters' },
    pattern: /^.{10}$/,
  },
};

const isKind = (type: string): type is Kind => type in checks;

const kindsIn = (type: string): Kind[] => type.split(',').filter(isKind);

/** A field that takes several kinds is called by its place in the server's list; one that takes none, by its name. */
export function labelOf(type: string, name: string, place: number): string {
  if (name && kindsIn(type).length === 0) return name;
  return (isKind(type) ? entries[type] : Object.values(entries)[place]!).label;
}

export const inputOf = ({ type }: IdentityField): object => (isKind(type) ? entries[type].input : {});

/** Whether a field could be sent as it stands. */
export const isTyped = ({ type, text }: IdentityField): boolean =>
  isKind(type) ? entries[type].pattern.test(text.trim()) : text.trim() !== '';

export function isOfItsType({ type, text }: IdentityField): boolean {
  const kinds = kindsIn(type);
  return kinds.length === 0 || kinds.some((kind) => checks[kind].test(text.trim()));
}

/** The first entry of each kind, whichever field it stands in. */
export function identityIn(fields: readonly IdentityField[]) {
  const first = (kind: Kind) => fields.map(({ text }) => text.trim()).find((text) => checks[kind].test(text));
  return { Email: first('E')?.toLowerCase(), Mobile: first('M'), PAN: first('P')?.toUpperCase() };
}
