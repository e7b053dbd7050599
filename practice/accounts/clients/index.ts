import { modulesIn } from '../../modules';
import { everySegment } from '../rules';

/**
 * A client of the practice broker; names and passwords stand in the README. To add one, add a file here that exports
 * `client`, named after the user id. What an area keeps of clients (holdings, notices ...) stands in a module of its
 * own, by user id: see `kept`.
 */
export interface Client {
  userId: string;
  password: string;
  name: string;
  groupId: string;
  userCode: string;
  mobile: string;
  email: string;
  /** Normal ids of the segments that the client sees, and trades in. */
  segments: number[];
  tradingSegments: number[];
  /** Money to trade with, in paise. */
  funds: number;
  /** Facilities that the client may not use. */
  withoutFacilities: string[];
  passwordExpired?: boolean;
  /** In a row; the third locks the account. */
  wrongPasswords: number;
  secondFactor?: { vendor: string; code: string };
}

/** What makes a client special; the rest is as with everybody. */
export type ClientDetails = Pick<Client, 'userId' | 'name' | 'userCode'> & Partial<Client>;

const files = await modulesIn<{ client: ClientDetails }>(new URL('./', import.meta.url));

export const clientFrom = (details: ClientDetails): Client => ({
  password: 'Practice1!',
  groupId: 'HO',
  mobile: '9800000001',
  email: `${details.userId.toLowerCase()}@practice.example`,
  segments: everySegment,
  tradingSegments: everySegment,
  funds: 100_000_000,
  withoutFacilities: [],
  wrongPasswords: 0,
  ...details,
});

/** All clients as they are when the broker starts, by user id. */
export const practiceClients = (): Client[] => files.map(({ client }) => clientFrom(client));
