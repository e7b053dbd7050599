/*
 * Runs the screen of held positions. A visit creates a new model and loads it, and the base class
 * refreshes and releases it through `book`. From a row the client can open details, a quote or the
 * conversion popup; the last two stop at once when offline. The model's `NetPositionWindowFlag`
 * links the model to the popup: it decides whether the popup opens, and both the popup's callback
 * and the details toggle lower it.
 */
import { Questions } from '@/core/Questions';
import { refuseOffline } from '@/core/refuseOffline';
import { ScreenPopup } from '@/core/services/ScreenPopup';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { whileBusy } from '@/core/whileBusy';
import { ProcessQuote } from '@/market/rowActions';
import { detailsOf } from '@/trading/openOrder';
import { BookCtrl } from './common/BookCtrl';
import { fn_NetPosModel } from './fn_NetPosModel';
import { isDeliverable } from './positions/conversionRules';
import type { NetPositionRow } from './positions/NetPositionRow';

/** What the client holds, with its gain as the market moves. */
export class NetPositionCtrl extends BookCtrl<NetPositionRow> {
  NPMenuTitle = '';
  NetPoss!: fn_NetPosModel;
  private questions = new Questions();
  private conversion = new ScreenPopup('templates/PositionConversion', () => {
    this.NetPoss.NetPositionWindowFlag = false;
  });

  protected get book(): fn_NetPosModel {
    return this.NetPoss;
  }

  override entering(): void {
    super.entering();
    this.NPMenuTitle = Global.objMenuDisplayNames['1014'] || 'NetPosition';
    this.NetPoss = new fn_NetPosModel();
    void this.NetPoss.Load();
  }

  /**
   * The base class knows only the book, so the popup and the questions, which belong to this
   * screen, have to be given up here as well.
   */
  override leaving(): void {
    super.leaving();
    this.conversion.close();
    this.questions.drop();
  }

  DetailsIsvisible(row: NetPositionRow): void {
    this.NetPoss.details.toggle(row);
    this.NetPoss.NetPositionWindowFlag = false;
  }

  /** A position knows little of its scrip; what is ordered from the quote needs its lot and its tick. */
  async openQuote({ ScriptName }: NetPositionRow): Promise<void> {
    if (refuseOffline()) return;
    const scrip = await whileBusy(detailsOf(ScriptName.ScripDet, this.questions.newest()));
    // If the details could not be had, `scrip` is empty and no quote opens.
    if (scrip) ProcessQuote(scrip);
  }

  /** `action` is "900900" to square off, "999" to convert. */
  NetPositionConv(action: string, row: NetPositionRow): void {
    if (refuseOffline()) return;
    const { MktSegId, Token } = row.ScriptName.ScripDet;
    // For a deliverable segment this request is made in addition to the conversion below,
    // whichever action was chosen. The token is passed on as text.
    if (isDeliverable(MktSegId)) this.NetPoss.PhysicalSettlementRequest(MktSegId, String(Token));
    this.NetPoss.PositionConversion(action, row);
    // Read only after `PositionConversion` has run: the popup opens if the flag is up by then, and
    // otherwise the action goes on without it.
    if (this.NetPoss.NetPositionWindowFlag) this.conversion.open(this.NetPoss);
  }
}

logFailures(NetPositionCtrl, 'tr_NetPosition');
