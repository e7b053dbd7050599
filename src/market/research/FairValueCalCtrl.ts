import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { fn_FairValueModel } from './fn_FairValueModel';

/** The fair value of an index future; it starts afresh with each visit. */
export class FairValueCalCtrl extends ScreenModel implements ScreenController {
  FairValueData = new fn_FairValueModel();

  entering(): void {
    this.FairValueData = new fn_FairValueModel();
  }
}
