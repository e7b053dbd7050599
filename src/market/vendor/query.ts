import type { Piece } from './askVendor';

type KeptList = 'CMOTSectorList' | 'CMOTMFHouseList' | 'CMOTMFCategoryList';

export interface Query<Arguments extends unknown[]> {
  path: (...given: Arguments) => Piece[];
  /** Where the records stand in the reply, see `askVendor`. */
  list: string | undefined | ((...given: Arguments) => string);
  /** The field of `Global` that keeps the records for the rest of the run. */
  keptIn?: KeptList;
  logName?: string;
}

export const query = <Arguments extends unknown[]>(
  list: Query<Arguments>['list'],
  path: Query<Arguments>['path'],
  further: Pick<Query<Arguments>, 'keptIn' | 'logName'> = {},
): Query<Arguments> => ({ list, path, ...further });

export type Count = string | number;

/** Stands for an argument that isn't given. */
export const any = '-';
export const usualCount = 10;

/** Of one company or of all; days are written "07-Jan-2020". */
export const dated =
  (name: string) =>
  (company?: string, from?: string, to?: string, count?: Count): Piece[] => [
    name,
    company || any,
    from || any,
    to || any,
    count || usualCount,
  ];

export const betweenDays =
  (name: string) =>
  (company?: string, from?: string, to?: string): Piece[] =>
    dated(name)(company, from, to).slice(0, -1);

export const ofExchange =
  (name: string) =>
  (exchange: string, from: string, to: string, count?: Count): Piece[] => [
    name,
    exchange,
    from,
    to,
    count || usualCount,
  ];

export const paged =
  (name: string) =>
  (page: number, count?: Count): Piece[] => [name, page, count || usualCount];

export const issues =
  (name: string) =>
  (page: number, count?: Count): Piece[] => [name, page, count || 5];

export const ofCompany =
  (name: string, ...further: Piece[]) =>
  (company: string): Piece[] => [name, company, ...further];

/** `type` is "S" for standalone figures, "C" for consolidated ones. */
export const statement =
  (name: string) =>
  (company: string, type: string): Piece[] => [name, company, type];

export const always =
  (...path: Piece[]) =>
  () =>
    path;
