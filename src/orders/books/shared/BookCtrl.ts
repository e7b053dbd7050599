import type { ScreenController } from '@/app/controllers';
import { closeScreens } from '@/app/navigation';
import { ScreenModel } from '@/core/ScreenModel';

/** Once a client looks at a book, the result that an order form left behind is old news. */
const results = ['Main.OrderResult', 'Main.MultiLegOrderResult'];

/** The screen of a book, which is read anew on each visit. */
export abstract class BookCtrl extends ScreenModel implements ScreenController {
  private openResults = () => {};

  entering(): void {
    this.openResults = closeScreens(results);
  }

  leaving(): void {
    this.openResults();
  }
}
