import type { fn_ScripKey } from '@/core/fn_ScripKey';

/** The range of prices in which trades of a scrip may take place today. */
export class fn_TERResponse {
  Scrip: fn_ScripKey | null = null;
  TER: string | null = null;
}
