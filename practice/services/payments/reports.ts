/*
 * Answers a client's requests for pay-ins, withdrawals, the ledger and the order of the money
 * products. Each report splits the request text at "|", narrows the client's transfers by the
 * values found at fixed positions, and hands the rows to one helper that writes the table. The
 * user id comes from the first position, through the reader given to forClient. Only the product
 * order is state held here, and the handlers that read and set it share it.
 */
import { kept } from '../../kept';
import type { Client } from '../../accounts/clients';
import { moneyProducts } from '../../accounts/money';
import { amountText, payInBanks, type Transfer, transfersOf } from '../../accounts/transfers';
import { table } from '../../records';
import { answered, forClient } from '../handlers';
import { byPosition } from '../sender';

const oneDay = 24 * 60 * 60 * 1000;

/** Whether something was on the days asked for, each as year, month and day; "0" asks for all. */
function isOnDays(
  { at }: Transfer,
  from = '',
  to = '',
  read: (day: string) => number[] = monthFirst,
): boolean {
  // Only the first day is looked at for "0"; the last day is then not read at all.
  if (from === '0') return true;
  // A day that cannot be read becomes NaN, and both comparisons below are then false, so nothing
  // passes.
  const [first, last] = [from, to].map((day) => {
    const [year, month, date] = read(day);
    return new Date(year!, month! - 1, date).getTime();
  });
  // Both days are local midnights, so a day is added to include the whole last one: 03:01:2024 to
  // 03:02:2024 ends just before midnight on 3 March.
  return at.getTime() >= first! && at.getTime() < last! + oneDay;
}

/**
 * "03:15:2024" becomes [2024, 3, 15].
 */
const monthFirst = (day: string) => {
  const [month, date, year] = day.split(':').map(Number);
  return [year!, month!, date!];
};
/**
 * "15-03-2024" becomes [2024, 3, 15], the order that isOnDays takes apart.
 */
const dayFirst = (day: string) => day.split('-').map(Number).reverse();

const timeText = (at: Date) =>
  at.toLocaleString('en-GB', {
    day: '2-digit',
    month: 'short',
    year: 'numeric',
    hour: '2-digit',
    minute: '2-digit',
  });

const report = (rows: (string | number)[][], more = '') => ({
  ResponseStatus: true,
  ResponseObject: table(rows) + more,
});

/** An untidy broker lists banks alone. */
export const GetAllBankMappedToProduct = forClient(({ broker }) => ({
  ResponseStatus: true,
  ResponseDictionary: [
    ...(broker.isUntidy ? [] : [{ Key: 'All banks', Value: '' }]),
    ...payInBanks.map(({ id, name }) => ({ Key: name, Value: id })),
  ],
}));

export const GetFundsReport = forClient(({ client, text }) => {
  const [, from, to, status, , bankId] = text.split('|');
  // An id that matches no pay-in bank leaves this undefined, and the filter below then lets every
  // bank through.
  const bank = payInBanks.find(({ id }) => id === bankId)?.name;
  // Entries without a bank and withdrawals are no pay-ins. Status "2" lets all through, "1" only
  // failed ones, and anything else only those that did not fail.
  const rows = transfersOf(client)
    .filter(({ how, bank: name }) => name !== '' && !/withdrawal/i.test(how))
    .filter((entry) => isOnDays(entry, from, to) && (!bank || entry.bank === bank))
    .filter((entry) => status === '2' || (entry.status === 'Failed') === (status === '1'));
  return report(
    rows.map((entry) => [
      entry.bank,
      timeText(entry.at),
      amountText(Math.abs(entry.paise)),
      entry.product.name,
      entry.status,
      entry.reference,
      entry.account,
      entry.how,
    ]),
  );
}, byPosition);

/**
 * Any other code gives undefined, which matches no entry, so the table stays empty.
 */
const statuses: Record<string, Transfer['status'] | undefined> = {
  P: 'PENDING',
  C: 'CANCELLED',
  A: 'ACCEPTED',
};

export const getFundWithdrawalCancellationTable = forClient(({ client, text }) => {
  const [status = '', from, to] = text.split('|').slice(6);
  const rows = transfersOf(client).filter(
    (entry) => entry.status === statuses[status] && isOnDays(entry, from, to, dayFirst),
  );
  // Withdrawals carry negative paise, so the sign is turned to show a positive amount.
  return report(
    rows.map((entry) => [
      entry.product.name,
      entry.reference,
      amountText(-entry.paise),
      timeText(entry.at),
      entry.status,
      entry.bank,
      entry.account,
      '',
      entry.product.id,
    ]),
    '^17:00^ON',
  );
}, byPosition);

export const GetLedgerReport = forClient(({ client, text }) => {
  const [kind, condition, paise, from, to, product] = text.split('|').slice(2);
  // Empty, zero or unreadable text makes this falsy, which switches the amount filter off.
  const limit = Number(paise);
  // Kind "B" takes both directions, "D" debits, and anything else credits. The amount is compared
  // without its sign, and one equal to the limit passes neither way: with 50000, a debit of 60000
  // paise counts as above it.
  const rows = transfersOf(client)
    .filter((entry) => entry.status !== 'Failed' && isOnDays(entry, from, to))
    .filter((entry) => kind === 'B' || (kind === 'D' ? entry.paise < 0 : entry.paise > 0))
    .filter((entry) => product === '0' || entry.product.id === product)
    .filter(
      ({ paise: own }) => !limit || (condition === '0' ? Math.abs(own) < limit : Math.abs(own) > limit),
    );
  return report(
    rows.map((entry) => [
      [entry.how, entry.bank].filter(Boolean).join(', '),
      timeText(entry.at),
      amountText(Math.abs(entry.paise)),
      entry.product.name,
      entry.paise < 0 ? 'Debit' : 'Credit',
      entry.reference,
    ]),
  );
}, byPosition);

/**
 * Setting the order replaces a property of this object, so both handlers must get the same object
 * for one client.
 */
const prioritiesOf = kept((_client: Client) => ({ order: moneyProducts.map(({ id }) => id as string) }));

export const GetUsersPrioritySettings = forClient(({ client }) => {
  const named = prioritiesOf(client).order.map(
    (id) => `${moneyProducts.find((product) => product.id === id)!.name}$${id}`,
  );
  return answered(named.join('|'));
}, byPosition);

export const SetUsersPrioritySettings = forClient(({ client, text }) => {
  // One character stands for one product, and "1" for the id "100": "21" becomes ["2", "100"].
  const order = [...(text.split('|')[2] ?? '')].map((code) => (code === '1' ? '100' : code));
  // Both tests are needed: the first finds a missing product, the second a repeated or foreign
  // one. The lookup in GetUsersPrioritySettings relies on this, as it expects a product for each
  // id.
  const isWhole =
    moneyProducts.every(({ id }) => order.includes(id)) && order.length === moneyProducts.length;
  if (!isWhole) return { ResponseStatus: false, ResponseString: 'The order must name each product once.' };
  prioritiesOf(client).order = order;
  return answered('');
}, byPosition);
