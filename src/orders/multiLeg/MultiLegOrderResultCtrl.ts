import { C_S_STATE_NAME_MOE } from '@/core/constants';
import { Global } from '@/core/Global';
import { closeScreens } from '@/core/navigation';
import { ViewGlobal } from '@/core/ViewGlobal';
import { OrderResultCtrl } from '../OrderResultCtrl';

/** What became of an order for several contracts. Its form is done with. */
export class MultiLegOrderResultCtrl extends OrderResultCtrl {
  protected override readonly book = 'Main.MultiLegOB';
  private openForm = () => {};

  protected override get title(): string {
    const { '1513': name, '1523': otherName } = Global.objMenuDisplayNames;
    return name || otherName || 'MultiLeg Result';
  }

  override entering(): void {
    super.entering();
    this.openForm = closeScreens([C_S_STATE_NAME_MOE]);
  }

  /** Opens the book where this order stands in it. */
  override ordStatus(): void {
    ViewGlobal.SharedObject = this.sent.order?.contracts?.kind;
    super.ordStatus();
  }

  override leaving(): void {
    super.leaving();
    this.openForm();
  }
}
