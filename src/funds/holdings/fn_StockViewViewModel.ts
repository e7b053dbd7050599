import { markRaw } from 'vue';
import { GatheredPrices } from '@/channel/GatheredPrices';
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { type ScripId, ScripMap } from '@/channel/ScripMap';
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { inKeptPlaces } from '@/core/lists/inKeptPlaces';
import { LoadedList, type Page } from '@/core/lists/LoadedList';
import { ascending, descending, sortedBy } from '@/core/lists/sortedBy';
import { logFailures } from '@/core/logFailures';
import { numberOf } from '@/core/numbers';
import { IsAllowedClientFacility } from '@/core/permissions';
import type { Field } from '@/core/records';
import { type Answer, request } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { GetChangeInRs } from '@/trading/methods/changes';
import { GetExchangeName, GetMappedMarketSegmentId } from '@/trading/methods/segments';
import { lastPriceOf } from '../lastPriceOf';
import { figuresOf, isInView, quantityOf, totalsOf, type View, views } from './figures';
import { type ExchangeHolding, type Holding, nameOf, readHoldings } from './holding';

const fileTag = 'tr_rpt_StockView';
const tablet = '5';

/** What the lists can be sorted by: scrip, quantity, value, today's gain, gain since the purchase. */
export type SortProperty = 1 | 2 | 3 | 4 | 5;

const sortKeys: Record<SortProperty, (holding: Holding, view: View) => string | number> = {
  1: nameOf,
  2: (holding, view) => quantityOf(holding, view, 'total'),
  3: (holding, view) => Number(figuresOf(holding, view).value),
  4: (holding, view) => Number(figuresOf(holding, view).today),
  5: (holding, view) => Number(figuresOf(holding, view).sincePurchase),
};

/** The client's shares over all exchanges and places, at their live prices. */
export class fn_StockViewViewModel extends LoadedList<Holding> {
  protected override readonly rereadOn = 'AccountChanged';
  view: View = 'COMBINED';
  /** The three lists hold the same holdings. */
  CombineStocks: Holding[] = [];
  DPPOOLStocks: Holding[] = [];
  SARTODAYSStock: Holding[] = [];
  sortProperty: SortProperty = 1;
  /** 1 ascending, 2 descending. */
  sortOrder: 1 | 2 = 1;
  /** The view that has been sorted so. The others keep the order in which they came, or were sorted before. */
  sortedView: View = 'COMBINED';
  /** Two holdings may be of the same scrip. */
  private byScrip = markRaw(new ScripMap<ExchangeHolding[]>());
  private prices = new GatheredPrices((prices) => this.takePrices(prices), 'LTLREQ');

  override get rowsOnShow(): Holding[] {
    return this[listOf[this.view]];
  }

  override get state() {
    const state = super.state;
    return state === 'filled' && this.rowsOnShow.length === 0 ? 'empty' : state;
  }

  get totals() {
    return totalsOf(this.CombineStocks);
  }

  override identityOf(holding: Holding): string {
    return `${nameOf(holding)}:${holding.Childs[0]?.Token}`;
  }

  protected override load(_page: number, signal: AbortSignal): Promise<Answer<Page<Holding>> | undefined> {
    return request('trading', 'GetStockViewEmberon', holdingsRequest(), {
      signal,
      read: ({ ResponseStatus, ResponseString }) =>
        ResponseStatus
          ? { rows: readHoldings(ResponseString, fileTag) }
          : { rows: [], refusal: ResponseString || 'The broker gave no holdings.' },
    });
  }

  /** Who has asked and sees no holdings is told why. Over old ones that stay on show, the list says it. */
  override async doRefresh(): Promise<void> {
    await super.doRefresh();
    if (!this.refusal) this.PerformSortingBasedOnFilter(this.sortedView);
    else if (this.rows.length === 0) {
      void ViewGlobal.Popup.show({
        title: 'Stock View Error',
        text: this.refusal,
        buttons: [{ text: 'OK' }],
      });
    }
  }

  setSortProperty(property: SortProperty, view: View): void {
    this.sortProperty = property;
    this.PerformSortingBasedOnFilter(view);
  }

