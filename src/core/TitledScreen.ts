import { Global } from './Global';
import { ScreenModel } from './ScreenModel';

/** A screen that is named by the menu catalogue, and by itself where the catalogue has no name for it. */
export abstract class TitledScreen extends ScreenModel {
  title = '';

  protected abstract readonly menuId: string;
  protected abstract readonly ownTitle: string;

  entering(): void {
    this.title = Global.objMenuDisplayNames[this.menuId] || this.ownTitle;
  }
}
