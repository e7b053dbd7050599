import { Global } from '@/core/Global';
import type { WebServiceResponse } from '@/core/request';

export interface BranchRecord {
  BranchCode: string;
  BranchName: string;
  BranchAddress: string;
  /** Degrees, as the next. */
  Longitude: string;
  Latitude: string;
  City: string;
  Pincode: string;
  /** Numbers with "," between them. */
  ContactNumber: string;
  /** "1" to "4", which colours its marker. */
  Category: string;
  Status: string;
  ContactPerson: string;
  BranchRemark: string;
}

export interface BranchCity {
  City: string;
  items: BranchRecord[];
}

const fields: (keyof BranchRecord)[] = [
  ...(['BranchCode', 'BranchName', 'BranchAddress', 'Longitude', 'Latitude', 'City', 'Pincode'] as const),
  ...(['ContactNumber', 'Category', 'Status', 'ContactPerson', 'BranchRemark'] as const),
];

/** MUMBAI and mumbai are one city. */
const cityName = (text: string) => text.charAt(0).toUpperCase() + text.slice(1).toLowerCase();

/** The list is the same for the whole run. */
export function keepBranches({ ResponseString = '' }: WebServiceResponse): void {
  const rows = ResponseString.split('$').map((row) => row.split('|'));
  Global.MapDetails = rows
    .map(
      (row) =>
        Object.fromEntries(fields.map((field, at) => [field, row[at] ?? ''])) as unknown as BranchRecord,
    )
    .filter(({ City }) => City !== '')
    .map((branch) => ({ ...branch, City: cityName(branch.City) }));
}

export function citiesOf(branches: readonly BranchRecord[]): BranchCity[] {
  const cities = new Map<string, BranchRecord[]>();
  for (const branch of branches) cities.set(branch.City, [...(cities.get(branch.City) ?? []), branch]);
  return [...cities].map(([City, items]) => ({ City, items }));
}

/** Latitude and longitude; nothing where the broker has written no such place. */
export function placeOf({ Latitude, Longitude }: BranchRecord): [number, number] | undefined {
  const [latitude, longitude] = [Number.parseFloat(Latitude), Number.parseFloat(Longitude)];
  return Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180 ? [latitude, longitude] : undefined;
}