  setSortOrder(order: 1 | 2, view: View): void {
    this.sortOrder = order;
    this.PerformSortingBasedOnFilter(view);
  }

  /** Prices that come later move no row: the client would lose sight of it. */
  PerformSortingBasedOnFilter(view: View): void {
    // What was paid is known of a holding as a whole only.
    if (this.sortProperty === 5 && view !== 'COMBINED') return;
    this.sortedView = view;
    this[listOf[view]] = this.inOrder(this[listOf[view]], view);
  }

  private inOrder(holdings: Holding[], view: View): Holding[] {
    if (view !== this.sortedView) return holdings;
    const keyOf = sortKeys[this.sortProperty];
    const order = this.sortOrder === 1 ? ascending : descending;
    return sortedBy(holdings, (holding) => keyOf(holding, view), order);
  }

  override release(): void {
    super.release();
    this.prices.release();
  }

  /** After a trade, or a minute, each holding stands where it stood in each of the lists. */
  protected override arrange(rows: Holding[]): Holding[] {
    this.followPrices(rows);
    for (const view of Object.keys(views) as View[]) {
      const held = this.inOrder(
        rows.filter((holding) => isInView(holding, view)),
        view,
      );
      this[listOf[view]] = inKeptPlaces(held, this[listOf[view]], (holding) => this.identityOf(holding));
    }
    return rows;
  }

  private followPrices(rows: Holding[]): void {
    this.byScrip.clear();
    const priced = rows.flatMap(({ Childs }) => Childs).filter(({ ExchangeAllowed }) => ExchangeAllowed);
    for (const holding of priced) {
      this.byScrip.set(holding, [...(this.byScrip.get(holding) ?? []), holding]);
    }
    this.prices.follow(priced.map(({ MktSegId, Token }) => ({ MktSegId, Token })));
  }

  private takePrices(prices: ReadonlyMap<ScripId, fn_MultiTouchLineResponse>): void {
    for (const [scrip, price] of prices) {
      const [change, , , percentage] = GetChangeInRs(price.LTP, price.ClosePrice, price.PriceFormat, true);
      for (const holding of this.byScrip.get(scrip) ?? []) {
        Object.assign(holding, {
          LTP: lastPriceOf(price) || holding.LTP,
          ClosePrice: numberOf(price.ClosePrice),
          NetChangeInRs: change,
          NetChangeInPerc: percentage,
        });
      }
    }
  }
}

const listOf = { COMBINED: 'CombineStocks', DPPOOL: 'DPPOOLStocks', SAR: 'SARTODAYSStock' } as const;

const cashSegments = [constants.C_V_NSE_CASH, constants.C_V_BSE_CASH, constants.C_V_MSX_CASH] as const;

/** The exchanges whose shares the client may see, in the order of the login's reply. */
function exchangesOf(allowed: string): string {
  const seen = allowed
    .split('$')
    .map(Number)
    .filter((id) => (cashSegments as readonly number[]).includes(id))
    .filter((id) => IsAllowedClientFacility(Global.DeviceType, GetMappedMarketSegmentId(id)));
  return ['COMBINED', ...seen.map((id) => GetExchangeName(id)), ''].join('$');
}

function holdingsRequest(): Field[] {
  const user = Global.User;
  return [
    [constants.C_V_TAG_USERID, user.UserId],
    [constants.C_V_TAG_USERCODE, user.UserCode],
    [constants.C_V_TAG_GROUPID, user.GroupId],
    [constants.C_V_TAG_GROUPCODE, user.GroupCode],
    [constants.C_V_TAG_SYMBOL, ''],
    [constants.C_V_TAG_MANAGERVERSION, user.ManagerVersion],
    ['ISIN', ''],
    ['EA', exchangesOf(user.ExchangeAllowedVal)],
    [
      constants.C_V_TAG_ISTABLETDEVICE,
      Global.applicationType === Global.TABLET ? tablet : constants.C_S_HTML_MOBILE_DEVICE,
    ],
    [constants.C_V_TAG_SI_TEMPLATEID, user.SITemplateId],
  ];
}

logFailures(fn_StockViewViewModel, fileTag);
