import { ScreenPopup } from '@/core/services/ScreenPopup';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { BookCtrl } from './common/BookCtrl';
import { fn_NetPosModel } from './fn_NetPosModel';
import { isDeliverable } from './positions/conversionRules';
import type { NetPositionRow } from './positions/NetPositionRow';

/** What the client holds, with its gain as the market moves. */
export class NetPositionCtrl extends BookCtrl {
  NPMenuTitle = '';
  NetPoss!: fn_NetPosModel;
  private conversion = new ScreenPopup('templates/PositionConversion', () => {
    this.NetPoss.NetPositionWindowFlag = false;
  });

  override entering(): void {
    super.entering();
    this.NPMenuTitle = Global.objMenuDisplayNames['1014'] || 'NetPosition';
    this.NetPoss = new fn_NetPosModel();
    void this.NetPoss.Load();
    this.NetPoss.SubScribeMessages();
  }

  override leaving(): void {
    super.leaving();
    this.conversion.close();
    this.NetPoss.DestroyView();
  }

  protected override readAgain(): Promise<void> {
    return this.doRefresh();
  }

  doRefresh(): Promise<void> {
    return this.NetPoss.doRefresh();
  }

  DetailsIsvisible(row: NetPositionRow): void {
    this.NetPoss.details.toggle(row);
    this.NetPoss.NetPositionWindowFlag = false;
  }

  /** `action` is "900900" to square off, "999" to convert. */
  NetPositionConv(action: string, row: NetPositionRow): void {
    const { MktSegId, Token } = row.ScriptName.ScripDet;
    if (isDeliverable(MktSegId)) this.NetPoss.PhysicalSettlementRequest(MktSegId, String(Token));
    this.NetPoss.PositionConversion(action, row);
    if (this.NetPoss.NetPositionWindowFlag) this.conversion.open(this.NetPoss);
  }
}

logFailures(NetPositionCtrl, 'tr_NetPosition');
