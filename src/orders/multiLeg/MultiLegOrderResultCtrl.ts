/*
 * Adapts the general order result to orders for several contracts, with their own book, title and
 * place in it. Entering closes the entry screen and keeps the function this returns for leaving to
 * call.
 */
import { C_S_STATE_NAME_MOE } from '@/core/constants';
import { Global } from '@/core/Global';
import { closeScreens } from '@/core/navigation';
import { OrderResultCtrl } from '../OrderResultCtrl';
import type { SentOrder } from '../orderState';

/** What became of an order for several contracts. Its form is done with. */
export class MultiLegOrderResultCtrl extends OrderResultCtrl {
  protected override readonly book = 'Main.MultiLegOB';
  /**
   * Does nothing until entering() replaces it, so it can be called without a check.
   */
  private openForm = () => {};

  protected override get title(): string {
    const { '1513': name, '1523': otherName } = Global.objMenuDisplayNames;
    return name || otherName || 'MultiLeg Result';
  }

  override entering(): void {
    super.entering();
    this.openForm = closeScreens([C_S_STATE_NAME_MOE]);
  }

  protected override placeInBook({ contracts }: SentOrder): unknown {
    return contracts?.kind;
  }

  override leaving(): void {
    super.leaving();
    this.openForm();
  }
}
