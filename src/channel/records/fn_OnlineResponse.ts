import { Global } from '@/core/Global';
import type { GivenOrder } from '../givenOrders';
import type { ScripId } from '../ScripMap';

/** What an order is for, the prices in rupees. */
export type OrderTerms = Record<'quantity' | 'price' | 'trigger', number>;

/** A message for the client: an order event, an alert, a broker's message, the state of a channel. */
export class fn_OnlineResponse {
  /** Empty for the state of a channel. */
  MsgCode = '';
  MsgData = '';
  /** "HH:MM:SS". */
  MsgTime = '';
  MsgCategory = '';
  OrderSide = '';
  BrokerCalls_Caption = Global.dConfigMaster.BROKERCALL_CAPTION;
  /** The status code of an order message. */
  SubMsgCategory = '';
  /** The fields of a price alert: where it shows, its whole text, and the id of its condition. */
  AlertMode = 0;
  AlertSubject = '';
  AlertTriggerCondition = '';
  OrderType = 0;
  /** Whose order the message is about, by the client's own numbers; empty where the server doesn't say. */
  ClientOrderNumber = '';
  /** Which request an order message is about: "1" the order itself, "2" a change of it, "3" its cancellation. */
  RequestType = '';
  /** What the client gave in this app, and the message answers or tells of. */
  Given?: GivenOrder;
  /** The order was changed more than once, here or elsewhere, and the message may tell of either change. */
  isOfSeveral = false;
  /** Why an order was refused, where its status says that it was. */
  Refusal = '';
  /** What the broker said with a no that proves nothing: he may have the order all the same. */
  Denial = '';
  /** The scrip of the order, where the server says it. */
  Scrip?: ScripId;
  /** Which leg of a bracket order it is about, where the server says it. */
  Leg = '';
  /** As the server has the order now. */
  Terms?: OrderTerms;
  /** What a trade was made of, the price as the exchange's clients read it. Not every broker tells its number. */
  Trade?: { quantity: number; price: string; number?: string };
  /** A popup tells the client of it on every screen. */
  isTold = false;
}
