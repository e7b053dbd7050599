import type { Messages } from '.';

/** Labels of the limits statement. */
export const messages: Messages = {
  XQ322: 'Cash',
  XQ323: 'Ad hoc',
  XQ324: 'Overdraft limit',
  XQ325: 'Notional',
  XQ326: 'Miscellaneous',
  XQ327: 'Manual collateral',
  XQ328: 'Shares in the depository',
  XQ329: 'Shares in the pool',
  XQ330: 'Receivable shares',
  XQ331: 'Pledged in the depository',
  XQ332: 'Pledged in the pool',
  XQ333: 'Highest collateral',
  XQ334: 'Shares in the depository',
  XQ335: 'Shares in the pool',
  XQ336: 'Receivable shares',
  XQ337: 'Highest credit',
  XQ338: 'Options sold',
  XQ339: 'Highest credit for options',
  XQ340: 'Total trading power limit',
  XQ341: 'Available for allocation or withdrawal',
};
