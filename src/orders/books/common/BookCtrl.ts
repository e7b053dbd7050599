import { closeScreens } from '@/core/navigation';
import { Global } from '@/core/Global';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';

/** Once a client looks at a book, the result that an order form left behind is old news. */
const results = ['Main.OrderResult', 'Main.MultiLegOrderResult'];

/** The screen of a book, which is read anew on each visit. */
export abstract class BookCtrl extends ScreenModel implements ScreenController {
  private openResults = () => {};
  private updatesToken = '';

  /** Reads the book again, as far as the client has read it. */
  protected abstract readAgain(): Promise<void>;

  entering(): void {
    this.openResults = closeScreens(results);
    this.updatesToken = Global.pubsub.subscribe('OrderUpdatesOn', () => void this.readAgain());
  }

  leaving(): void {
    this.openResults();
    Global.pubsub.unsubscribe(this.updatesToken);
  }
}
