/** A plan of the book, its values as the service writes them. */
export interface SIPBookRow {
  sSIPId: string;
  sBasketName: string;
  sSymbol: string;
  sTransactionType: string;
  sAssetType: string;
  sInvestedBy: string;
  sFrequencyName: string;
  sFrequencyDetails: string;
  nNoOfInstallments: string;
  dtCreatedDate: string;
  dtFrequencyStartDate: string;
  dtInstallmentDate: string;
  sModifiedBy: string;
  nInvestmentValue: string;
  nCurrentValue: string;
  nOverall: string;
  sInitiatedFrom: string;
  sModifiedFrom: string;
  nInvestedVal: string;
  nLTP: string;
  nCapPrice: string;
  sSeries: string;
  sExchangeName: string;
  sStatusName: string;
  StatusColor: 'pending' | 'executed' | 'reject';
  /** Why the plan was cancelled, where it was. */
  remark: string;
  /** What can be done with it. */
  sStopText: 'Start' | 'Stop' | '';
  ModifyVisible: boolean;
  DetVisible: boolean;
}

/**
 * Column of each value in a row of the book. The keys become properties of the row as they are, so
 * a shifted number silently fills a property with its neighbour's value.
 */
const positions = {
  sSIPId: 1,
  sBasketName: 2,
  sSymbol: 3,
  sTransactionType: 5,
  sAssetType: 6,
  sInvestedBy: 7,
  sFrequencyName: 8,
  sFrequencyDetails: 9,
  nNoOfInstallments: 10,
  dtCreatedDate: 11,
  dtFrequencyStartDate: 12,
  dtInstallmentDate: 13,
  sModifiedBy: 17,
  nInvestmentValue: 18,
  nCurrentValue: 19,
  nOverall: 20,
  sInitiatedFrom: 21,
  sModifiedFrom: 22,
  nInvestedVal: 23,
  nLTP: 25,
  nCapPrice: 26,
  sSeries: 30,
  sExchangeName: 31,
} as const;
/**
 * Columns that planRow turns into flags, status and remark instead of passing them on.
 */
const [details, status, modify, stop, remarkAt] = [0, 4, 14, 16, 24] as const;

/** The exchange has changed something about the share, and the broker has stopped its plans. */
const stoppedByEvent = 'CAA_Stopped';
const colours: Record<string, SIPBookRow['StatusColor'] | undefined> = {
  Pending: 'pending',
  Executed: 'executed',
};
/**
 * What can be done is the opposite of the present state. A status missing here falls back on the
 * flag in the stop column.
 */
const stopTexts: Record<string, 'Start' | 'Stop' | undefined> = { Stopped: 'Start', Running: 'Stop' };

export function planRow(fields: string[]): SIPBookRow {
  const isSet = (position: number) => fields[position] === 'True';
  const raw = fields[status] ?? '';
  // A remark counts for plans stopped by an event alone; with any other status the column is
  // ignored even when filled.
  const remark = raw === stoppedByEvent ? (fields[remarkAt] ?? '') : '';
  // A pending plan can be changed only if its flag is "True" as well; DetVisible is then false, so
  // the two are not offered together.
  const ModifyVisible = ['Pending', 'Initial'].includes(raw) && isSet(modify);
  const values = Object.fromEntries(
    Object.entries(positions).map(([name, position]) => [name, fields[position] ?? '']),
  ) as Record<keyof typeof positions, string>;
  // The spread comes first so that the adjusted details below replace the raw ones. For example,
  // "CAA_Stopped" with a remark becomes "Cancelled" without details, and without a remark
  // "Stopped"; both get the colour "reject".
  return {
    ...values,
    sFrequencyDetails: values.sFrequencyDetails || '-',
    sStatusName: raw !== stoppedByEvent ? raw : remark ? 'Cancelled' : 'Stopped',
    StatusColor: colours[raw] ?? 'reject',
    remark,
    sStopText: stopTexts[raw] ?? (isSet(stop) ? 'Stop' : ''),
    ModifyVisible,
    DetVisible: isSet(details) && !ModifyVisible && !remark,
  };
}

/** An instalment of a plan. */
export interface SIPInstalmentRow {
  nIntallmentNo: string;
  sSymbol: string;
  sExchangeName: string;
  nOrderQty: string;
  nOrderPrice: string;
  nTradedQty: string;
  dtTransactionDate: string;
  sRemarks: string;
  nTradedPrice: string;
  nAmount: string;
}

export function instalmentRow(fields: string[]): SIPInstalmentRow {
  // The order is that of the service's columns, since the index of a name picks its field; a
  // missing column becomes an empty text.
  const names: (keyof SIPInstalmentRow)[] = [
    'nIntallmentNo',
    'sSymbol',
    'sExchangeName',
    'nOrderQty',
    'nOrderPrice',
    'nTradedQty',
    'dtTransactionDate',
    'sRemarks',
    'nTradedPrice',
    'nAmount',
  ];
  return Object.fromEntries(names.map((name, index) => [name, fields[index] ?? ''])) as Record<
    keyof SIPInstalmentRow,
    string
  >;
}
