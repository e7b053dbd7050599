import type { Broker } from '../../practice/broker';
import type { Order, OrderTerms as PracticeTerms } from '../../practice/orders/orders';
import { changeStamp, orderType, remaining } from '../../practice/orders/orders';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { followOrder } from '@/orders/sentOrder';

const rupees = (price: number): number => price / 100;

let lastNumber = 100;

/** Places an order for BRIGHTWAY that reaches the broker another way. */
export function placeOrder(broker: Broker, given: Partial<PracticeTerms>): Order {
  const terms: PracticeTerms = {
    quote: broker.market.find('BRIGHTWAY', 1),
    side: 'buy',
    quantity: 60,
    disclosed: 0,
    price: 40_000,
    trigger: 0,
    product: 'D',
    immediate: false,
    ...given,
  };
  return broker.desk.place(broker.clients[0]!, String(++lastNumber), terms, {});
}

/** What the book has of an order when the client opens it. */
export const asBooked = (order: Order) => ({
  stamp: changeStamp(order),
  terms: { quantity: remaining(order), price: rupees(order.price), trigger: rupees(order.trigger) },
});

/** Sends a change of an order as the form does, for the order as it was booked. */
export function changeOrder(
  order: Order,
  given: Partial<fn_OrderEntryRequest>,
  { stamp, terms } = asBooked(order),
): fn_OrderEntryRequest {
  const { instrument } = order.quote;
  const request = Object.assign(new fn_OrderEntryRequest(), {
    OrderSide: order.side === 'buy' ? 'BUY' : 'SELL',
    Exchange: 'NSE',
    Instrument: 'EQUITIES',
    MarketSegID: instrument.segment,
    TokenNo: instrument.token,
    Symbol: instrument.symbol,
    Series: 'EQ',
    Qty: terms.quantity,
    DiscQty: 0,
    OrderType: orderType(order),
    Price: terms.price,
    TriggerPrice: terms.trigger || '',
    ProductType: order.product,
    Validity: 1,
    ClientOrderNumber: order.clientOrderNumber,
    GatewayOrderNo: order.id,
    ExchangeOrderNo: order.exchangeNumber,
    OrderTime: stamp,
    ModifyFlag: true,
    ...given,
  });
  followOrder(request, [], terms);
  Global.pubsub.publish('OEREQ', request);
  return request;
}
