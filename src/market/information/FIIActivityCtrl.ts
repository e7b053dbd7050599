import { TitledScreen } from '@/core/TitledScreen';
import { vendor } from '../vendor/vendor';
import { InformationList } from './InformationList';

type Investor = 'getFIIInvestment' | 'getDIIInvestment' | 'getMFInvestment';

class Activity extends InformationList {
  protected override readonly ending = 'whole';

  constructor(private investor: Investor) {
    super();
  }

  protected override ask(_page: number, signal: AbortSignal) {
    return vendor(signal)[this.investor]();
  }
}

/** What institutions have bought and sold, day by day. */
export class FIIActivityCtrl extends TitledScreen {
  protected readonly menuId = '1203';
  protected readonly ownTitle = 'Investment Details';

  readonly tabs = [
    { id: 'FII', title: 'FII' },
    { id: 'DII', title: 'DII' },
    { id: 'MF', title: 'Mutual Fund' },
  ] as const;
  readonly lists = {
    FII: new Activity('getFIIInvestment'),
    DII: new Activity('getDIIInvestment'),
    MF: new Activity('getMFInvestment'),
  };
  tab: keyof typeof this.lists = 'FII';

  get list(): InformationList {
    return this.lists[this.tab];
  }

  /** Not kept for the run, which may last for days: each of them brings a row. */
  override entering(): void {
    super.entering();
    void this.list.doRefresh();
  }

  leaving(): void {
    this.list.release();
  }

  /** The days of a tab that has been seen stay until a refresh: they change once a day. */
  onSlideMove(tab: keyof typeof this.lists): void {
    this.list.release();
    this.tab = tab;
    if (this.list.rows.length === 0) void this.list.doRefresh();
  }
}
