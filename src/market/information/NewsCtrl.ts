import { TitledScreen } from '@/core/TitledScreen';
import { LiveNews } from './LiveNews';

/** The headlines of a live-news service, for as long as they are on show. */
export class NewsCtrl extends TitledScreen {
  protected readonly menuId = '1070';
  protected readonly ownTitle = 'News';

  readonly news = new LiveNews();

  override entering(): void {
    super.entering();
    this.news.follow();
  }

  leaving(): void {
    this.news.release();
  }
}
