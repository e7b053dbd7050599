import { markRaw } from 'vue';
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { WebServiceResponse } from '@/core/gateway';
import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { LastVisitedList } from '../deviceLists/DeviceList';
import type { Side } from '@/trading/openOrder';
import { PlaceOrder, ProcessQuote } from '../rowActions';
import { readSearchResult } from './readSearchResult';

const shortestSearch = 2;
const lookUpScreen = 2;

/** Finds scrips as their names are typed. */
export class fn_LookupViewModel extends ScreenModel {
  symbol = '';
  scripObjectList: readonly fn_Scrip[] = markRaw([]);
  state: 'idle' | 'loading' | 'found' | 'empty' | 'failed' = 'idle';
  /** The result whose actions are open. */
  shownResult: fn_Scrip | null = null;
  /** A reply to any other search comes too late. */
  private RequestId = 0;

  /** What the last search has found stays on show until the next reply. */
  GetSymbolForSearchText(): void {
    const id = ++this.RequestId;
    if (this.symbol.trim().length < shortestSearch) return this.bind([], 'idle');
    if (this.state !== 'found') this.state = 'loading';
    const onReply = (reply?: string | WebServiceResponse) => {
      if (id === this.RequestId) this.ResponsecallBack(reply);
    };
    const { MarketDataService } = ViewGlobal;
    MarketDataService.loadSmartSymbolSearchForKova(onReply, this.symbol, id, lookUpScreen, () => onReply());
  }

  /** The reply is "id$record#record"; a third part holds those that are to stand first. */
  private ResponsecallBack(reply?: string | WebServiceResponse): void {
    if (typeof reply !== 'string') return this.bind([], 'failed');
    const [id, others = '', first = ''] = reply.split('$');
    if (Number(id) !== this.RequestId) return this.bind([], 'failed');
    const records = others.trim() === '' ? [] : [...first.split('#'), ...others.split('#')];
    const scrips = records.flatMap((record) => (record && readSearchResult(record)) || []);
    this.bind(scrips, scrips.length > 0 ? 'found' : 'empty');
  }

  private bind(scrips: fn_Scrip[], state: fn_LookupViewModel['state']): void {
    this.scripObjectList = markRaw(scrips.map(markRaw));
    this.shownResult = null;
    this.state = state;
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
    this.RequestId++;
    this.bind([], 'idle');
  }
}

logFailures(fn_LookupViewModel, 'tr_SymbolLookup');
