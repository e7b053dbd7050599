import type { fn_Scrip } from '@/core/fn_Scrip';

type Named = Pick<fn_Scrip, 'Symbol'> & { ScripDet: { Token: number | string } };

/** One index alone has values with four decimals: known by its name or its token. */
export const decimalsOfIndex = ({ Symbol, ScripDet }: Named, usual = 2): number =>
  Symbol.toUpperCase() === 'INDIA VIX' || String(ScripDet.Token) === '26017' ? 4 : usual;
