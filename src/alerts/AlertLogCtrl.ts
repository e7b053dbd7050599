/*
 * Shows the two alert lists that the shared Alerts store owns, so their rows outlast the screen
 * and leaving drops just its questions. Entering and the reload button read both lists, while
 * moving to a tab reads that one alone. A removal marks the alert first, then sends the request
 * under the scrip's lock, and changes the store once the broker has taken it.
 */
import { Global } from '@/core/Global';
import { instruct, isLocked } from '@/core/instruct';
import { Questions } from '@/core/Questions';
import { refuseOffline } from '@/core/refuseOffline';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { deleteAlert } from './alertRequests';
import { alertLock, Alerts, alertsTitle } from './Alerts';
import { ctrlAlert } from './ctrlAlert';
import type { ScripAlert } from './AlertList';
import type { PriceAlert } from './PriceAlert';

/** The client's price alerts: those that wait, and those that have triggered. */
export class AlertLogCtrl extends ScreenModel implements ScreenController {
  AlertMenuTitle = '';
  readonly pending = Alerts.pending;
  readonly triggered = Alerts.triggered;
  shownTab: 'pending' | 'triggered' = 'pending';
  private questions = new Questions();

  entering(): void {
    this.AlertMenuTitle = alertsTitle();
    void Alerts.InitializeAlertData();
  }

  leaving(): void {
    this.questions.drop();
  }

  onSlideMove(tab: 'pending' | 'triggered'): void {
    this.shownTab = tab;
    // The tab names double as the names of the list fields, so the two must stay the same.
    void this[tab].doRefresh();
  }

  /** Both lists, for the button that reads them again. */
  get both() {
    const { pending, triggered } = this;
    return {
      isFiltered: false,
      isWCFReqInProgress: pending.isWCFReqInProgress || triggered.isWCFReqInProgress,
      doRefresh: () => Alerts.InitializeAlertData(),
    };
  }

  /** One scrip is open at a time, whichever list it stands in. */
  toggleGroup(tab: 'pending' | 'triggered', entry: ScripAlert): void {
    this[tab === 'pending' ? 'triggered' : 'pending'].details.close();
    this[tab].details.toggle(entry);
  }

  ModifyAlert(alert: PriceAlert, { ScripObj }: ScripAlert): void {
    new ctrlAlert().ShowPopUpForChange(alert, ScripObj);
  }

  /** Its buttons go at once, and come back if the broker refuses. */
  async RemoveAlert(alert: PriceAlert): Promise<void> {
    const lock = alertLock(alert.ScripData);
    // A second tap ends here, because the first has already cleared CanPerformAction.
    if (!alert.CanPerformAction || isLocked(lock) || refuseOffline()) return;
    // Read before the next line overwrites it, so that a failed removal can put the earlier text
    // back.
    const { DisplayMsg } = alert;
    Object.assign(alert, { CanPerformAction: false, DisplayMsg: 'Deleted' });
    const outcome = await instruct({
      lock,
      name: `removal of an alert on ${alert.Symbol}`,
      title: Global.AppMsgBoxTitle,
      place: Alerts.place,
      send: () => deleteAlert(alert),
      success: () => 'Alert deleted Succesfully.',
      readPlace: () => Alerts.isReadAgain(),
      form: this.questions.newest(lock),
    });
    // DeleteAlert takes the alert out of the waiting list at once, and the reading after it brings
    // both lists up to date. Any other outcome, even none, restores the alert.
    if (outcome?.state === 'taken') {
      Alerts.DeleteAlert(alert);
      void Alerts.InitializeAlertData();
    } else Object.assign(alert, { CanPerformAction: true, DisplayMsg });
  }
}
