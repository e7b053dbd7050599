import * as tags from '@/core/constants';
import { holdingIn } from '../../accounts/holdings';
import { namedByMappedId } from '../../market/namedQuote';
import { answered, forClient } from '../handlers';

const banks = [
  { sDPBankId: 'HDFC', sDPBankName: 'Harbour Bank Depository' },
  { sDPBankId: 'SHCIL', sDPBankName: 'Brightway Custody' },
];

/** The depository banks and accounts of a client, and how many shares of a sale are not on hold yet. */
export const GetDPAutoHoldStockDetails = forClient(({ broker, fields, client }) => {
  const quote = namedByMappedId(broker.market, fields);
  if (!quote) return { ResponseStatus: false, ResponseString: 'The shares are not known.' };
  const { symbol, name, isin } = quote.instrument;
  const held = holdingIn(client, symbol)?.held ?? 0;
  const missing = Math.max(0, Number(fields[tags.C_V_TAG_SELLQTY]) - held);
  const details = {
    Table: banks,
    Table1: banks.map(({ sDPBankId }, index) => ({
      sDPBankId,
      ClientBeneficiaryId: `${client.userCode}000${index + 1}`,
      BeneficiaryId: `IN3000${client.userCode}${index + 1}`,
    })),
    DPQtyTable: [{ PG_QuantityToHold: String(missing), sSecurityDesc: name, ISIN: isin }],
  };
  return answered(JSON.stringify(details));
});

const heldItem = 13;
const valuesIn = (text: string) => decodeURIComponent(text).split('|');

/** Puts shares on hold, so that they can be sold. */
export const ProcessDPHoldRequest = forClient(
  ({ broker, text, client }) => {
    const [, isin, quantity] = (valuesIn(text)[heldItem] ?? '').split('$');
    const symbol = broker.market.quotes.find(({ instrument }) => instrument.isin === isin)?.instrument.symbol;
    const holding = holdingIn(client, symbol);
    const free = holding ? holding.quantity - holding.held : 0;
    if (!holding || !(Number(quantity) > 0) || Number(quantity) > free) {
      return { ResponseStatus: false, ResponseString: `You have ${free} free shares to hold.` };
    }
    holding.held += Number(quantity);
    return answered('The shares are on hold.');
  },
  ({ text }) => ({ userId: valuesIn(text)[0] }),
);
