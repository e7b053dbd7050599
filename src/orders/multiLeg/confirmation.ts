import type { fn_Scrip } from '@/core/fn_Scrip';
import { fixedDecimals, numberOf } from '@/core/numbers';
import { groupDigits } from '@/trading/methods/numbers';
import { fullNameOf } from '@/trading/methods/scripDisplay';
import { validityName } from '../names';
import { quantityText } from '../orderEntry/confirmation';
import type { SentLine } from '../orderState';
import type { ConfirmedOrder } from './orderDetails';

export interface MultiLegConfirmation {
  title: string;
  /** What the client agrees to with his tap. */
  action: string;
  /** What is traded: a spread is one contract. */
  lines: SentLine[];
  /** The contracts that a spread consists of. */
  legs: { side: string; name: string }[];
  terms: [caption: string, value: string][];
}

const titles = ['', '', 'Two-leg order', 'Three-leg order'];

/** "GOLDM spread 29 JAN'27-26 FEB'27": its symbol alone could be that of a future. */
const spreadName = ({ DisplaySymbol, DisplayExpiryDate }: fn_Scrip): string =>
  `${DisplaySymbol} spread ${DisplayExpiryDate}`;

/** Only a spread has one side. */
function actionOf({ isModification, isSpread, spread }: ConfirmedOrder): string {
  if (isModification) return 'Change the order';
  if (!isSpread || !spread) return 'Place order';
  const { side, quantity, caption, scrip } = spread;
  return `${side === 'BUY' ? 'Buy' : 'Sell'} ${quantityText(quantity, caption)} ${scrip.DisplaySymbol}`;
}

/** What is new of a spread order that stands, from and to. */
function changesOf({ booked, spread, isAtMarket }: ConfirmedOrder): MultiLegConfirmation['terms'] {
  if (!booked || !spread) return [];
  const quantity = (leg: typeof booked) => quantityText(leg.quantity, spread.caption);
  const price = (leg: typeof booked) => groupDigits(fixedDecimals(numberOf(leg.price), spread.decimals));
  const terms = [
    ['Quantity', quantity(booked), quantity(spread)],
    ['Price', price(booked), isAtMarket ? 'At market' : price(spread)],
  ] as const;
  return terms.flatMap(([caption, before, after]) =>
    before === after ? [] : [[caption, `${before} → ${after}`]],
  );
}

/** What the client is asked to confirm. It is read once, from what will be sent. */
export function describe(order: ConfirmedOrder): MultiLegConfirmation {
  const { spread, legs, isSpread, isAtMarket, protection } = order;
  const traded = isSpread ? [spread!] : legs;
  return {
    title: isSpread ? 'Spread order' : titles[legs.length]!,
    action: actionOf(order),
    lines: traded.map((leg) => ({
      side: leg.side,
      scrip: isSpread ? spreadName(leg.scrip) : fullNameOf(leg.scrip),
      exchange: leg.scrip.DisplayExchange,
      quantity: quantityText(leg.quantity, leg.caption),
      price: (isSpread ? isAtMarket : leg.isAtMarket) ? '' : groupDigits(String(leg.price)),
    })),
    legs: isSpread ? legs.map((leg) => ({ side: leg.side, name: fullNameOf(leg.scrip) })) : [],
    terms: [
      ...changesOf(order),
      ['Validity', validityName(order.validity)],
      ['Product', 'Carry forward'],
      ...(protection ? [['Market protection', `${protection} %`] as [string, string]] : []),
      ...(order.cancelsOnLogout ? [['Cancel on logout', 'Yes'] as [string, string]] : []),
      ...(order.marketStatus === 'AMO' ? [['Goes out', 'When the market opens'] as [string, string]] : []),
    ],
  };
}
