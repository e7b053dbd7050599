/*
 * Describes, for each kind of company event, which fields of a vendor's record a list shows and
 * where they stand. Small builders turn a caption and a field name into a column, and all of them
 * read the row through the same function. The record type demands columns for every tab, while the
 * longer texts are given only for some.
 */
import type { Dictionary } from '@/core/Global';
import { rewriteDay } from '@/core/days';
import type { EventTab } from '@/market/information/events/eventTabs';
import type { Column } from '../list/columns';

type VendorColumn = Column<Dictionary>;

/**
 * Takes the first of the named fields that is not empty: with an empty "Memo", field('Memo',
 * 'Caption') gives the caption. Whatever is found goes through rewriteDay, company names and
 * amounts included, so the columns count on other texts passing through it unchanged.
 */
const field =
  (...names: string[]) =>
  (row: Dictionary): string =>
    rewriteDay(names.map((name) => row[name]).find(Boolean));

const named = (caption: string, name: string, place?: VendorColumn['place']): VendorColumn => ({
  caption,
  value: field(name),
  place,
});
/**
 * A date stands where other lists have their amount, and the style keeps it from looking like one.
 */
const day = (caption: string, name: string): VendorColumn => ({
  ...named(caption, name, 'value'),
  style: () => 'caption',
});
/**
 * Without a place the column is missing from a phone's two lines and is told only when the row is
 * open.
 */
const more = (caption: string, ...names: string[]): VendorColumn => ({ caption, value: field(...names) });

/** What the rows of each list show. */
export const eventColumns: Record<EventTab, VendorColumn[]> = {
  announcements: [
    named('Company', 'CompanyLongName', 'headline'),
    named('Announcement', 'Caption', 'note'),
    day('Date', 'Date'),
  ],
  sectorNews: [named('Headline', 'Heading', 'headline'), day('Date', 'Date')],
  results: [
    named('Company', 'co_name', 'headline'),
    { ...named('Announced', 'announcementdate', 'note'), prefix: 'Announced' },
    named('ISIN', 'isin', 'state'),
    day('Result', 'resultdate'),
  ],
  actions: [
    named('Company', 'co_name', 'headline'),
    { ...named('Purpose', 'Purpose', 'note'), slot: 'purpose' },
    day('Record date', 'RecordDate'),
    more('Symbol', 'symbol'),
    more('Sector', 'Sector'),
    more('Announced', 'AnnouncementDate'),
    more('Effective', 'OwnDate'),
    more('Amount', 'DivAmount'),
    more('Per cent', 'DivPer'),
    more('Ratio', 'Ratio'),
    more('Premium', 'premium'),
    more('Face value', 'fv'),
    more('Face value before', 'FVBefore'),
    more('Face value after', 'FVAfter'),
  ],
  meetings: [
    named('Company', 'CompanyName', 'headline'),
    named('Purpose', 'Note', 'note'),
    day('Date', 'Date'),
    more('Symbol', 'Symbol'),
  ],
  mergers: [
    named('Company', 'co_name', 'headline'),
    named('Terms', 'Remark', 'note'),
    day('Date', 'MergerDate'),
  ],
  closures: [
    named('Company', 'co_name', 'headline'),
    named('Purpose', 'Purpose', 'note'),
    { ...named('Until', 'BCEndDate', 'state'), prefix: 'to' },
    day('Books closed', 'BCStartDate'),
  ],
  delisted: [
    named('Company', 'CompanyName', 'headline'),
    day('Delisted', 'DelistedDate'),
    more('Effective', 'EffectDate'),
  ],
  names: [
    named('Company', 'NewName', 'headline'),
    { ...named('Formerly', 'OldName', 'note'), prefix: 'was' },
    day('Since', 'SourceDate'),
  ],
};

/** What an open row tells in whole sentences. */
export const eventTexts: Partial<Record<EventTab, (row: Dictionary) => string>> = {
  announcements: field('Memo', 'Caption'),
  meetings: field('Note'),
  // An empty reason gets the sentence too, not just a missing one.
  delisted: (row) => row.Reason || 'No Details Found',
};
