import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import { monthNames } from '@/core/dates';
import { ungrouped } from '@/core/numbers';
import { GetChangeInRs } from '@/trading/methods/changes';
import { groupDigits } from '@/trading/methods/numbers';
import { FormatScripDisplayName } from '@/trading/methods/scripDisplay';
import type { ListedSegment } from '../movers/listedSegments';
import { scripHeaderOf } from '../scripHeader';

type Value = string | number | null | undefined;

/** What a scan says of a scrip. */
export type ScanElement = Partial<
  Record<
    | 'nToken'
    | 'sSymbol'
    | 'sSeries'
    | 'sOptionType'
    | 'nStrikePrice'
    | 'nExpiryDate'
    | 'nLTP'
    | 'nVolume'
    | 'nOpen'
    | 'nHigh'
    | 'nLow'
    | 'nClose'
    | 'nPercChange'
    | 'nOpenInterest'
    | 'sData',
    Value
  >
>;

export type ScannedSegment = Pick<ListedSegment, 'MarketSegmentId' | 'MappedMarketSegmentId'>;

/** A scrip that a scan has found, with its live price. */
export interface ScannerResultRow {
  Token: string;
  MktSegId: number;
  MapMktSegId: number;
  Symbol: string;
  /** Which contract it is, as other lists name it; empty for a share. */
  terms: string;
  LTP: string;
  ClosePrice: string;
  OpenPrice: string;
  HighPrice: string;
  LowPrice: string;
  Volume: string;
  NetChange: string;
  /** Without a sign for per cent. */
  PercNetChange: string;
  /** What the scan went by, such as "OI: 1240". */
  sData: string;
  /** All that is known of the scrip, once somebody has asked. */
  ScripDetails?: fn_Scrip;
}

/** What the figure of a scan is, by the scan's id. */
const captions: Record<string, string | undefined> = {
  '3': '52Wk High: ',
  '4': '52Wk Low: ',
  '5': 'Vol: ',
  '13': 'Vol: ',
  '6': 'HDPR: ',
  '7': 'LDPR: ',
  '14': 'OI: ',
  '15': 'OI: ',
  '18': 'OI: ',
  '19': 'OI: ',
};

const text = (value: Value): string => String(value ?? '');

/** Seconds since the start of 1980, local time. */
export function GetExpiry(seconds: Value): string {
  if (!Number(seconds)) return '';
  const date = new Date(1980, 0, 1, 0, 0, Number(seconds));
  return `${String(date.getDate()).padStart(2, '0')}${monthNames[date.getMonth()]}${date.getFullYear()}`;
}

const headerOf = scripHeaderOf('mw');

function termsOf({ nExpiryDate, nStrikePrice, sOptionType }: ScanElement, MktSegId: number): string {
  const ExpiryDate = GetExpiry(nExpiryDate);
  if (!ExpiryDate) return '';
  const isOption = !!sOptionType && sOptionType !== 'XX';
  const names = FormatScripDisplayName({
    ScripDet: Object.assign(new fn_ScripKey(), { MktSegId }),
    InstrumentName: isOption ? 'OPT' : 'FUT',
    ExpiryDate,
    ...(isOption && { StrikePrice: ungrouped(nStrikePrice), OptionType: text(sOptionType) }),
  });
  return headerOf(names)?.details ?? '';
}

const decimalsOf = (price: string): number => Math.max(2, price.split('.')[1]?.length ?? 0);

/** Found scrips belong to the segment that was scanned: they may name it by either of its ids. */
export function rowOf(
  element: ScanElement,
  scannerId: string,
  { MarketSegmentId: MktSegId, MappedMarketSegmentId: MapMktSegId }: ScannedSegment,
): ScannerResultRow {
  const [LTP, ClosePrice] = [ungrouped(element.nLTP), ungrouped(element.nClose)];
  const [NetChange, , , percentage = ''] = GetChangeInRs(LTP, ClosePrice, decimalsOf(LTP), true);
  const caption = captions[scannerId];
  return {
    Token: text(element.nToken),
    MktSegId,
    MapMktSegId,
    Symbol: text(element.sSymbol),
    terms: termsOf(element, MktSegId),
    LTP,
    ClosePrice,
    NetChange,
    PercNetChange: ungrouped(element.nPercChange) || percentage,
    OpenPrice: ungrouped(element.nOpen),
    HighPrice: ungrouped(element.nHigh),
    LowPrice: ungrouped(element.nLow),
    Volume: ungrouped(element.nVolume),
    sData: caption ? caption + groupDigits(ungrouped(element.sData)) : '',
  };
}

/** A price line may lack the day's prices; those that are known stay. */
export function takeLivePrice(row: ScannerResultRow, price: fn_MultiTouchLineResponse): void {
  row.LTP = String(price.LTP);
  for (const field of ['OpenPrice', 'HighPrice', 'LowPrice', 'ClosePrice'] as const) {
    row[field] = String(price[field] || row[field]);
  }
  const [change, , , percentage = ''] = GetChangeInRs(row.LTP, row.ClosePrice, price.PriceFormat, true);
  row.NetChange = change;
  row.PercNetChange = percentage;
}
