/** The columns of the statement, in their order; each has a tab. */
export const products = ['TRADING', 'IPO', 'MF', 'ALL'] as const;
/**
 * Derived from the list, so a product added there is known here too. The order matches the four
 * `amounts` of a line: "MF" is third in both, and "ALL" stands where the total does.
 */
export type Product = (typeof products)[number];

/**
 * What a line and its details have in common. Both are placed by their own position in the whole
 * reply, not by one counted from the line above, so a row added in the middle moves the position
 * of all rows after it, details included.
 */
interface Line {
  /** Position, from 0, in the statement of this layout; none where it has no such row. */
  standard?: number;
  /**
   * The same line can stand elsewhere here: the six details of the deposits take 1 to 6, so `FTT`
   * moves from 1 to 7. A line may also be in one layout only, as `ADHOC` is in the standard one
   * and `MULT` in this one. Taken together, the positions of a layout must run from 0 to its last
   * row, each used once; limits.test.ts checks this.
   */
  extended?: number;
  /** The model's field of the label. The server words it, unless a message of the broker does. */
  label: string;
  /**
   * A key of Global.dMsgMaster. Where it is given, the description in the row is not used, not
   * even if the broker has no such message: the label is then empty.
   */
  message?: string;
  /** The row shows only if the broker displays its message. */
  displayed?: true;
}

/** A line of the statement itself: an amount a product, and the field that shows the chosen product's. */
export interface ProductLine extends Line {
  /**
   * Differs from line to line. readStatement places values by position and field name, so this
   * code has no part in that.
   */
  code: string;
  amounts: readonly [trading: string, ipo: string, mutualFunds: string, total: string];
  chosen: string;
  /** Amounts below zero stand in brackets, except for the total. */
  bracketed?: true;
  /** The row doesn't apply to IPO and mutual funds. */
  tradingOnly?: true;
  /** What the broker holds back of it is taken off. */
  reserved?: true;
  /**
   * Just one level deep. A detail need not be in every layout its line is in: `CB` has three in
   * the standard statement and six in the extended one. readStatement looks for each by its own
   * position, whether or not the row of the line itself was found.
   */
  details?: readonly DetailLine[];
}

/** A part of the line above it. */
export interface DetailLine extends Line {
  /**
   * One field is enough, since readStatement takes the trading column of a detail and leaves the
   * other three. The flags of the line above don't reach it: under a bracketed line, a detail of
   * -5 is still written "-5.00".
   */
  amount: string;
}

/**
 * The limits statement. Its reply names no rows: what a row means follows from where it stands. The standard
 * statement has 32 rows, that of the newer managers 45.
 */
