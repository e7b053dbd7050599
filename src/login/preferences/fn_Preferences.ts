/*
 * Holds and saves what the client starts with: an exchange and its product type, a watch list, the
 * index in the ticker, and whether notification popups are allowed. PopulateProductType fills the
 * lists on entering, and a change of exchange refills the product types. Saving goes from near to
 * far: the ticker first, then the popup setting and the session's data, and last the server.
 * DestroyView has to follow each visit, because it ends the timer, the open questions and the
 * subscription.
 */
import * as constants from '@/core/constants';
import { fn_HashTable } from '@/core/fn_HashTable';
import type { UserPreferenceRow } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { IsAllowedClientFacility } from '@/core/permissions';
import type { ProfileEntry } from '@/core/Profile';
import { Questions } from '@/core/Questions';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { type AllowedSegmentEntry, GetExchangeswithMappedSegmentId } from '@/trading/methods/segmentLists';
import { GetExchangeName } from '@/trading/methods/segments';
import { loadTickerNames, saveTicker, tickerInForce } from './ticker';

/** What an order and the market begin with, as the client prefers it. */
export class fn_Preferences extends ScreenModel {
  ArrExchange: AllowedSegmentEntry[] = [];
  /** The chosen segment's normal id. */
  SelExchange: number | '' = '';
  ArrProductTypes: string[] = [];
  SelProduct = '';
  DefaultWatchList: ProfileEntry[] = [];
  /** The chosen watch list's id. */
  SelDefautWatchList = '';
  readonly ShowTicker = Global.TickerDisplay;
  IDXScripList: string[] = [];
  Ticker = '';
  isPopupAllowed = ViewGlobal.isNotificationPopupAllowed;
  Message = '';
  isSaved = false;
  isSending = false;
  private questions = new Questions();
  /**
   * The handle of the subscription to new watch lists, which DestroyView needs to end it. It stays
   * '' for a visitor without a token.
   */
  private listsToCome = '';
  private fading?: ReturnType<typeof setTimeout>;

  /** Runs each time the screen is entered: what is offered may have changed meanwhile. */
  PopulateProductType(): void {
    this.Message = '';
    this.isPopupAllowed = ViewGlobal.isNotificationPopupAllowed;
    this.Ticker = tickerInForce();
    void loadTickerNames(this.questions.newest('indices')).then((names) => {
      // The ticker in force comes first, and the Set removes its second appearance: with B in
      // force and the names A, B, C the list reads B, A, C.
      if (names) this.IDXScripList = [...new Set([this.Ticker, ...names])];
    });
    // From here on a session is needed; a guest is offered the ticker and the popup setting only.
    if (!Global.User.QCToken) return;
    this.offerWatchLists();
    this.listsToCome = Global.pubsub.subscribe('PROFILELIST', () => this.offerWatchLists());
    this.ArrExchange = this.GetUniqueExchanges();
    this.SelExchange = this.ArrExchange[0]?.MarketSegmentId ?? '';
    this.OnExchangeChange();
  }

  /** What the client has chosen meanwhile stays. */
  private offerWatchLists(): void {
    this.DefaultWatchList = Global.User.ProfileList;
    // As long as no list has come, the right side gives '' and the next arrival tries again. Once
    // an id is set, ||= leaves it alone.
    this.SelDefautWatchList ||= this.watchListInForce();
  }

  private GetUniqueExchanges(): AllowedSegmentEntry[] {
    const allowed = Global.ExchManager?.ExchangeAllowed;
    const segments = allowed ? GetExchangeswithMappedSegmentId(allowed) : [];
    // Permission is checked before doubles are removed. The other way round, a forbidden segment
    // could push out an allowed one with the same description, and that exchange would be missing.
    return segments
      .filter(({ MappedMarketSegmentId: id }) => IsAllowedClientFacility(Global.DeviceType, id))
      .filter(({ ExchangeDesc }, index, all) => {
        return all.findIndex((other) => other.ExchangeDesc === ExchangeDesc) === index;
      });
  }

  private watchListInForce(): string {
    const preferred =
      Global.User.MarketWatchPerfDetails?.[0]?.nDefaultProfileId ?? Global.Constants.C_S_PREFERENCE_PROFILEID;
    const lists = this.DefaultWatchList;
    // Ids are compared as text, since 7 and '7' would otherwise never match. If the preferred list
    // isn't there the first one is taken, and with no lists the result is ''.
    const found = lists.find(({ ProfileId }) => String(ProfileId) === String(preferred)) ?? lists[0];
    return String(found?.ProfileId ?? '');
  }

