/*
 * Opens the alert form in a popup, for a new alert or for one that stands, and holds the form's
 * model while it is open. The model closes the popup through its `onSent` callback, and closing
 * the popup drops the model.
 */
import type { fn_Scrip } from '@/core/fn_Scrip';
import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { ScreenPopup } from '@/core/services/ScreenPopup';
import { fn_AlertModel, scripForAlert } from './fn_AlertModel';
import type { PriceAlert } from './PriceAlert';

/** Sets a price alert on a scrip, or changes one, in a popup. */
export class ctrlAlert extends ScreenModel {
  AlertModel: fn_AlertModel | undefined;
  /** The scrip that the popup names. */
  scrip: fn_Scrip | undefined;
  private popup = new ScreenPopup('templates/AlertUI', () => this.forgetModel());

  ShowPopUpForAlert(scrip: fn_Scrip): void {
    this.open(scrip, new fn_AlertModel(scripForAlert(scrip), () => this.closeModal()));
  }

  /**
   * The alert serves twice: as the scrip's details and as the standing alert that is changed.
   */
  ShowPopUpForChange(alert: PriceAlert, scrip?: fn_Scrip): void {
    this.open(scrip, new fn_AlertModel(alert, () => this.closeModal(), alert));
  }

  private open(scrip: fn_Scrip | undefined, model: fn_AlertModel): void {
    // Has to come before the new model is stored, because `forgetModel` drops whatever model is
    // held when the popup closes.
    this.closeModal();
    this.scrip = scrip;
    this.AlertModel = model;
    this.popup.open(this, { sheet: true });
  }

  closeModal(): void {
    this.popup.close();
  }

  private forgetModel(): void {
    this.AlertModel?.DestroyView();
    this.AlertModel = undefined;
  }
}

logFailures(ctrlAlert, 'app');