export const statementLines = [
  {
    code: 'DEP',
    standard: 0,
    extended: 0,
    label: 'DepositText',
    amounts: ['DepositTrading', 'DepositIPO', 'DepositMF', 'DepositTotal'],
    chosen: 'DepositBalNew',
    details: [
      { extended: 1, label: 'CashDeposit', amount: 'CashDepositVal', message: 'XQ322' },
      { extended: 2, label: 'AdhocDeposit', amount: 'AdhocDepositVal', message: 'XQ323' },
      { extended: 3, label: 'OverdraftLimit', amount: 'OverdraftLimitVal', message: 'XQ324' },
      { extended: 4, label: 'NotionalDeposit', amount: 'NotionalDepositVal', message: 'XQ325' },
      { extended: 5, label: 'MiscDeposit', amount: 'MiscDepositVal', message: 'XQ326' },
      { extended: 6, label: 'ManualCollateral', amount: 'ManualCollateralVal', message: 'XQ327' },
    ],
  },
  {
    code: 'FTT',
    standard: 1,
    extended: 7,
    label: 'FTDText',
    amounts: ['FTDTrading', 'FTDIPO', 'FTDMF', 'FTDTotal'],
    chosen: 'FTTNew',
    bracketed: true,
  },
  {
    code: 'FWA',
    standard: 2,
    extended: 8,
    label: 'FWText',
    amounts: ['FWTrading', 'FWIPO', 'FWMF', 'FWTotal'],
    chosen: 'FWANew',
    bracketed: true,
  },
  {
    code: 'ADHOC',
    standard: 3,
    label: 'AdDepositText',
    amounts: ['AdDepositTrading', 'AdDepositIPO', 'AdDepositMF', 'AdDepositTotal'],
    chosen: 'AdHocDepositNew',
    tradingOnly: true,
  },
  {
    code: 'CB',
    standard: 4,
    extended: 9,
    label: 'CollBenText',
    amounts: ['CollBenTrading', 'CollBenIPO', 'CollBenMF', 'CollBenTotal'],
    chosen: 'CollateralNew',
    bracketed: true,
    tradingOnly: true,
    details: [
      { standard: 5, extended: 10, label: 'CollBenDPText', amount: 'CollBenDPVal', message: 'XQ328' },
      { standard: 6, extended: 11, label: 'CollBenPoolText', amount: 'CollBenPoolVal', message: 'XQ329' },
      { standard: 7, extended: 12, label: 'CollBenSARText', amount: 'CollBenSARVal', message: 'XQ330' },
      { extended: 13, label: 'CollatDPPledged', amount: 'CollatDPPledgedVal', message: 'XQ331' },
      { extended: 14, label: 'CollatPoolPledged', amount: 'CollatPoolPledgedVal', message: 'XQ332' },
      {
        extended: 15,
        label: 'CollatMaxLimit',
        amount: 'CollatMaxLimitVal',
        message: 'XQ333',
        displayed: true,
      },
    ],
  },
  {
    code: 'CFS',
    standard: 8,
    extended: 16,
    label: 'CreditForSaleText',
    amounts: ['CreditForSaleTrading', 'CreditForSaleIPO', 'CreditForSaleMF', 'CreditForSaleTotal'],
    chosen: 'CFSNew',
    bracketed: true,
    tradingOnly: true,
    details: [
      {
        standard: 9,
        extended: 17,
        label: 'CreditForSaleDPText',
        amount: 'CreditForSaleDPVal',
        message: 'XQ334',
      },
      {
        standard: 10,
        extended: 18,
        label: 'CreditForSalePoolText',
        amount: 'CreditForSalePoolVal',
        message: 'XQ335',
      },
      {
        standard: 11,
        extended: 19,
        label: 'CreditForSaleSARText',
        amount: 'CreditForSaleSARVal',
        message: 'XQ336',
      },
      { extended: 20, label: 'CFSMaxLimit', amount: 'CFSMaxLimitVal', message: 'XQ337', displayed: true },
    ],
  },
  {
    code: 'OptCFS',
    extended: 21,
    label: 'OptionCFSText',
    amounts: ['OptionCFSTradingVal', 'OptionCFSIPOVal', 'OptionCFSMFVal', 'OptionCFSTotalVal'],
    chosen: 'OCFSNew',
    tradingOnly: true,
    details: [
      { extended: 22, label: 'OptionCFSSec', amount: 'OptionCFSSecVal', message: 'XQ338' },
      { extended: 23, label: 'OptionCFSMax', amount: 'OptionCFSMaxVal', message: 'XQ339', displayed: true },
    ],
  },
  {
    code: 'TTPL',
    standard: 12,
    extended: 24,
    label: 'TradingLimitText',
    message: 'XQ340',
    amounts: ['TradingLimitVal', 'TradingLimitIPOVal', 'TradingLimitMFVal', 'TradingLimitTotal'],
    chosen: 'TTPLNew',
  },
  {
    code: 'MULT',
    extended: 25,
    label: 'MultiplierVal',
    amounts: ['MultiplierTradingVal', 'MultiplierIPOVal', 'MultiplierMFVal', 'MultiplierTotalVal'],
    chosen: 'MultiplierNew',
    tradingOnly: true,
  },
  {
    code: 'LU',
    standard: 13,
    extended: 26,
    label: 'LimitUtilText',
    amounts: ['LimitUtilTradingVal', 'LimitUtilIPOVal', 'LimitUtilMFVal', 'LimitUtilTotalVal'],
    chosen: 'LUNew',
    bracketed: true,
    details: [
      { standard: 14, extended: 27, label: 'LimitUtilEqText', amount: 'LimitUtilEqVal' },
      { standard: 15, extended: 28, label: 'LimitUtilDervText', amount: 'LimitUtilDervVal' },
      { standard: 16, extended: 29, label: 'LimitUtilCommText', amount: 'LimitUtilCommVal' },
      { standard: 17, extended: 30, label: 'LimitUtilCurrText', amount: 'LimitUtilCurrVal' },
    ],
  },
  {
    code: 'BPL',
    standard: 18,
    extended: 31,
    label: 'BookedPLText',
    amounts: ['BookedPLTradingVal', 'BookedPLIPO', 'BookedPLMF', 'BookedPLTotalVal'],
    chosen: 'BPLNew',
    bracketed: true,
    tradingOnly: true,
    details: [
      { standard: 19, extended: 32, label: 'BookedPLEqText', amount: 'BookedPLEqVal' },
      { standard: 20, extended: 33, label: 'BookedPLEqDervText', amount: 'BookedPLEqDervVal' },
      { standard: 21, extended: 34, label: 'BookedPLCommText', amount: 'BookedPLCommVal' },
      { standard: 22, extended: 35, label: 'BookedPLCurrText', amount: 'BookedPLCurrVal' },
    ],
  },
  {
    code: 'MTM',
    standard: 23,
    extended: 36,
    label: 'MTMPLText',
    amounts: ['MTMPLTradingVal', 'MTMPLIPOVal', 'MTMPLMFVal', 'MTMPLTotalVal'],
    chosen: 'MTMPLNew',
    bracketed: true,
    tradingOnly: true,
    details: [
      { standard: 24, extended: 37, label: 'MTMPLEqText', amount: 'MTMPLEqVal' },
      { standard: 25, extended: 38, label: 'MTMPLDervText', amount: 'MTMPLDervVal' },
      { standard: 26, extended: 39, label: 'MTMPLCommText', amount: 'MTMPLCommVal' },
      { standard: 27, extended: 40, label: 'MTMPLCurrText', amount: 'MTMPLCurrVal' },
    ],
  },
  {
    code: 'TU',
    standard: 28,
    extended: 41,
    label: 'TotalUtilText',
    amounts: ['TotalUtilTradVal', 'TotalUtilIPOVal', 'TotalUtilMFVal', 'TotalUtilTotVal'],
    chosen: 'TUNew',
  },
  {
    code: 'NAF',
    standard: 29,
    extended: 42,
    label: 'NetAvailText',
    amounts: ['NetAvailTradVal', 'NetAvailIPOVal', 'NetAvailMFVal', 'NetAvailTotalVal'],
    chosen: 'NAFNEw',
  },
  {
    code: 'FT',
    standard: 30,
    extended: 43,
    label: 'ForTradText',
    amounts: ['ForTradVal', 'ForTradIPOVal', 'ForTradMFVal', 'ForTradTotalVal'],
    chosen: 'AvailableFunds',
  },
  {
    code: 'FAW',
    standard: 31,
    extended: 44,
    label: 'ForAllocWdrwText',
    message: 'XQ341',
    amounts: ['ForAllocWdrwVal', 'ForAllocWdrwIPOVal', 'ForAllocWdrwMFVal', 'ForAllocWdrwTotalVal'],
    chosen: 'FAWNew',
    tradingOnly: true,
    reserved: true,
  },
] as const satisfies readonly ProductLine[];

/**
 * The union of the lines exactly as they are written above. It depends on `as const` there, which
 * keeps each field name as a literal, while `satisfies` checks the shape without widening it; with
 * a plain `readonly ProductLine[]` the names would be mere strings.
 */
type KnownLine = (typeof statementLines)[number];
/**
 * Lines without details lack the property altogether, so it can't be asked of the whole union.
 * Extract first keeps those that have it, and `[number]` then gives their entries.
 */
type KnownDetail = Extract<KnownLine, { details: unknown }>['details'][number];

/** The fields of the model that hold the statement. */
export type StatementField =
  KnownLine['label' | 'chosen'] | KnownLine['amounts'][number] | KnownDetail['label' | 'amount'];

/**
 * A text for each field named in the table, so a name added or changed there changes this type as
 * well. readStatement gives just a part of it: labels and amounts of the rows it found, and none
 * of the `chosen` fields, which depend on the product the client has picked.
 */
export type StatementTexts = Record<StatementField, string>;
