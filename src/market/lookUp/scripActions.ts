import type { fn_Scrip } from '@/core/fn_Scrip';
import { isLoginAllowed } from '@/core/permissions';
import type { Side } from '@/trading/openOrder';
import { LastVisitedList } from '../deviceLists/DeviceList';
import { PlaceOrder, ProcessMultilegOE, ProcessQuote } from '../rowActions';

/** Order entry asks for the prices itself. */
export const CallOE = (side: Side, scrip: fn_Scrip): void =>
  PlaceOrder(side, { ScripDetail: scrip, LTP: '0', ClosePrice: '0' });

/** Starts an order of several legs. */
export const PopUpOrderEntry = (scrip: fn_Scrip): void => ProcessMultilegOE(scrip, isLoginAllowed);

/** The scrips whose quotes are opened from the search have a list of their own. */
export function GoToQuoteDetails(scrip: fn_Scrip): void {
  LastVisitedList.add(scrip);
  ProcessQuote(scrip);
}
