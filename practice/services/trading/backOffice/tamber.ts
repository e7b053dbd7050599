/*
 * Lists a client's deals for Tamber as named fields, with GSTATUS choosing the kind of deal and
 * EXCHANGE narrowing the result.
 */
import { C_S_BACKOFFICE_VENDOR_TAMBER } from '@/core/constants';
import { dealsOf } from '../../../backOffice/deals';
import { named, report, slashed } from '../../../backOffice/report';

/**
 * Without a sale both sale fields show a dash. A contract without an option type is marked EQ, and
 * a strike is divided by 100, so 2450000 becomes 24500.
 */
export const GetTradeDetailsReports = report(
  C_S_BACKOFFICE_VENDOR_TAMBER,
  'UNAME GSTATUS EXCHANGE',
  ({ client, broker, fields }) =>
    dealsOf(client, broker.market, fields.GSTATUS)
      .filter(({ exchange }) => exchange === fields.EXCHANGE)
      .map((deal) =>
        named({
          Buy: deal.bought,
          BuyAvg: deal.buyRate.toFixed(2),
          Date: slashed(deal.buyDay),
          Exchange: deal.exchange,
          OT: deal.quote.instrument.optionType ?? 'EQ',
          Scrip: deal.name,
          Sell: deal.sold || '-',
          SellAvg: deal.sold ? deal.sellRate.toFixed(2) : '-',
          SP: deal.quote.instrument.strike ? deal.quote.instrument.strike / 100 : '',
        }),
      ),
);
