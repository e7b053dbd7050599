import { kept } from '../kept';
import type { Client } from './clients';

interface QuickLogin {
  /** Absent while the client has chosen none. */
  mpin?: string;
  isExpired?: boolean;
  wrongMPINs: number;
  /** A one-time password allows one new MPIN. */
  mayReset?: boolean;
}

export const mostWrongMPINs = 5;

const special: Record<string, Partial<QuickLogin>> = {
  CD5678: { isExpired: true },
  NP1470: { mpin: undefined },
};

/** The login by MPIN. */
export const quickLoginOf = kept(({ userId }: Client): QuickLogin => ({
  mpin: '2580',
  wrongMPINs: 0,
  ...special[userId],
}));
