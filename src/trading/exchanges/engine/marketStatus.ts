/*
 * Works out the texts of an exchange's market status, field by field, and stores none of them
 * itself. `unknownStatus` gives the starting values of the fields that a table names, and
 * `statusChanges` turns one broadcast record into just the fields it overwrites; the rule class
 * copies both results onto its live object. The auction helpers build table rows and sessions from
 * one list of names, so a session writes to the same field that its auction row is read from.
 */
import { C_S_CLOSE_TEXT, C_S_OPEN_TEXT } from '@/core/constants';
import type {
  AuctionRow,
  ExchangeTable,
  SegmentRules,
  SegmentStatus,
  Session,
  StatusField,
} from './ExchangeTable';

type StatusTexts = Record<StatusField, string | undefined>;

const normalMarket = '1';
const extendedMarket = '2';
const afterMarket = '7';

const marketFields: Record<string, keyof SegmentStatus> = {
  [normalMarket]: 'normal',
  [extendedMarket]: 'extended',
  [afterMarket]: 'afterMarket',
};

/** Every status field of an exchange, before anything is known. */
export function unknownStatus({ segments, auctions = [] }: ExchangeTable): StatusTexts {
  const texts: StatusTexts = {};
  const unknown = (field: StatusField | undefined) => {
    if (field) texts[field] = '-';
  };
  for (const { status, sessions = [] } of segments) {
    Object.values(status ?? {}).forEach(unknown);
    for (const session of sessions) [session.status, session.number].forEach(unknown);
  }
  for (const { status, number, fixedNumber } of auctions) {
    unknown(status);
    texts[number] = fixedNumber ?? '-';
  }
  return texts;
}

/** What a record of the market-status broadcast changes. */
export function statusChanges(
  { status, sessions = [] }: SegmentRules,
  marketType: string,
  flag: string,
  sessionNumber: string | undefined,
): StatusTexts {
  const market = marketFields[marketType];
  // Both steps can come up empty: a type other than 1, 2 or 7 has no entry, and a segment may lack
  // the field. The record is then looked for among the sessions.
  const field = market && status?.[market];
  if (field) return { [field]: flag };
  const session = sessions.find((one) => one.marketType === marketType);
  if (!session) return {};
  // A session stores one of its own two texts, and a flag other than 1 counts as closed, while the
  // market fields above keep the raw flag.
  const changes: StatusTexts = { [session.status]: flag === '1' ? session.open : session.closed };
  if (session.number) changes[session.number] = sessionNumber;
  return changes;
}

export const openOrClosed = { open: C_S_OPEN_TEXT, closed: C_S_CLOSE_TEXT };

const commodityAuctions = [
  { marketType: '8', name: 'AUCBI', title: 'Auction Buy In' },
  { marketType: '9', name: 'AUCSO', title: 'Auction Sell Out' },
  { marketType: '10', name: 'AUCTBI', title: 'Auction Trading Buy In' },
  { marketType: '11', name: 'AUCTSO', title: 'Auction Trading Sell out' },
];

/** The four auctions of a commodity exchange, and the sessions that tell of them. */
export const auctionRows = (exchange: string): AuctionRow[] =>
  commodityAuctions.map(({ name, title }) => ({
    title,
    status: `s${exchange}${name}`,
    number: `s${exchange}${name}SessionNo`,
  }));

export const auctionSessions = (exchange: string): Session[] =>
  auctionRows(exchange).map(({ status, number }, index) => ({
    marketType: commodityAuctions[index]!.marketType,
    status,
    number,
    ...openOrClosed,
  }));
