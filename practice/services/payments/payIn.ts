/*
 * Fills the lists of the pay-in screens and moves a client's bank money between free and held.
 * Most requests are one text split at bars, where a field is known by its position alone, and
 * these handlers pass byPosition to forClient. TBAVOSKTransaction is the one that changes
 * anything: it checks the request, shifts the bank balance and records a transfer. Amounts are
 * whole paise until amountText writes them out.
 */
import { moneyProduct, moneyProducts } from '../../accounts/money';
import {
  amountText,
  bankBalanceOf,
  newReference,
  payInBank,
  payInBanks,
  transfer,
} from '../../accounts/transfers';
import { agreed, answered, forClient } from '../handlers';
import { byPosition } from '../sender';

/**
 * The prompt at the head of a list is an ordinary entry with product id 0.
 */
const select = (name: string) => ({ sProductId: 0, sProductName: name });
const products = [
  select('Select Product'),
  ...moneyProducts.map(({ id, name }) => ({ sProductId: id, sProductName: name })),
];

/** Who carries a payment, as the app sends it back: only the client's own accounts may pay. */
const carrierKey = (bankId: string, id: string) => [bankId, id, `P-${id}`, 'QUILLON', '1', '1'].join('#^#');

const tables = (content: object) => answered(JSON.stringify(content));

export const GetActiveBanks = forClient(() => {
  const banks = payInBanks.map(({ id, name }) => `${id}|${name}`).join('$');
  return answered(`${banks}#Pay from an account in your own name. Money from other accounts is sent back.`);
});

export const GetToBrokerAccountProductList = forClient(({ broker }) => {
  // These values go out as rows without names, so their order is their meaning. The empty ones
  // hold a place, and a value put in between would shift all that follow.
  const settings = [
    'ON',
    '30',
    '100',
    'Pay 100 rupees or more.',
    '10',
    'ON',
    `${broker.address}bank/`,
    '',
    'ON',
  ];
  return tables({
    Table: products,
    Table1: [...settings, '', 'ON'].map((Value) => ({ Value })),
    UPIDetails: moneyProducts.map(({ id }) => ({
      sProductId: id,
      sBankName: 'UPI - ATOM',
      sBankId: carrierKey('UPIATOM', 'UPIATOM'),
    })),
  });
}, byPosition);

export const GetPGProducts = forClient(() => tables({ Table: products }), byPosition);

/**
 * The first bank is also the default one, so payInBanks must not be empty.
 */
export const GetBankListForSelectedProduct = forClient(
  () =>
    tables({
      Table1: [
        { sMasterBankId: 'Select Bank', sBankName: 'Select Bank', sProductId: 0 },
        ...payInBanks.map(({ id, name }) => ({ sMasterBankId: id, sBankName: name, sProductId: 1 })),
      ],
      Table2: [{ PGDefaultBank: `${payInBanks[0]!.id}|${payInBanks[0]!.account}|C1` }],
    }),
  byPosition,
);

export const GetGatewayListForSelectedProduct = forClient(
  () =>
    tables({
      Table1: [
        { sBankName: 'Select Gateway', sBankId: '' },
        { sBankName: 'Cards of all banks', sBankId: carrierKey('CARDS', 'CARDS') },
      ],
    }),
  byPosition,
);

/**
 * Counted from 0, so this is the ninth field of the request.
 */
const bankField = 8;

export const GetMappedBankListForSelectedBank = forClient(({ text }) => {
  const bank = payInBank(text.split('|')[bankField]);
  // An unknown bank gives an empty list and no refusal. The map below then never runs, which is
  // why bank! holds there.
  const carriers = bank?.carriers ?? [];
  return tables({
    Table1: carriers.map(([id, sBankName]) => ({ sBankName, sBankId: carrierKey(bank!.id, id) })),
  });
}, byPosition);

export const GetBankAccountList = forClient(({ text }) => {
  const bank = payInBank(text.split('|')[bankField]);
  if (!bank) return { ResponseStatus: false, ResponseString: 'You have no account at this bank.' };
  const accounts = ['Select Bank Account', bank.account];
  return tables({
    Table1: accounts.map((sAccountNo) => ({ sAccountNo, sAccountNoCustId: `${sAccountNo}#^#C1` })),
  });
}, byPosition);

export const GetBalanceForSelectedProduct = forClient(({ client }) => {
  const { free, held } = bankBalanceOf(client);
  // With 20000 paise held and 50000 free, the four amounts stand for 20000, 50000, 70000 and 20000
  // paise.
  return answered([held, free, free + held, held].map(amountText).join('|'));
}, byPosition);

export const GetBrokerCode = forClient(() => answered('QUILLON'), byPosition);

export const ValidateReleaseTransaction = forClient(() => answered(''), byPosition);

/** Holds money at the bank, which can be traded with at once, or releases it. */
export const TBAVOSKTransaction = forClient(({ broker, client, text }) => {
  // The first seven fields are skipped. Without an address the text is empty, and the request
  // counts as a hold.
  const [bankId, rupees, productId, address = ''] = text.split('|').slice(7);
  const bank = payInBank(bankId);
  const product = moneyProduct(productId);
  const isRelease = decodeURIComponent(address).includes('HoldRelease=RELEASE');
  // Rounding is needed because 1.15 * 100 gives 114.99999999999999 and not 115.
  const paise = Math.round(Number(rupees) * 100);
  const balance = bankBalanceOf(client);
  const most = isRelease ? balance.held : balance.free;
  // Text that is no number turns into NaN, which !(paise > 0) catches and paise <= 0 would let
  // through. All refusals share the text about the limit.
  if (!bank || !product || !(paise > 0) || paise > most) {
    return { ResponseStatus: false, ResponseString: `You can use up to Rs. ${amountText(most)}.` };
  }
  // The sign gives the direction. Releasing 500 rupees makes moved -50000, so held falls and free
  // rises by 50000, and their sum stays the same.
  const moved = isRelease ? -paise : paise;
  balance.held += moved;
  balance.free -= moved;
  const at = broker.market.now();
  const { reference } = transfer(client, {
    at,
    product,
    paise: moved,
    status: 'Successful',
    reference: newReference('HF', at),
    bank: bank.name,
    account: bank.account,
    how: isRelease ? 'Release' : 'Hold',
  });
  return agreed(
    broker,
    `Rs. ${amountText(paise)} ${isRelease ? 'released' : 'on hold'}. Transaction id ${reference}`,
  );
}, byPosition);
