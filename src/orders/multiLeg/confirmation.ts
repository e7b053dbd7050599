import { groupDigits } from '@/trading/methods/numbers';
import { fullNameOf } from '@/trading/methods/scripDisplay';
import { validityName } from '../names';
import { quantityText } from '../orderEntry/confirmation';
import type { SentLine } from '../sentOrder';
import type { ConfirmedOrder } from './orderDetails';

export interface MultiLegConfirmation {
  title: string;
  isModification: boolean;
  /** What is traded: a spread is one contract. */
  lines: SentLine[];
  /** The contracts that a spread consists of. */
  legs: { side: string; name: string }[];
  terms: [caption: string, value: string][];
}

const titles = ['', '', 'Two-leg order', 'Three-leg order'];

/** What the client is asked to confirm. It is read once, from what will be sent. */
export function describe(order: ConfirmedOrder): MultiLegConfirmation {
  const { spread, legs, isSpread, isAtMarket, protection } = order;
  const traded = isSpread ? [spread!] : legs;
  return {
    title: isSpread ? 'Spread order' : titles[legs.length]!,
    isModification: order.isModification,
    lines: traded.map((leg) => ({
      side: leg.side,
      scrip: isSpread ? leg.scrip.Symbol.trim() : fullNameOf(leg.scrip),
      exchange: leg.scrip.DisplayExchange,
      quantity: quantityText(leg.quantity, leg.caption),
      price: (isSpread ? isAtMarket : leg.isAtMarket) ? '' : groupDigits(String(leg.price)),
    })),
    legs: isSpread ? legs.map((leg) => ({ side: leg.side, name: fullNameOf(leg.scrip) })) : [],
    terms: [
      ['Validity', validityName(order.validity)],
      ['Product', 'Carry forward'],
      ...(protection ? [['Market protection', `${protection} %`] as [string, string]] : []),
      ...(order.cancelsOnLogout ? [['Cancel on logout', 'Yes'] as [string, string]] : []),
      ...(order.marketStatus === 'AMO' ? [['Goes out', 'When the market opens'] as [string, string]] : []),
    ],
  };
}
