import type { Broker } from '../../practice/broker';
import type { Quote } from '../../practice/market/Market';
import { changeStamp, type Order, type OrderTerms, orderType, remaining } from '../../practice/orders/orders';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { followOrder } from '@/orders/sentOrder';

const rupees = (price: number): number => price / 100;

/** An order for a share at its last price, as the form makes it. */
export const requestFor = ({ instrument, last }: Quote, given: Partial<fn_OrderEntryRequest>) =>
  Object.assign(new fn_OrderEntryRequest(), {
    OrderSide: 'BUY',
    Exchange: 'NSE',
    Instrument: 'EQUITIES',
    MarketSegID: instrument.segment,
    TokenNo: instrument.token,
    Symbol: instrument.symbol,
    Series: 'EQ',
    Qty: 10,
    DiscQty: 0,
    OrderType: 1,
    Price: rupees(last),
    ProductType: 'D',
    Validity: 1,
    ClientOrderNumber: 7,
    ...given,
  });

/** Sends a new order, and follows it. */
export function sendOrder(quote: Quote, given: Partial<fn_OrderEntryRequest>): void {
  const request = requestFor(quote, given);
  followOrder(request, []);
  Global.pubsub.publish('OEREQ', request);
}

/** Has the broker take an order another way: 60 BRIGHTWAY at 400. */
export function placeOrder({ desk, market, clients }: Broker, given: Partial<OrderTerms> = {}): Order {
  const quote = market.find('BRIGHTWAY', 1);
  const terms = { quote, side: 'buy', quantity: 60, disclosed: 0, price: 40_000, trigger: 0 } as const;
  const number = String(100 + desk.orders.length);
  return desk.place(clients[0]!, number, { ...terms, product: 'D', immediate: false, ...given }, {});
}

/** An order as the client finds it in its book. */
export const asBooked = (order: Order) => ({
  OrderTime: changeStamp(order),
  before: { quantity: remaining(order), price: rupees(order.price), trigger: rupees(order.trigger) },
});

/** Sends a change of an order as it was booked, and follows it. */
export function changeOrder(
  order: Order,
  given: Partial<fn_OrderEntryRequest>,
  { before, OrderTime } = asBooked(order),
): void {
  const request = requestFor(order.quote, {
    OrderSide: order.side === 'buy' ? 'BUY' : 'SELL',
    Qty: before.quantity,
    OrderType: orderType(order),
    Price: before.price,
    TriggerPrice: before.trigger || '',
    ProductType: order.product,
    ClientOrderNumber: order.clientOrderNumber,
    GatewayOrderNo: order.id,
    ExchangeOrderNo: order.exchangeNumber,
    OrderTime,
    ModifyFlag: true,
    ...given,
  });
  followOrder(request, [], before);
  Global.pubsub.publish('OEREQ', request);
}
