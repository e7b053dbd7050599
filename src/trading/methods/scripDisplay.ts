import { C_S_INSTRUMENT_EQUITIES_TEXT } from '@/core/constants';
import * as ids from '@/core/constants/segments';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { GetDisplayOptionName, GetValidSeriesName } from '@/core/texts';
import { GetExchangeColor } from './segments';

type DisplayField =
  | 'DisplaySymbol'
  | 'DisplaySeries'
  | 'DisplayExchange'
  | 'DisplayInstrument'
  | 'DisplayExpiryDate'
  | 'DisplayStrikePrice'
  | 'DisplayOptionType'
  | 'ExchangeColorCss';

/** Any record that names a scrip as `fn_Scrip` does; "NA" stands for what the scrip does not have. */
export type ScripNames = Partial<
  Pick<
    fn_Scrip,
    DisplayField | 'Symbol' | 'Series' | 'ExchangeName' | 'ExpiryDate' | 'OptionType' | 'SecurityDesc'
  >
> & {
  ScripDet: { MktSegId: number | string };
  InstrumentName: string;
  StrikePrice?: number | string;
  Spread?: number | string;
};

const exchangeCaptions = new Map([
  [ids.C_V_NSE_DERIVATIVES, 'NFAO'],
  [ids.C_V_BSE_DERIVATIVES, 'BFAO'],
  [ids.C_V_MSX_FAO, 'MFAO'],
  [ids.C_V_NSX_DERIVATIVES, 'NCDS'],
  [ids.C_V_BSECDX_DERIVATIVES, 'BCDS'],
  [ids.C_V_MSX_DERIVATIVES, 'MCDS'],
]);
const multiLegCaptions = new Map([
  ...exchangeCaptions,
  [ids.C_V_MCX_DERIVATIVES, 'MCX'],
  [ids.C_V_ICEX_DERIVATIVES, 'ICEX'],
  [ids.C_V_NCDEX_DERIVATIVES, 'NCDEX'],
]);

/** The text, or nothing when it stands for "no value". */
export function valueOf(text: number | string | undefined, ...placeholders: string[]): string {
  const value = String(text ?? '').trim();
  return value === 'NA' || placeholders.includes(value) ? '' : value;
}

/** Fills what the scrip header shows, and returns the record. */
export function FormatScripDisplayName<Scrip extends ScripNames>(scrip: Scrip): Scrip {
  const segmentId = Number(scrip.ScripDet.MktSegId);
  const { InstrumentName: instrument } = scrip;
  const hasName = instrument !== C_S_INSTRUMENT_EQUITIES_TEXT && !instrument.startsWith('OPT');
  const display: Required<Pick<ScripNames, DisplayField>> = {
    DisplaySymbol: (scrip.Symbol ?? '').trim(),
    DisplaySeries: GetValidSeriesName(scrip.Series),
    DisplayInstrument: hasName ? instrument.slice(0, 3) : '',
    DisplayExchange: exchangeCaptions.get(segmentId) ?? scrip.ExchangeName ?? '',
    DisplayExpiryDate: expiryName(valueOf(scrip.ExpiryDate)),
    DisplayStrikePrice: valueOf(scrip.StrikePrice, '-1'),
    DisplayOptionType: GetDisplayOptionName(valueOf(scrip.OptionType)),
    ExchangeColorCss: GetExchangeColor(segmentId),
  };
  return Object.assign(scrip, display);
}

/** "25OCT2018" as "25 OCT'18". The expiry of a spread has two dates. */
export const expiryName = (expiry: string): string =>
  expiry.replace(/(\d\d)([a-z]{3})\d\d(\d\d)/gi, "$1 $2'$3");

type Terms = 'DisplayExpiryDate' | 'DisplayInstrument' | 'DisplayStrikePrice' | 'DisplayOptionType';

/** Which contract of its symbol a scrip is: "28 JAN'27 FUT", "28 JAN'27 24800.00 CALL"; nothing for a share. */
export const contractOf = (scrip: Pick<ScripNames, Terms>): string =>
  [scrip.DisplayExpiryDate, scrip.DisplayInstrument, scrip.DisplayStrikePrice, scrip.DisplayOptionType]
    .filter(Boolean)
    .join(' ');

/** Both in one, where a scrip is named in a line of text: "GBPINR 27 JAN'27 FUT". */
export const fullNameOf = (scrip: Pick<ScripNames, Terms | 'DisplaySymbol'>): string =>
  [scrip.DisplaySymbol, contractOf(scrip)].filter(Boolean).join(' ');

/** The exchange of a multi-leg order, with the blank that parts it from what follows. */
export function FormatScripDisplayNameForMultiLeg(segmentId: number | string): string {
  return `${multiLegCaptions.get(Number(segmentId)) ?? ''} `;
}
