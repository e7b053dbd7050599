import * as tags from '@/core/constants';
import { namedByMappedId } from '../../market/namedQuote';
import type { Handler } from '../load';

const banks = [
  { sDPBankId: 'HDFC', sDPBankName: 'Harbour Bank Depository' },
  { sDPBankId: 'SHCIL', sDPBankName: 'Brightway Custody' },
];

/** The depository banks and accounts of a client, and how many shares of a sale are not on hold yet. */
export const GetDPAutoHoldStockDetails: Handler = ({ broker, fields, session }) => {
  const quote = namedByMappedId(broker.market, fields);
  if (!session || !quote || fields[tags.C_V_TAG_USERID] !== session.client.userId) {
    return { ResponseStatus: false, ResponseString: 'The shares are not known.' };
  }
  const { client } = session;
  const { symbol, name, isin } = quote.instrument;
  const held = client.holdings.find((holding) => holding.symbol === symbol)?.held ?? 0;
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
  return { ResponseStatus: true, ResponseString: JSON.stringify(details) };
};

const heldItem = 13;

/** Puts shares on hold, so that they can be sold. */
export const ProcessDPHoldRequest: Handler = ({ broker, text, session }) => {
  const fields = decodeURIComponent(text).split('|');
  if (!session || fields[0] !== session.client.userId) return { ResponseStatus: false };
  const [, isin, quantity] = (fields[heldItem] ?? '').split('$');
  const symbol = broker.market.quotes.find(({ instrument }) => instrument.isin === isin)?.instrument.symbol;
  const holding = session.client.holdings.find((known) => known.symbol === symbol);
  const free = holding ? holding.quantity - holding.held : 0;
  if (!holding || !(Number(quantity) > 0) || Number(quantity) > free) {
    return { ResponseStatus: false, ResponseString: `You have ${free} free shares to hold.` };
  }
  holding.held += Number(quantity);
  return { ResponseStatus: true, ResponseString: 'The shares are on hold.' };
};
