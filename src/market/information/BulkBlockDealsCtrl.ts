import { type Day, type DayLimits, today } from '@/core/days';
import { TitledScreen } from '@/core/TitledScreen';
import { vendor } from '../vendor/vendor';
import { DatedList } from './DatedList';

type Kind = 'getBulkDeals' | 'getBlockDeals';

class Deals extends DatedList {
  protected override readonly ending = 'whole';
  /** Another exchange counts, as other days do, once it is sent. */
  exchange = 'nse';
  private sentExchange = this.exchange;
  kind: Kind = 'getBulkDeals';
  private readonly latest: Day = today();

  override get limits(): DayLimits {
    return { latest: this.latest };
  }

  override GetDetails(): Promise<void> {
    this.sentExchange = this.exchange;
    return super.GetDetails();
  }

  /** The deals of one kind never stand for those of the other: wrong days leave those that were sent last. */
  choose(kind: Kind): void {
    this.kind = kind;
    void (this.hasWrongDays ? this.restart() : this.GetDetails());
  }

  protected override ask(_page: number, signal: AbortSignal) {
    return vendor(signal)[this.kind](this.sentExchange, ...this.days);
  }
}

/** Large trades that the exchanges have told of. */
export class BulkBlockDealsCtrl extends TitledScreen {
  protected readonly menuId = '1202';
  protected readonly ownTitle = 'Bulk/Block Deals';

  readonly tabs: readonly { id: Kind; title: string }[] = [
    { id: 'getBulkDeals', title: 'Bulk Deals' },
    { id: 'getBlockDeals', title: 'Block Deals' },
  ];
  readonly deals = new Deals();

  override entering(): void {
    super.entering();
    void this.deals.GetDetails();
  }

  leaving(): void {
    this.deals.release();
  }

  onSlideMove(kind: Kind): void {
    this.deals.choose(kind);
  }
}
