import { kept } from '../kept';
import type { Client } from './clients';

interface QuickLogin {
  wrongMPINs: number;
  /** The MPIN was right: the next login needs no password. */
  isProven: boolean;
}

/** The login by MPIN, which every client has set up. */
export const quickLoginOf = kept((_client: Client): QuickLogin => ({ wrongMPINs: 0, isProven: false }));
