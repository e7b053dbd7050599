/*
 * Takes requests to withdraw money, to cancel a withdrawal and to move money between products, and
 * fills the lists these screens need. What may leave a product is limited by freeOf, asked anew
 * for each request. Movements are recorded as transfers in paise, negative when money leaves; a
 * withdrawal starts as PENDING and can be cancelled only in that state. Two submit handlers with
 * different field positions share withdraw.
 */
import { balanceOf, moneyProduct, moneyProducts } from '../../accounts/money';
import { amountText, newReference, payInBank, transfer, transfersOf } from '../../accounts/transfers';
import { freeOf } from '../../books/limitsStatement';
import { table } from '../../records';
import { answered, type ClientCall, forClient } from '../handlers';
import { byPosition } from '../sender';

/**
 * Accepts digits with at most two decimals: '12.5' gives 1250. Anything else, such as '12.345',
 * '-5' or nothing, gives NaN, which fails every later test for more than 0.
 */
const inPaise = (rupees = '') => (/^\d+(\.\d{1,2})?$/.test(rupees) ? Math.round(Number(rupees) * 100) : NaN);

const tooMuch = (paise: number) => ({
  ResponseStatus: false,
  ResponseString: `You can take out up to Rs. ${amountText(paise)}.`,
});

interface Withdrawal {
  productId?: string;
  amount?: string;
  bankId?: string;
  account?: string;
}

/**
 * Checks the amount against the free money, then records the withdrawal as a negative transfer. An
 * unknown product has 0 free, so it is refused with that limit. An unknown bank stops nothing; the
 * entry then says "Your bank".
 */
function withdraw({ broker, client }: ClientCall, { productId, amount, bankId, account = '' }: Withdrawal) {
  const product = moneyProduct(productId);
  const paise = inPaise(amount);
  const free = product ? freeOf(broker, client, product) : 0;
  if (!product || !(paise > 0) || paise > free) return tooMuch(free);
  const at = broker.market.now();
  const { reference } = transfer(client, {
    at,
    product,
    account,
    paise: -paise,
    status: 'PENDING',
    how: 'Withdrawal',
    reference: newReference('FW', at),
    bank: payInBank(bankId)?.name ?? 'Your bank',
  });
  return answered(`Your withdrawal of ${amountText(paise)} is requested. Reference ${reference}.`);
}

export const GetDisclaimerDetails = forClient(() => {
  const sDisclaimerContent =
    'Requests reach your bank on the same working day if they are made before 17:00. Money that today’s trades need is not paid out.';
  return answered(JSON.stringify({ Table: [{ sDisclaimerContent }] }));
});

export const GetDisclaimerNotification = forClient(() => ({
  ResponseStatus: true,
  ResponseObject: 'There are no pay-outs on bank holidays.',
}));

export const SubmitToClientAccountRequest = forClient((call) => {
  // The first three fields are skipped, and the gap passes over the one between amount and bank.
  const [productId, amount, , bankId, account] = call.text.split('|').slice(3);
  return withdraw(call, { productId, amount, bankId, account });
}, byPosition);

export const GetProductBalanceTable = forClient(({ broker, client }) => {
  // The deposited balance and the free amount stand side by side, since only the second one limits
  // a withdrawal.
  const rows = moneyProducts.map((product) => [
    product.name,
    amountText(balanceOf(client, product)),
    amountText(freeOf(broker, client, product)),
  ]);
  return {
    ResponseStatus: true,
    ResponseObject: `${table([['Product', 'Deposited', 'Available'], ...rows])}^ON`,
  };
}, byPosition);

const periods = ['Shares and derivatives', 'Commodities'];

/**
 * The id is the name of the property that holds the product id, so one function serves both the
 * "from" and the "to" list. The product in left is dropped; without it all are listed.
 */
const listed = ({ broker, client }: ClientCall, id: string, left?: string) =>
  moneyProducts
    .filter((product) => product.id !== left)
    .map((product) => ({
      sProductName: product.name,
      [id]: product.id,
      Balance: amountText(freeOf(broker, client, product)),
    }));

