import type { fn_Scrip } from '@/core/fn_Scrip';
import type { Side } from '@/trading/openOrder';
import { LastVisitedList } from '../deviceLists/DeviceList';
import { PlaceOrder, ProcessQuote } from '../rowActions';

/** Order entry asks for the prices itself. */
export const CallOE = (side: Side, scrip: fn_Scrip): void =>
  PlaceOrder(side, { ScripDetail: scrip, LTP: '0', ClosePrice: '0' });

/** The scrips whose quotes are opened from the search have a list of their own. */
export function GoToQuoteDetails(scrip: fn_Scrip): void {
  LastVisitedList.add(scrip);
  ProcessQuote(scrip);
}
