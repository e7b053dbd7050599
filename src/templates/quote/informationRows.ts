/*
 * Arranges the details of a security or a contract in titled sections of captions and values. Both
 * builders list every figure they know, whether it applies or not, and leave it to one shared
 * filter to drop the blank ones and then the sections that are left with nothing. So a value that
 * should not show has only to become an empty text or "NA" on its way there. The order in the
 * lists is the order in the result.
 */
import type { fn_ContractInfoViewModel } from '@/market/quote/fn_ContractInfoViewModel';
import type { fn_SecurityInfoViewModel } from '@/market/quote/fn_SecurityInfoViewModel';
import { groupDigits } from '@/trading/methods/numbers';
import type { Figure } from '../controls/Figures.vue';

export interface Section {
  title: string;
  figures: Figure[];
}

/**
 * Typed apart from the details, which are cast to it: the prices may be missing there.
 */
type Day = Record<'PrevOpen' | 'PrevHigh' | 'PrevLow' | 'PrevClose', unknown>;

/**
 * A missing price becomes an empty text here. Without that, String would make the word "undefined"
 * of it, which the filter would let through as a value.
 */
const previousDay = (day: Partial<Day>): Section => ({
  title: 'Previous day',
  figures: [
    ['Open', groupDigits(String(day.PrevOpen ?? ''))],
    ['High', groupDigits(String(day.PrevHigh ?? ''))],
    ['Low', groupDigits(String(day.PrevLow ?? ''))],
    ['Close', groupDigits(String(day.PrevClose ?? ''))],
  ],
});

/** "NA" and blanks stand for what does not apply to a contract. */
const applies = ([, value]: Figure) => !['', 'NA'].includes(String(value).trim());
/**
 * Figures go first and sections after, since a section is empty only once its figures are
 * filtered. With a blank purpose and ex-date and "NA" for both ends of the book closure, all three
 * lines go, and "Corporate action" with them.
 */
const sections = (all: Section[]): Section[] =>
  all
    .map(({ title, figures }) => ({ title, figures: figures.filter(applies) }))
    .filter(({ figures }) => figures.length > 0);

/**
 * Two ends give "A to B", an end alone "Until B", and a beginning alone just "A". With neither,
 * the result is the empty text, so that the line is dropped later.
 */
function between(from: string, to: string): string {
  const [begin, end] = [from, to].map((date) => (['', 'NA'].includes(date) ? '' : date));
  if (begin && end) return `${begin} to ${end}`;
  return end ? `Until ${end}` : begin!;
}

/**
 * The details must be there already: the type rules out null, and nothing here checks for it.
 */
export function securitySections(details: NonNullable<fn_SecurityInfoViewModel['details']>): Section[] {
  return sections([
    {
      title: details.SecurityName,
      figures: [
        ['ISIN', details.ISIN],
        ['Token', details.Token],
        ['Instrument', details.Instrument],
        ['Face value', details.FaceValue],
        ['Issued capital', details.IssuedCapital],
      ],
    },
    {
      title: 'Trading',
      figures: [
        ['Market lot', details.MarketLot],
        ['Price tick', details.PriceTick],
        ['Multiplier', details.Multiplier],
        ['Margin', details.Margin],
        ['Quantity freeze', details.QtyFreeze],
        ['Surveillance', details.GSMGrade],
        ['Pre-open', details.PreOpen],
        ['Special pre-open', details.SPOS],
        ['Call auction', details.CallAuction],
      ],
    },
    {
      title: 'Corporate action',
      figures: [
        ['Purpose', details.Purpose],
        ['Ex-date', details.ExDate],
        ['Book closure', between(details.StartDate, details.EndDate)],
      ],
    },
    previousDay(details as Partial<Day>),
  ]);
}

export function contractSections(details: NonNullable<fn_ContractInfoViewModel['details']>): Section[] {
  // Gives two lines for one kind of margin, to be spread into the list. Each is filtered by
  // itself, so a long margin can show without its short one.
  const margins = (caption: string, long: unknown, short: unknown): Figure[] => [
    [`${caption}, long`, String(long)],
    [`${caption}, short`, String(short)],
  ];
  // The settlement type is blanked unless its flag is set, which takes the line away even where
  // the details hold a type.
  return sections([
    {
      title: details.ContractName,
      figures: [
        ['Underlying', details.ULAsset],
        ['Expiry', details.ExDate],
        ['Maturity', details.Maturity],
        ['Market lot', details.MarketLot],
        ['Price tick', details.PriceTick],
        ['Price is for', details.PriceQuote],
        ['Unit', details.LotUnit],
        ['Multiplier', details.ExMultiplier],
        ['Token', details.Token],
        ['ISIN', String(details.sISINCode ?? '')],
        ['Largest order', details.MaxOrderQty],
        ['Largest value', details.MaxOrderValue],
        ['Settlement', details.showSettlementType ? details.SettlementType : ''],
        ['Near month', details.NearMonthId],
        ['Far month', details.FarMonthId],
      ],
    },
    {
      title: 'Margins',
      figures: [
        ['Margin', details.Margin],
        ...margins('Initial', details.InLongMargin, details.InShortMargin),
        ...margins('Applicable', details.AppLongMargin, details.AppShortMargin),
        ...margins('Other', details.OLongMargin, details.OShortMargin),
        ...margins('Additional', details.AddLongMargin, details.AddShortMargin),
        ...margins('Special cash', details.SPLGCMargin, details.SPSHCMargin),
        ['Exposure', String(details.ExMargin)],
        ['Before expiry', String(details.AddPreMargin)],
      ],
    },
    {
      title: 'Dates',
      figures: [
        ['Issue', details.IPDate],
        ['Trading', between(details.ContractStartDate, details.ContractEndDate)],
        ['Tender', between(details.TenderStartDate, details.TenderEndDate)],
        ['No delivery', between(details.DelStartDate, details.DelEndDate)],
      ],
    },
    previousDay(details as Partial<Day>),
  ]);
}
