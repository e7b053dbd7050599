/*
 * Brings together what the quote screen shows of one scrip: live prices, the broker's particulars,
 * the listing on the other exchange, news, contracts and company figures. The method show hands
 * the scrip to the parts, which load on their own without being waited for. What is still lacking
 * is asked for again by complete, when whenBack calls it or a new day begins. DestroyView has to
 * be called at the end, as the model otherwise stays subscribed.
 */
import type { VendorScripKey } from '@/channel/vendorFeed';
import {
  C_S_STATE_NAME_QD,
  C_V_BESTFIVE_PAGENO,
  C_V_BSE_CASH,
  C_V_NSE_CASH,
  C_V_OFS_IPO_BONDS,
} from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { numberOf } from '@/core/numbers';
import { changeHandOver } from '@/core/openScreen';
import { isLoginAllowed } from '@/core/permissions';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import { whenBack } from '@/core/whenBack';
import { hasExpired } from '@/trading/hasExpired';
import { openOrder, type Side } from '@/trading/openOrder';
import type { fn_PPData } from '@/trading/fn_PPData';
import { scripDetailsOf } from '@/trading/scripDetails';
import { GetPriceFormatter } from '@/trading/methods/priceDecimals';
import { DeviceFavScripList, entryFor } from '../deviceLists/DeviceList';
import { mostFavourites } from '../favourites/fn_FavouriteListModel';
import { levelsAfter } from '../pivotLevels';
import type { SeenPrices } from '../rowActions';
import { exchangeToken } from '../watchLists/exchangeToken';
import { ContractSwitch } from './ContractSwitch';
import { fn_ContractInfoViewModel } from './fn_ContractInfoViewModel';
import { fn_SecurityInfoViewModel } from './fn_SecurityInfoViewModel';
import { Fundamentals } from './Fundamentals';
import { LiveQuote } from './LiveQuote';
import { OtherExchange } from './OtherExchange';
import { isFundamental, type QuoteTab, quoteTabs } from './quoteTabs';
import { ScripNews } from './ScripNews';
import { NumbertoString } from './writtenFigures';

/**
 * Scrips of these segments get the particulars of a share; any other scrip but an index gets those
 * of a contract.
 */
const shareSegments = [C_V_NSE_CASH, C_V_BSE_CASH, C_V_OFS_IPO_BONDS];

/** One scrip, whole. Every part starts anew with each scrip that comes on show: nothing of two is ever mixed. */
export class fn_BestFiveModel extends ScreenModel {
  UIScripObject: fn_Scrip;
  tab: QuoteTab;
  isFavourite = false;
  SecInfo: fn_SecurityInfoViewModel | undefined;
  ContInfo: fn_ContractInfoViewModel | undefined;
  readonly live = new LiveQuote();
  readonly other = new OtherExchange();
  readonly news = new ScripNews();
  /**
   * Both functions look at the model when they are called, so they can be made before the
   * constructor has set UIScripObject. SpotPrice goes before the scrip's own last price, which
   * serves where there is no spot price.
   */
  readonly contracts = new ContractSwitch(
    () => ({ scrip: this.UIScripObject, price: this.live.SpotPrice || this.live.figures.ScripLTP }),
    (contract) => this.show(contract),
  );
  readonly fundamentals = new Fundamentals(() => this.UIScripObject);
  /** The way back to a scrip asks nothing that is known. */
  private shares = new Map<string, fn_SecurityInfoViewModel>();
  private questions = new Questions();
  private stopCompleting = whenBack(() => this.complete());
  private dayToken = Global.pubsub.subscribe('NewDay', () => this.beginDay());

  constructor(scrip: fn_Scrip, seen?: SeenPrices, tab?: QuoteTab) {
    super();
    this.UIScripObject = scrip;
    this.tab = tab ?? this.tabs[0]!.id;
    this.show(scrip, seen);
  }

  get tabs(): { id: QuoteTab; title: string }[] {
    return quoteTabs(this.UIScripObject);
  }

  /** Puts a scrip on show in place of the one before it, which all roads lead through. */
  show(scrip: fn_Scrip, seen?: SeenPrices): void {
    // This comes first, since the tabs and the functions given to contracts and fundamentals read
    // the scrip from here.
    this.UIScripObject = scrip;
    changeHandOver(C_S_STATE_NAME_QD, scrip);
    this.isFavourite = DeviceFavScripList.has(scrip.ScripDet);
    this.live.follow(scrip, seen);
    this.showInformation(scrip);
    void this.other.look(scrip);
    void this.contracts.look();
    void this.news.GetNewsData(scrip);
    void this.identify(scrip);
    this.showTab(this.tabs.some(({ id }) => id === this.tab) ? this.tab : this.tabs[0]!.id);
  }

  /** A scrip that only the market-data vendor has named so far gives way to what the broker knows of it. */
  private async identify(named: fn_Scrip): Promise<void> {
    // Taking a new signal even for a scrip with a token withdraws the search begun for the scrip
    // before it, which could otherwise put that one back on show.
    const signal = this.questions.newest();
    const { MktSegId, Token: known, CMOTCode }: VendorScripKey = named.ScripDet;
    const Token = numberOf(known) ? '' : await exchangeToken(named);
    if (!Token || signal.aborted) return;
    const scrip = (await scripDetailsOf({ MktSegId, Token }, signal))?.reply;
    if (!scrip) return;
    Object.assign(scrip.ScripDet, { CMOTCode });
    // This leads into identify once more, which ends at once where the scrip now has a token. The
    // prices seen so far go along, so that they don't vanish with the change.
    this.show(scrip, this.live.seen);
  }

