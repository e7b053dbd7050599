/*
 * Produces Torvane's holding, ledger, position and profit reports. Some go out as JSON text with
 * named fields and others as bare rows, and the profit report uses either form depending on FIRM.
 * FIRM is the kind of deal asked for, while SEGMENT is the exchange that the ledger and the
 * positions are limited to.
 */
import { C_S_BACKOFFICE_VENDOR_TORVANE as vendor } from '@/core/constants';
import { dealsOf, sharesOf } from '../../../backOffice/deals';
import { entriesOf, rupees, sidesOf } from '../../../backOffice/ledger';
import { report } from '../../../backOffice/report';

/**
 * Shared by the ledger, position and profit reports, so a change here alters the fields of all
 * three.
 */
const terms = 'FIRM SEGMENT FROMDATE TODATE CLIENTCODE';

export const GetTorvaneBOHoldingStatement = report(vendor, 'TODATE CLIENTCODE', ({ client, broker }) =>
  JSON.stringify(
    sharesOf(client, broker.market).map(({ symbol, isin, quantity, held, rate }) => ({
      ScripName: symbol,
      ISINCode: isin,
      Stock: held,
      DPBalance: quantity - held,
      ClosRate: Number(rate.toFixed(2)),
    })),
  ),
);

export const GetTorvaneBackOfficeLedgerStatement = report(vendor, terms, ({ client, broker, fields }) => {
  const period = { from: fields.FROMDATE!, to: fields.TODATE!, exchanges: [fields.SEGMENT!] };
  const postings = entriesOf(client, broker, period).map((entry) => {
    // The sides come as text and go out as numbers; Number makes 0 of an empty one.
    const [debit, credit] = sidesOf(entry);
    return {
      PostDate: `${entry.day}T00:00:00`,
      Narration: entry.narration,
      Debit: Number(debit),
      Credit: Number(credit),
      RunningBalance: Number(rupees(entry.balance)),
    };
  });
  // With no postings the answer is the text null, not an empty list.
  return JSON.stringify(postings.length > 0 ? postings : null);
});

/**
 * For COMMODITY and CURRENCY the exchange and multiplier are slipped in before the last column, so
 * unrealised profit stands twelfth there and tenth for the rest.
 */
export const GetTorvaneBONetPositionStatement = report(vendor, terms, ({ client, broker, fields }) =>
  dealsOf(client, broker.market, fields.FIRM)
    .filter(({ exchange }) => exchange === fields.SEGMENT)
    .map((deal) => [
      deal.name,
      deal.bought,
      (deal.bought * deal.buyRate).toFixed(2),
      deal.sold,
      (deal.sold * deal.sellRate).toFixed(2),
      deal.net,
      (deal.net * deal.close).toFixed(2),
      deal.buyRate.toFixed(2),
      deal.close.toFixed(2),
      ...(['COMMODITY', 'CURRENCY'].includes(fields.FIRM!)
        ? [deal.exchange, deal.quote.instrument.multiplier]
        : []),
      deal.unrealised.toFixed(2),
    ]),
);

export const GetTorvaneBOProfitLossStatement = report(vendor, terms, ({ client, broker, fields }) => {
  // Profit is reported on what has been sold, so deals without a sale drop out before either form
  // is built.
  const deals = dealsOf(client, broker.market, fields.FIRM).filter(({ sold }) => sold > 0);
  if (fields.FIRM !== 'EQUITY') {
    return deals.map((deal) => [
      deal.name,
      (deal.sold * deal.buyRate).toFixed(2),
      (deal.sold * deal.sellRate).toFixed(2),
      deal.realised.toFixed(2),
      deal.close.toFixed(2),
    ]);
  }
  // Both quantities are the number sold, so that cost and proceeds cover the same shares: 40 sold
  // out of 100 bought at 50 give a BuyValue of 2000.
  return JSON.stringify(
    deals.map((deal) => ({
      ScripName: deal.name,
      BuyDate: `${deal.buyDay}T00:00:00`,
      SaleDate: `${deal.sellDay}T00:00:00`,
      BuyQty: deal.sold,
      BuyValue: deal.sold * deal.buyRate,
      SaleQty: deal.sold,
      SaleValue: deal.sold * deal.sellRate,
      Jobbing: 0,
      ShortPL: deal.realised,
      LongPL: 0,
      CloseRate: deal.close,
    })),
  );
});
