import { TitledScreen } from '@/core/TitledScreen';
import { type FiguresTab, SchemeFigures } from './SchemeFigures';

/** The schemes of the fund houses: how they have done, what they are worth and what they have paid. */
export class MFWatchCtrl extends TitledScreen {
  protected readonly menuId = '1206';
  protected readonly ownTitle = 'Mutual funds';

  readonly tabs: readonly { id: FiguresTab; title: string }[] = [
    { id: 'performance', title: 'Performance' },
    { id: 'values', title: 'NAV' },
    { id: 'dividends', title: 'Dividend' },
  ];
  readonly figures = new SchemeFigures();

  override entering(): void {
    super.entering();
    void this.figures.doRefresh();
  }

  leaving(): void {
    this.figures.release();
  }
}
