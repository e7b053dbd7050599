/*
 * Turns bracket and margin-plus requests into a main order that carries a protection, which holds
 * the prices of its exits. An entry checks the exits against the main order's terms and then
 * places the order together with its protection. Later requests find the pair through ownOrder,
 * because the protection also points back to its main order. A request that fails ends in a
 * Refusal; the returned text is the confirmation.
 */
import * as constants from '@/core/constants';
import type { Dictionary } from '@/core/Global';
import type { Session } from '../../accounts/Sessions';
import type { Call } from '../../services/handlers';
import { isOpen, type Order, type OrderTerms, type Protection } from '../orders';
import { heldBy, isBracket, isLeft } from '../ProtectedOrders';
import { wrongTerms } from '../risk';
import {
  checkStamp,
  isRepeat,
  type OrderRequest,
  ownOrder,
  Refusal,
  placeOnce,
  requestType,
} from './OrderRequest';
import { atMarketTypes, readTerms } from './readTerms';

/**
 * A missing, empty or non-numeric field becomes 0. NaN would slip through checkExits, where each
 * comparison with it is false.
 */
const price = (fields: Dictionary, tag: number): number => Number(fields[tag]) || 0;

/** A bracket order: the main order with the prices of its stop-loss and profit orders. */
export const bracketOrder: OrderRequest = (call, session) => {
  switch (requestType(call)) {
    case constants.C_V_ORDER_REQUEST_ENTRY:
      return enter(call, session, readTerms(call.fields, call.broker.market), bracketTerms(call.fields));
    case constants.C_V_ORDER_REQUEST_MODIFY:
      return modify(call, session);
    default:
      return leave(call, session);
  }
};

/** A margin-plus order names its stop loss; the position itself is opened at market. */
export function marginPlusOrder(call: Call, session: Session): string {
  // Price, trigger and order type in the message describe the stop loss here, so they are taken
  // out of the terms and moved into the exit. The entry gets a price of 0, which makes checkExits
  // measure against the last price.
  const { trigger, price, atMarket, ...terms } = readTerms(call.fields, call.broker.market);
  if (trigger === 0) throw new Refusal('A margin-plus order needs a stop loss');
  const first = { ...terms, price: 0, trigger: 0 };
  return enter(call, session, first, { ...noTrail, stopLoss: { price, trigger, atMarket } });
}

/**
 * A profit price of 0 makes checkExits leave out the profit exit.
 */
const noTrail = { profitPrice: 0, lastPriceJump: 0, stopLossJump: 0 };

type Exits = Pick<Protection, 'stopLoss' | 'profitPrice' | 'lastPriceJump' | 'stopLossJump'>;

function bracketTerms(fields: Dictionary): Exits {
  // Read first because it also stands in for the last-price jump when that is missing or 0: a
  // stop-loss jump of 5 alone gives 5 for both.
  const stopLossJump = price(fields, constants.C_V_TAG_SLJUMPPRICE);
  return {
    stopLoss: {
      price: price(fields, constants.C_V_TAG_SLORDERPRICE),
      trigger: price(fields, constants.C_V_TAG_SLTRIGGERPRICE),
      atMarket: atMarketTypes.includes(price(fields, constants.C_V_TAG_BO_SLORDERTYPE)),
    },
    profitPrice: price(fields, constants.C_V_TAG_PROFITORDERPRICE),
    stopLossJump,
    lastPriceJump: price(fields, constants.C_V_TAG_LTPJUMPPRICE) || stopLossJump,
  };
}

function enter(call: Call, session: Session, terms: OrderTerms, exits: Exits): string {
  const { broker, fields } = call;
  return placeOnce(call, session, (number) => {
    checkExits(terms, exits, session.client);
    // With 12 orders on the desk a bracket gets the id "8012"; terms that isBracket does not
    // accept get an empty one.
    const protection: Protection = {
      ...exits,
      id: isBracket(terms) ? String(broker.desk.orders.length + 8000) : '',
      exits: [],
      reference: 0,
      isConverted: false,
    };
    const more = { protection, leg: constants.C_V_BRACKET_MAIN_LEG_INDICATOR };
    // The assignment links the protection to its main order and hands that order to placeOnce.
    // While desk.place runs, protection.main is still unset.
    return (protection.main = broker.desk.place(session.client, number, terms, fields, more));
  });
}

