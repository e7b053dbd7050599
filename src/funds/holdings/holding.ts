import { markRaw } from 'vue';
import type { ScripId } from '@/channel/ScripMap';
import { type Dictionary, dictionary, Global } from '@/core/Global';
import { C_S_INSTRUMENT_EQUITIES_TEXT, C_S_NAMEVALUE_DELIMITER } from '@/core/constants';
import { readRows } from '@/core/lists/readRows';
import { numberOf, wholeOf } from '@/core/numbers';
import { IsAllowedClientFacility } from '@/core/permissions';

/** What the client holds of a scrip as one exchange knows it. */
export interface ExchangeHolding extends ScripId {
  /** The server's cells, by their ids. */
  dtCells: Dictionary;
  ExchName: string;
  Token: string;
  MktSegId: number;
  /** The client may see prices of this exchange. */
  ExchangeAllowed: boolean;
  LTP: number;
  /** The last day's; 0 until a price has come. */
  ClosePrice: number;
  NetChangeInRs: string;
  NetChangeInPerc: string;
}

/** A scrip that the client holds, over all exchanges. */
export interface Holding {
  dtCells: Dictionary;
  /** Never none: the first one's price values the holding. */
  Childs: ExchangeHolding[];
}

export const cells = {
  exchange: '1',
  token: '7',
  lastPrice: '8',
  name: '5001',
  averagePrice: '5043',
} as const;

/** Where the shares are, each with the cells of all, of those that are blocked and of the free ones. */
export const sources = {
  DP: { total: '5003', blocked: '5004', free: '5005' },
  POOL: { total: '5030', blocked: '5031', free: '5032' },
  SAR: { total: '5007', blocked: '5008', free: '5009' },
  Today: { total: '5011', blocked: '5012', free: '5013' },
} as const;

export type Source = keyof typeof sources;
const places = Object.keys(sources) as Source[];
export type Part = keyof (typeof sources)[Source];

export const GetCellValue = (id: string, dtCells: Dictionary): string => dtCells[id] ?? '';

/**
 * How many shares are there; no number for a cell that is missing or damaged. An empty one means none, as long as the
 * broker names a number for any other place.
 */
export function sharesAt({ dtCells }: Pick<Holding, 'dtCells'>, source: Source, part: Part): number {
  const sharesIn = (place: Source) => wholeOf(dtCells[sources[place][part]]);
  const isEmpty = dtCells[sources[source][part]]?.trim() === '';
  const namesAny = () => places.some((place) => !Number.isNaN(sharesIn(place)));
  return isEmpty && namesAny() ? 0 : sharesIn(source);
}

export const nameOf = ({ dtCells }: Holding): string => GetCellValue(cells.name, dtCells);

const combined = 'COMBINED';

function cellsOf(fields: string[]): Dictionary {
  const dtCells = dictionary();
  for (const field of fields) {
    // Between the id and the value stands the caption that the server gives the column.
    const [id = '', , value = ''] = field.split(C_S_NAMEVALUE_DELIMITER);
    dtCells[id] ??= value;
  }
  return markRaw(dtCells);
}

function exchangeHolding(dtCells: Dictionary): ExchangeHolding {
  const ExchName = GetCellValue(cells.exchange, dtCells);
  const manager = Global.ExchManager;
  const MktSegId = manager?.GetMarketSegmentId(ExchName, C_S_INSTRUMENT_EQUITIES_TEXT) ?? -1;
  const mapped = manager?.GetMapMarketSegmentId(ExchName, MktSegId);
  return {
    dtCells,
    ExchName,
    Token: GetCellValue(cells.token, dtCells),
    MktSegId,
    ExchangeAllowed: mapped !== undefined && IsAllowedClientFacility(Global.DeviceType, mapped),
    LTP: numberOf(GetCellValue(cells.lastPrice, dtCells)),
    ClosePrice: 0,
    NetChangeInRs: '',
    NetChangeInPerc: '',
  };
}

/**
 * Rows of single exchanges come before the one that combines them. When that one is damaged, they must not pass for
 * those of the next scrip: its value and its orders would be another's.
 */
export function readHoldings(text: string | undefined, fileTag: string): Holding[] {
  const rows = readRows(text, { fewest: 2, fileTag }, cellsOf);
  const holdings: Holding[] = [];
  let pending: ExchangeHolding[] = [];
  for (const dtCells of rows) {
    if (GetCellValue(cells.exchange, dtCells) !== combined) {
      pending.push(exchangeHolding(dtCells));
      continue;
    }
    const name = GetCellValue(cells.name, dtCells);
    const own = pending.filter((child) => GetCellValue(cells.name, child.dtCells) === name);
    holdings.push({ dtCells, Childs: own.length > 0 ? own : pending });
    pending = [];
  }
  return holdings;
}
