import type { fn_Scrip } from '@/core/fn_Scrip';
import { SearchAsTyped } from '@/core/lists/SearchAsTyped';
import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { findScrips } from '@/trading/contracts/findScrips';
import { LastVisitedList } from '../deviceLists/DeviceList';
import type { Side } from '@/trading/openOrder';
import { PlaceOrder, ProcessQuote } from '../rowActions';

const lookUpScreen = 2;

/** Finds scrips as their names are typed. */
export class fn_LookupViewModel extends ScreenModel {
  symbol = '';
  private search = new SearchAsTyped(findScrips(lookUpScreen));
  /** The result whose actions are open. */
  shownResult: fn_Scrip | null = null;

  get scripObjectList(): readonly fn_Scrip[] {
    return this.search.found;
  }

  get state(): SearchAsTyped<fn_Scrip>['state'] {
    return this.search.state;
  }

  GetSymbolForSearchText(): void {
    this.search.type(this.symbol);
  }

  hideShowButton(scrip: fn_Scrip): void {
    this.shownResult = this.shownResult === scrip ? null : scrip;
  }

  /** Order entry asks for the prices itself. */
  CallOE(side: Side, scrip: fn_Scrip): void {
    PlaceOrder(side, { ScripDetail: scrip, LTP: '0', ClosePrice: '0' });
  }

  GoToQuoteDetails(scrip: fn_Scrip): void {
    LastVisitedList.add(scrip);
    ProcessQuote(scrip);
  }

  DestroyView(): void {
    this.search.clear();
  }
}

logFailures(fn_LookupViewModel, 'tr_SymbolLookup');
