import * as facilities from '@/core/constants/facilities';
import { C_S_VENDOR_PTN } from '@/core/constants/secondFactor';
import * as segments from '@/core/constants/segments';

export const mostWrongPasswords = 3;

/** A client of the practice broker. Names and passwords stand in the README. */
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
  /** Shares in the client's depository account. */
  holdings: Holding[];
  /** Facilities that the client may not use. */
  withoutFacilities: string[];
  passwordExpired?: boolean;
  /** In a row; the third locks the account. */
  wrongPasswords: number;
  secondFactor?: { vendor: string; code: string };
  /** Notices that the client has not answered yet. */
  notices: Notice[];
  /** Counted for clients who have set up the quick login. */
  wrongMPINs?: number;
  /** The MPIN was right: the next login needs no password. */
  provenByMPIN?: boolean;
}

export interface Holding {
  symbol: string;
  quantity: number;
  /** Of these, what is on hold for the broker, ready to be sold. */
  held: number;
}

export interface Notice {
  id: string;
  title: string;
  text: string;
  checkBox?: string;
  /** Asked before a client who rejects the notice is logged off. */
  logOff?: string;
}

const notices: Notice[] = [
  {
    id: '71',
    title: 'Peak margin from 1 February',
    text: 'Margin is now collected <b>before</b> an order is placed.\nOrders without it will be refused.',
    checkBox: 'I have read the new margin rules',
    logOff: 'You can only trade under the new margin rules. Log off?',
  },
  { id: '72', title: 'Statements by e-mail', text: 'Contract notes now come by e-mail on the same evening.' },
];

const everySegment = [
  segments.C_V_NSE_CASH,
  segments.C_V_NSE_DERIVATIVES,
  segments.C_V_BSE_CASH,
  segments.C_V_MCX_DERIVATIVES,
  segments.C_V_NSX_DERIVATIVES,
];

const client = (details: Pick<Client, 'userId' | 'name' | 'userCode'> & Partial<Client>): Client => ({
  password: 'Practice1!',
  groupId: 'HO',
  mobile: '9800000001',
  email: `${details.userId.toLowerCase()}@practice.example`,
  segments: everySegment,
  tradingSegments: everySegment,
  funds: 100_000_000,
  holdings: [],
  withoutFacilities: [],
  wrongPasswords: 0,
  notices: [],
  wrongMPINs: 0,
  ...details,
});

export const practiceClients = (): Client[] => [
  client({
    userId: 'AB1234',
    name: 'Asha Bhandari',
    userCode: '1001',
    segments: [...everySegment, segments.C_V_OFS_IPO_BONDS],
    tradingSegments: [...everySegment, segments.C_V_OFS_IPO_BONDS],
    holdings: [
      { symbol: 'ASTERA', quantity: 120, held: 120 },
      { symbol: 'BRIGHTWAY', quantity: 300, held: 100 },
      { symbol: 'CALDERA', quantity: 200, held: 200 },
      { symbol: 'HARBOURBNK', quantity: 80, held: 0 },
      { symbol: 'JALTECH', quantity: 25, held: 25 },
      { symbol: 'KESARFOODS', quantity: 15, held: 15 },
      { symbol: 'ORIENTE', quantity: 1000, held: 1000 },
    ],
  }),
  client({
    userId: 'CD5678',
    name: 'Chetan Desai',
    userCode: '1002',
    segments: [segments.C_V_NSE_CASH, segments.C_V_BSE_CASH],
    tradingSegments: [segments.C_V_NSE_CASH],
    funds: 2_500_000,
    holdings: [{ symbol: 'ASTERA', quantity: 10, held: 10 }],
    withoutFacilities: [facilities.C_S_FACILITY_ALERT, String(facilities.SPREAD_BIT)],
  }),
  client({ userId: 'EF9012', name: 'Esha Fernandes', userCode: '1003', passwordExpired: true }),
  client({ userId: 'GH3456', name: 'Gaurav Hegde', userCode: '1004', wrongPasswords: mostWrongPasswords }),
  client({
    userId: 'IJ7890',
    name: 'Ishan Jain',
    userCode: '1005',
    secondFactor: { vendor: C_S_VENDOR_PTN, code: '2468' },
  }),
  client({ userId: 'MN2468', name: 'Meera Nair', userCode: '1007', funds: 10_000_000_000 }),
  client({ userId: 'KL1357', name: 'Kavya Lal', userCode: '1006', notices: [...notices] }),
];
