import type { fn_Scrip } from '@/core/fn_Scrip';

export type Named = Pick<fn_Scrip, 'DisplaySymbol'> &
  Partial<Pick<fn_Scrip, 'DisplayStrikePrice' | 'DisplayExpiryDate' | 'DisplayInstrument' | 'OptionType'>>;

/** What a client calls a scrip: "BRIGHTWAY", or "NIFTY 24800 CE" for an option. */
export function nameOf({ DisplaySymbol, DisplayStrikePrice, OptionType }: Named): string {
  if (!DisplayStrikePrice) return DisplaySymbol;
  return [DisplaySymbol, DisplayStrikePrice.replace(/\.0+$/, ''), OptionType].join(' ');
}

/** Which contract it is: "FUT 28 JAN'27"; nothing for a share. */
export function contractOf({ DisplayInstrument, DisplayExpiryDate }: Named): string {
  return [DisplayInstrument, DisplayExpiryDate].filter(Boolean).join(' ');
}

/** Both in one, for where a scrip is named in a sentence: "GBPINR FUT 27 JAN'27". */
export const fullNameOf = (scrip: Named): string =>
  [nameOf(scrip), contractOf(scrip)].filter(Boolean).join(' ');
