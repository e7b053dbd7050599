/*
 * Builds the lookup text for a symbol within the form's segment and instrument, and splits
 * "|"-separated scrip records into completions.
 */
import { contractFields } from '@/trading/exchManager/scripLookups';
import type { OrderForm } from './form';

/** A scrip that completes a symbol. */
export interface fn_LookUpScrip {
  Symbol: string;
  ScripDesc: string;
  Code: string;
}

export function GetScrips({ ArrScripMaster }: OrderForm): fn_LookUpScrip[] {
  return ArrScripMaster.map((record) => {
    // "A|B" gives an empty Code; parts after the third are dropped.
    const [Symbol = '', ScripDesc = '', Code = ''] = record.split('|');
    return { Symbol, ScripDesc, Code };
  });
}

export function CreateScripSymbolsRequest(form: OrderForm, symbol: string): string {
  return contractFields({ segmentId: form.MarketSegmentId, instrument: form.SelInstrument, symbol });
}