  OnExchangeChange(): void {
    const segment = this.SelExchange;
    // Compared with '' and not just tested for falsehood, because a segment numbered 0 would fail
    // such a test.
    if (segment === '') return;
    const names = Global.ExchManager?.PopulateProductTypes(GetExchangeName(segment), segment) ?? [];
    const preferred = Global.User.OrderPrefDic?.getItem(segment)?.sProductType ?? '';
    this.ArrProductTypes = names;
    // A preferred type that this segment doesn't offer gives way to the first name. With no names
    // the choice is '', and a save then ends before the server is asked.
    this.SelProduct = names.includes(preferred) ? preferred : (names[0] ?? '');
  }

  /** The ticker belongs to the device; the rest is in force at once, and the server keeps it for the next login. */
  async doPreferenceSaveDetails(): Promise<void> {
    if (this.isSending) return;
    const { SelExchange, SelProduct, SelDefautWatchList } = this;
    // Comes before every early return below, so the ticker is saved for guests and for incomplete
    // forms as well.
    const ticker = saveTicker(this.Ticker);
    if (!Global.User.QCToken) return this.tell(true, 'Record Saved Successfully.');
    this.keepPopupSetting();
    if (SelExchange === '' || !SelProduct || !SelDefautWatchList) {
      const text = 'The ticker index is saved. Other defaults need an exchange and a watchlist.';
      return this.tell(true, text);
    }
    // Done before the request, so the session works with the new defaults even if the server then
    // fails to keep them.
    this.keepForSession(SelExchange);
    this.isSending = true;
    // The signal isn't handed to the request, so leaving the screen doesn't cancel the save. It
    // only tells, further down, whether this visit is still on.
    const signal = this.questions.newest('visit');
    const { UserCode, SITemplateId } = Global.User;
    const answer = await request('main', 'SaveUserPreferencesForApp', [
      [constants.C_V_TAG_USERCODE, UserCode],
      [constants.C_V_TAG_SI_TEMPLATEID, SITemplateId],
      [constants.C_S_EXCHNAME, SelExchange],
      [constants.C_V_TAG_PRODUCTTYPE, SelProduct],
      [constants.C_V_TAG_SYMBOL, ticker],
      [constants.C_V_TAG_SERIES, SelDefautWatchList],
    ]);
    this.isSending = false;
    if (!answer) return;
    const isSaved = !!answer.reply?.ResponseStatus;
    const text = isSaved ? 'Preferences Updated Successfully.' : 'Preferences Update Un-Successful.';
    // Once the screen has been left nobody reads Message: success then stays silent, and a failure
    // comes as a popup.
    if (!signal.aborted) this.tell(isSaved, text);
    else if (!isSaved) Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
  }

  private keepPopupSetting(): void {
    ViewGlobal.LocalStorage.set('isNotificationPopupAllowed', String(this.isPopupAllowed));
    ViewGlobal.isNotificationPopupAllowed = this.isPopupAllowed;
  }

  private keepForSession(segment: number): void {
    const user = Global.User;
    user.MarketWatchPerfDetails = [{ nDefaultProfileId: this.SelDefautWatchList }];
    user.OrderPrefDic ??= new fn_HashTable<UserPreferenceRow>();
    // The other fields of a row that exists are carried over, and only its product type changes. A
    // segment without a row gets one named by its number.
    const row = user.OrderPrefDic.getItem(segment) ?? { sExchangeName: String(segment) };
    user.OrderPrefDic.Add(segment, { ...row, sProductType: this.SelProduct });
  }

  private tell(isSaved: boolean, text: string): void {
    clearTimeout(this.fading);
    this.isSaved = isSaved;
    this.Message = text;
    // Good news fades after three seconds, while a failure stays until something replaces it.
    if (isSaved) this.fading = setTimeout(() => (this.Message = ''), 3000);
  }

  DestroyView(): void {
    clearTimeout(this.fading);
    this.questions.drop();
    Global.pubsub.unsubscribe(this.listsToCome);
  }
}

logFailures(fn_Preferences, 'tr_Preferences');
