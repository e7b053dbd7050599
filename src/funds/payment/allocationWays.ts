/** A product or a period of the client's money; `Value` 0 stands for none. */
export interface ddlFrom {
  Name: string;
  Value: string | number;
  /** As the broker writes it, with grouped digits. */
  Balance: string;
}

/** Money moves between products or between periods, or leaves a product for the client's bank. */
export type Way = 'product' | 'periodicity' | 'withdrawal';

export type AllocationField = 'from' | 'to' | 'amount' | 'bank' | 'account';

interface WayDetails {
  fromList: string;
  toList?: string;
  /** How the rows of these lists name themselves. */
  name: string;
  fromId: string;
  toId?: string;
  method: string;
  noFrom: string;
  noTo?: string;
  /** The message for more than there is. */
  tooMuch: string;
}

export const ways: Record<Way, WayDetails> = {
  product: {
    fromList: 'AllocateFundProductWiseFromList',
    toList: 'AllocateFundProductWiseToList',
    name: 'sProductName',
    fromId: 'nFromProductId',
    toId: 'nToProductId',
    method: 'SubmitFundAllocationProductRequest',
    noFrom: 'Please select move from product',
    noTo: 'Please select move to product',
    tooMuch: 'PG11',
  },
  periodicity: {
    fromList: 'AllocateFundPeriodicityWiseFromList',
    toList: 'AllocateFundPeriodicityWiseToList',
    name: 'PeriodicityName',
    fromId: 'nPeriodicity',
    toId: 'nPeriodicity',
    method: 'SubmitFundAllocationPeriodicityRequest',
    noFrom: 'Please select move from periodicity',
    noTo: 'Please select move to periodicity',
    tooMuch: 'PG13',
  },
  withdrawal: {
    fromList: 'WithdrawalFromProductWiseList',
    name: 'sProductName',
    fromId: 'nFromProductId',
    method: 'SubmitFundWithdrawalRequest',
    noFrom: 'Please select withdraw from',
    tooMuch: 'PG13',
  },
};

type ListRow = Record<string, string | number>;
export type Lists = Record<string, ListRow[] | undefined>;

export const nothing: ddlFrom = { Name: 'Select', Value: '0', Balance: '00.00' };

export const isChosen = (entry: ddlFrom | undefined): entry is ddlFrom => Number(entry?.Value ?? 0) !== 0;

export const entries = (rows: ListRow[] = [], name: string, id: string): ddlFrom[] =>
  rows.map((row) => ({
    Name: String(row[name]),
    Value: row[id] ?? '0',
    Balance: String(row.Balance ?? ''),
  }));
