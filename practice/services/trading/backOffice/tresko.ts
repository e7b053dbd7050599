/*
 * Answers Tresko's position, profit and holding reports. The first two share dealsFor, which
 * gathers the deals, and termsOf, which describes the contract behind each. Rates and profits go
 * out as plain numbers, without being rounded to two decimals.
 */
import { C_S_BACKOFFICE_VENDOR_TRESKO as vendor } from '@/core/constants';
import { dealsOf, kindsOfDeal, sharesOf } from '../../../backOffice/deals';
import { report } from '../../../backOffice/report';
import type { ClientCall } from '../../handlers';

/**
 * A missing or empty SEGMENTS covers every kind in kindsOfDeal; otherwise it is taken as a single
 * kind.
 */
const dealsFor = ({ client, broker, fields }: ClientCall) =>
  (fields.SEGMENTS ? [fields.SEGMENTS] : kindsOfDeal).flatMap((kind) => dealsOf(client, broker.market, kind));

/** What kind of contract it is, its strike and its expiry. */
function termsOf({ quote: { instrument } }: ReturnType<typeof dealsFor>[number]) {
  // Without an option type, an expiry marks the contract EF and the lack of one EQ.
  const { optionType, strike = 0, expiry } = instrument;
  const option = optionType ?? (expiry ? 'EF' : 'EQ');
  // The option code is wrapped in spaces. The date loses its weekday, so "Thu Jan 30 2025" becomes
  // "Jan 30 2025", and a contract without an expiry gets an empty text.
  return { option: ` ${option} `, strike: strike / 100, expiry: expiry?.toDateString().slice(4) ?? '' };
}

export const GetTreskoNetPosition = report(vendor, 'CLIENTCODE SEGMENTS 4', (call) =>
  dealsFor(call).map((deal) => {
    const { option, strike, expiry } = termsOf(deal);
    const prices = [deal.net, deal.buyRate, deal.close];
    return [deal.quote.instrument.symbol, deal.exchange, deal.unrealised, ...prices, option, strike, expiry];
  }),
);

export const GetTreskoBOProfitLossRpt = report(vendor, 'CLIENTCODE SEGMENTS 4', (call) =>
  dealsFor(call).map((deal) => {
    const { option, strike, expiry } = termsOf(deal);
    const gains = [deal.realised, deal.unrealised];
    return [
      deal.quote.instrument.symbol,
      deal.exchange,
      deal.net,
      deal.buyRate,
      expiry,
      option,
      strike,
      ...gains,
    ];
  }),
);

export const GetTreskoBOHoldingRpt = report(vendor, 'CLIENTCODE 4', ({ client, broker }) =>
  sharesOf(client, broker.market).map(({ symbol, isin, quantity, held, rate, value }) => [
    symbol,
    isin,
    quantity,
    rate,
    value,
    held,
    quantity,
    quantity - held,
  ]),
);
