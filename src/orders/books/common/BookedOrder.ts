import type { fn_Scrip } from '@/core/fn_Scrip';
import { orNone } from '@/core/texts';
import { captionNow } from '@/trading/methods/productCaptions';
import type { Side, SideStyle, StatusStyle } from './rowFacts';

/** What every book of single orders tells of an order. */
export interface BookedOrder extends OrderTerms {
  /** What the broker permits: each counts as given unless it is empty. */
  ModifyFlag: string;
  CancelFlag: string;
  Buy_Sell: Side;
  ScriptName: fn_Scrip;
  /** The quantity that the order was first entered with. */
  Qty: string;
  Price: string;
  Status: string;
  Pending_Qty: string;
  Time: string;
  Script_Css: SideStyle;
  StatusColor: StatusStyle;
  /** The order's whole record, for the actions. */
  ScriptData: string;
  /** The place of the order in the whole book. */
  iRowSeq: number;
  OrdDetailsVisible: boolean;
}

interface OrderTerms {
  Exc_Ord_No: string;
  Product_Type: string;
  Trigger_Price: string;
  Order_Type: string;
  Reason: string;
  Dis_Qty: string;
  Validity: string;
  Col: string;
  Order_Date: string;
  Pre_Order: string;
  Initiated_From: string;
  Modified_From: string;
}

/** The terms stand in one order in each book, from the exchange's order number on. */
export function termsFrom(first: number, fields: readonly string[]): OrderTerms {
  const shown = (position: number) => orNone(fields[first + position]);
  return {
    Exc_Ord_No: shown(0),
    Product_Type: orNone(captionNow(fields[first + 1] ?? '')),
    Trigger_Price: shown(2),
    Order_Type: shown(3),
    Reason: fields[first + 5] ?? '',
    Dis_Qty: shown(6),
    Validity: shown(7),
    Col: shown(8),
    Order_Date: shown(9),
    Pre_Order: shown(10),
    Initiated_From: shown(11),
    Modified_From: shown(12),
  };
}
