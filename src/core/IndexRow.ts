import type { fn_Scrip } from './fn_Scrip';

/** An entry of the indices that a client has chosen, or can choose from; "2" is the type of a scrip among them. */
export interface IndexRow {
  ScripDetail: fn_Scrip;
  Type: string;
}