/**
 * Numbers are given before the filter, so they do not shift: with '1' left out, Commodities is
 * still 2. Only the first period shows a balance, that of the first product.
 */
const listedPeriods = ({ broker, client }: ClientCall, left?: string) =>
  periods
    .map((PeriodicityName, index) => ({
      PeriodicityName,
      nPeriodicity: index + 1,
      Balance: index === 0 ? amountText(freeOf(broker, client, moneyProducts[0])) : '0.00',
    }))
    .filter(({ nPeriodicity }) => String(nPeriodicity) !== left);

export const GetFundAllocationWithdrawalComboItems = forClient((call) => {
  const from = listed(call, 'nFromProductId');
  return answered(
    JSON.stringify({
      AllocateFundProductWiseFromList: from,
      AllocateFundPeriodicityWiseFromList: listedPeriods(call),
      WithdrawalFromProductWiseList: from,
    }),
  );
}, byPosition);

export const GetFundAllocationWithdrawalToComboItems = forClient((call) => {
  // Six fields are skipped. The next one tells by the exact text 'true' whether products or
  // periods are asked for, and the one after it is the choice to leave out.
  const [byProduct, from] = call.text.split('|').slice(6);
  return answered(
    JSON.stringify(
      byProduct === 'true'
        ? { AllocateFundProductWiseToList: listed(call, 'nToProductId', from) }
        : { AllocateFundPeriodicityWiseToList: listedPeriods(call, from) },
    ),
  );
}, byPosition);

export const SubmitFundAllocationProductRequest = forClient(({ broker, client, text }) => {
  const [fromId, , toId, , amount] = text.split('|').slice(8);
  const [from, to] = [moneyProduct(fromId), moneyProduct(toId)];
  const paise = inPaise(amount);
  const free = from ? freeOf(broker, client, from) : 0;
  // Moving money to the product it comes from is refused too, with the text about the limit.
  if (!from || !to || from === to || !(paise > 0) || paise > free) return tooMuch(free);
  const at = broker.market.now();
  // Both halves of the move carry the same time and reference, by which they can be matched.
  const common = {
    at,
    bank: '',
    account: '',
    status: 'Successful',
    reference: newReference('FA', at),
  } as const;
  // The two entries cancel out: moving 250 rupees records -25000 for one product and 25000 for the
  // other. Both are written after all checks, so a refusal leaves neither.
  transfer(client, { ...common, product: from, paise: -paise, how: `Moved to ${to.name}` });
  transfer(client, { ...common, product: to, paise, how: `Moved from ${from.name}` });
  return answered(`${amountText(paise)} moved from ${from.name} to ${to.name}.`);
}, byPosition);

export const SubmitFundAllocationPeriodicityRequest = forClient(
  () => ({ ResponseStatus: false, ResponseString: 'All your money serves both periods already.' }),
  byPosition,
);

export const SubmitFundWithdrawalRequest = forClient((call) => {
  // Here the product is the ninth field and the amount the twelfth, followed by bank and account.
  const [productId, , , amount, bankId, account] = call.text.split('|').slice(8);
  return withdraw(call, { productId, amount, bankId, account });
}, byPosition);

export const SubmitFundWithdrawalCancellationRequest = forClient(({ client, text }) => {
  const reference = text.split('|')[9];
  // Looking for PENDING entries alone means that a second cancellation finds nothing and the money
  // comes back once.
  const pending = transfersOf(client).find(
    (entry) => entry.reference === reference && entry.status === 'PENDING',
  );
  if (!pending)
    return { ResponseStatus: false, ResponseString: 'This withdrawal can not be cancelled any more.' };
  pending.status = 'CANCELLED';
  // The withdrawal stays in the list, and a counter-entry brings the money back: -50000 is
  // answered by 50000. The values after the spread must follow it, or the copied amount, status
  // and reference would win.
  transfer(client, {
    ...pending,
    paise: -pending.paise,
    status: 'Successful',
    how: 'Cancelled withdrawal',
    comesBack: true,
    reference: `${pending.reference}C`,
  });
  return answered('');
}, byPosition);