  /** What is on show gives way as that of today comes; of a contract that has expired no price stays. */
  private beginDay(): void {
    const { UIScripObject: scrip, contracts, live } = this;
    void contracts.readAgain();
    // Following the scrip anew without seen prices empties them. For other scrips the prices stay
    // but are marked old, which keeps PopulateOEFromB5 from using them.
    if (hasExpired(scrip)) return live.follow(scrip);
    live.isOld = true;
    this.forgetShares(this.SecInfo);
    this.complete(true);
  }

  private forgetShares(shown?: fn_SecurityInfoViewModel): void {
    for (const [name, share] of this.shares) {
      if (share === shown) continue;
      share.release();
      this.shares.delete(name);
    }
  }

  /** Asks again for all that has not come, or that may be of yesterday. */
  private complete(isNewDay = false): void {
    const { other, news, fundamentals } = this;
    const information = this.SecInfo ?? this.ContInfo;
    // With 'ready' and 'empty' there is nothing left to ask, while 'loading', 'old' and 'failed'
    // are asked again; on a new day every state is.
    const isWanted = (state: string) => isNewDay || !['ready', 'empty'].includes(state);
    if (information && isWanted(information.state)) void information.DisplayDetails();
    if (isWanted(news.state)) void news.GetNewsData();
    if (!other.scrip) void other.look(this.UIScripObject);
    void this.contracts.complete();
    void this.identify(this.UIScripObject);
    if (isFundamental(this.tab) && isWanted(fundamentals.state)) void fundamentals.readAgain();
  }

  showTab(tab: QuoteTab): void {
    this.tab = tab;
    this.fundamentals.leave();
    if (isFundamental(tab)) this.fundamentals.show(tab);
  }

  private showInformation(scrip: fn_Scrip): void {
    const { MktSegId, Token } = scrip.ScripDet;
    // Contract particulars are dropped at once, but those of a share live on in shares until
    // forgetShares releases them.
    this.ContInfo?.release();
    this.SecInfo = this.ContInfo = undefined;
    if (scrip.isIndex) return;
    if (!shareSegments.includes(Number(MktSegId))) {
      this.ContInfo = new fn_ContractInfoViewModel(scrip);
      void this.ContInfo.DisplayDetails();
      return;
    }
    const name = `${MktSegId}:${Token}`;
    const known = this.shares.get(name) ?? new fn_SecurityInfoViewModel(scrip);
    this.shares.set(name, known);
    this.SecInfo = known;
    // Going back to a share whose details are there asks nothing; one that was left while loading
    // or after a failure is asked for again.
    if (known.state !== 'ready') void known.DisplayDetails();
  }

  /** What all shares of the company are worth; empty while it isn't known. */
  get MCap(): string {
    const shares = numberOf(this.SecInfo?.details?.IssuedCapital);
    // 100,000 shares at a close of 100.00 make 10,000,000, written "1.00 Cr". A product of zero,
    // as when either figure is lacking, becomes an empty text instead of a nought.
    return NumbertoString(shares * numberOf(this.live.figures.ClosePrice) || '');
  }

  get PPPoint(): fn_PPData | undefined {
    const { DecimalLocator, InstrumentName, ScripDet } = this.UIScripObject;
    const decimals = GetPriceFormatter(DecimalLocator, ScripDet.MapMktSegId, InstrumentName);
    return levelsAfter(this.SecInfo?.details ?? this.ContInfo?.details, decimals);
  }

  AddToFavScripList(): void {
    const scrip = entryFor(this.UIScripObject);
    if (DeviceFavScripList.has(scrip)) DeviceFavScripList.remove(scrip);
    else if (DeviceFavScripList.read().length < mostFavourites) DeviceFavScripList.add(scrip);
    else {
      const text = `Max. no of scrips in Favourite list reached : ${mostFavourites}`;
      Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
    }
    // Read from the list again, since a full list leaves the scrip out.
    this.isFavourite = DeviceFavScripList.has(scrip);
  }

  /** An order starts at the best price of the other side. */
  PopulateOEFromB5(side: Side): void {
    const { UIScripObject: scrip } = this;
    if (!Global.User.QCToken) return Global.Popup.showConfirmAction();
    if (!isLoginAllowed(scrip.ScripDet.MktSegId)) return;
    const { B5Data, figures, isOld } = this.live;
    const [best] = B5Data;
    // A level without an offer holds "-"; that, and any price while the quote is marked old, goes
    // into the order as empty.
    const known = (price = '-') => (price === '-' || isOld ? '' : price);
    const prices = { buyPrice: known(best?.sBid), sellPrice: known(best?.sAsk) };
    void openOrder({
      side,
      scrip,
      from: C_V_BESTFIVE_PAGENO,
      ...prices,
      lastPrice: known(figures.ScripLTP),
    });
  }

  DestroyView(): void {
    this.stopCompleting();
    Global.pubsub.unsubscribe(this.dayToken);
    this.questions.drop();
    for (const part of [this.live, this.other, this.news, this.contracts, this.ContInfo]) part?.release();
    // Without an argument this releases the share on show as well, which the list above leaves
    // out.
    this.forgetShares();
    this.fundamentals.leave();
  }
}

logFailures(fn_BestFiveModel, 'tr_BestFive');