/** An exit that the exchange refuses later would leave the position without its protection. */
function checkExits(terms: OrderTerms, { stopLoss, profitPrice }: Exits, client: Session['client']): void {
  const side = terms.side === 'buy' ? 'sell' : 'buy';
  // The sign lets one comparison serve both sides. With an entry at 10000 and a trigger at 9800, a
  // buy gives 200 and passes, a sell gives -200 and is refused. A trigger equal to the entry is
  // refused too.
  const way = terms.side === 'buy' ? 1 : -1;
  const entry = terms.price || terms.quote.last;
  if ((entry - stopLoss.trigger) * way <= 0)
    throw new Refusal('The stop loss is on the wrong side of the price');
  const exits: Partial<OrderTerms>[] = [stopLoss];
  if (profitPrice > 0) {
    if ((profitPrice - entry) * way <= 0)
      throw new Refusal('The profit price is on the wrong side of the price');
    exits.push({ price: profitPrice, trigger: 0, atMarket: false });
  }
  for (const exit of exits) {
    // The exit's prices and the opposite side must come after the entry's terms to replace them;
    // quantity and product stay those of the entry.
    const reason = wrongTerms(client, { ...terms, ...exit, side });
    if (reason) throw new Refusal(reason);
  }
}

/**
 * The main order is taken from the protection, so the order named in the message need not be the
 * main one itself.
 */
function protectedOrder(call: Call, session: Session): { main: Order; protection: Protection } {
  const { protection } = ownOrder(call, session);
  if (!protection?.main) throw new Refusal('There is no such bracket order');
  return { main: protection.main, protection };
}

function modify(call: Call, session: Session): string {
  const { broker, fields } = call;
  const { main, protection } = protectedOrder(call, session);
  const done = `Modification of order ${main.id} submitted`;
  // This comes before checkStamp because a message sent twice still carries the stamp from before
  // its own change and would be refused.
  if (isRepeat(main.request, fields)) return done;
  checkStamp(main, fields);
  // A main order that is done can still be modified while its position is held, but then just the
  // exits change.
  if (!isOpen(main) && heldBy(protection) === 0) throw new Refusal('The order is not open any more');
  const { quantity, ...terms } = readTerms(fields, broker.market);
  const exits = bracketTerms(fields);
  // Once the main order is closed, the new exits are measured against its own terms and not
  // against those in the message.
  checkExits(isOpen(main) ? { ...terms, quantity } : main, exits, session.client);
  if (isOpen(main)) {
    // The message names what shall still trade: with 30 filled and 50 asked, the new total is 80.
    const reason = broker.desk.modify(main, { ...terms, quantity: main.filled + quantity }, fields);
    if (reason) throw new Refusal(reason);
  }
  // The exits are replaced only after the desk has taken the main order's change, so a refusal
  // there leaves the old ones in force.
  Object.assign(protection, exits);
  const reason = broker.protectedOrders.reprice(protection);
  if (reason) throw new Refusal(reason);
  // For a closed main order desk.modify is not called, so this is what lets isRepeat recognise the
  // message next time.
  main.request = fields;
  return done;
}

/** Cancelling a bracket order leaves its position, too. */
function leave(call: Call, session: Session): string {
  const { main, protection } = protectedOrder(call, session);
  const done = `Exit of order ${main.id} submitted`;
  // A second request to leave gets the same answer and triggers no further exit.
  if (isLeft(protection)) return done;
  const worstPrice = price(call.fields, constants.C_S_TAG_MARGINPLUS_BASEPRICE);
  const reason = call.broker.protectedOrders.exit(protection, worstPrice);
  if (reason) throw new Refusal(reason);
  return done;
}
