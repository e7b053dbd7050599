import * as legs from '@/core/constants/bracketOrders';
import { orNone } from '@/core/texts';
import { isMainRow, type OrderBookRow } from './OrderBookRow';

const legNames = new Map<string, string>([
  [String(legs.C_V_BRACKET_MAIN_LEG_INDICATOR), legs.C_S_BRACKET_MAIN_LEG_INDICATOR],
  [String(legs.C_V_BRACKET_SL_LEG_INDICATOR), legs.C_S_BRACKET_SL_LEG_INDICATOR],
  [String(legs.C_V_BRACKET_PROFIT_LEG_INDICATOR), legs.C_S_BRACKET_PROFIT_LEG_INDICATOR],
  [String(legs.C_V_BRACKET_PARTIAL_PROFIT_LEG_INDICATOR), 'Exit Leg'],
  [String(legs.C_V_BRACKET_SL_RESV_LEG_INDICATOR), legs.C_S_BRACKET_SL_RESV_LEG_INDICATOR],
  [String(legs.C_V_BRACKET_PROFIT_RESV_LEG_INDICATOR), legs.C_S_BRACKET_PROFIT_RESV_LEG_INDICATOR],
]);

export const legName = (indicator: string): string => legNames.get(String(indicator)) ?? '';

/**
 * Puts the legs of bracket orders under their main legs, wherever in the book those stand. A leg whose main leg
 * has not come yet waits for a later page.
 */
export class BracketLegs {
  private mainLegs = new Map<string, OrderBookRow>();
  private waiting: OrderBookRow[] = [];

  /** Takes the rows of a page and gives back those that stand for themselves, numbered from `first` on. */
  place(rows: readonly OrderBookRow[], first: number): OrderBookRow[] {
    const main = rows.filter(isMainRow);
    for (const [index, row] of main.entries()) {
      row.iRowSeq = first + index;
      if (row.isBracketOrder) this.mainLegs.set(row.BracketOrderId, row);
    }
    const children = [...this.waiting, ...rows.filter((row) => !isMainRow(row))];
    this.waiting = children.filter((leg) => !this.attach(leg));
    return main;
  }

  private attach(leg: OrderBookRow): boolean {
    const main = this.mainLegs.get(leg.BracketOrderId);
    if (!main) return false;
    leg.iRowSeq = main.iRowSeq;
    leg.Time = orNone(leg.Time);
    leg.LegIndicatorText = legName(leg.LegIndicator);
    main.BracketOrderData.push(leg);
    // Legs act in the order of the book: an exit closes the order to changes, a later open leg opens it again.
    if (leg.isPending) main.isPending = true;
    if (leg.LegIndicator === String(legs.C_V_BRACKET_PARTIAL_PROFIT_LEG_INDICATOR)) {
      main.isPending = false;
      if (leg.isPending) main.posConvFlag = 'True';
    }
    return true;
  }
}
