import type { LoginRequest } from '../fn_ProcessLoginRequest';

/**
 * One try to log in, as it stood on the tap: what is typed later changes nothing of it. Each step hands on a new
 * record, and whoever answers looks whether anybody still waits.
 */
export interface Attempt {
  readonly login: Readonly<LoginRequest>;
  /** As typed, to offer it at the next login. */
  readonly typedId?: string;
  /** The second factor has been passed, or this attempt needs none. */
  readonly factorPassed?: boolean;
  /** Aborted when the client leaves the screen, closes one of its questions or tries again. */
  readonly signal: AbortSignal;
}
