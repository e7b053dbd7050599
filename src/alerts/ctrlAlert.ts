import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { ScreenPopup } from '@/core/services/ScreenPopup';

/** What the dialog for price alerts offers the controls that open it. */
interface AlertDialogModel {
  AlertViewModel: { AlertReqSucessCallBack?: () => void; isFromSetAlerts: boolean };
  /** Listens for the server's acknowledgement, until `DestroyView`. */
  SubScribeMessages(): void;
  ReInit(alert: object): void;
  NewMWalert(scrip: fn_Scrip): void;
  DestroyView(): void;
}

type ModelClass = new () => AlertDialogModel;

const modelFiles = import.meta.glob<{ fn_AlertUIModel: ModelClass }>('./fn_AlertUIModel.ts');

/** The dialog is loaded when it is first opened; nothing, when this version of the app has none. */
async function loadModel(): Promise<ModelClass | undefined> {
  return (await Object.values(modelFiles)[0]?.())?.fn_AlertUIModel;
}

/** Sets a price alert on a scrip, or changes one, in a popup. */
export class ctrlAlert extends ScreenModel {
  AlertModel: AlertDialogModel | null = null;
  private popup = new ScreenPopup('templates/AlertUI', () => this.forgetModel());

  constructor(private load = loadModel) {
    super();
  }

  async ShowPopUpForAlert(scripOrAlert: fn_Scrip | object, isUpdate = false): Promise<void> {
    const Model = await this.load();
    if (!Model)
      return Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Alerts are not available in this version.');
    this.closeModal();
    const model = new Model();
    model.AlertViewModel.AlertReqSucessCallBack = () => this.closeModal();
    model.SubScribeMessages();
    if (isUpdate) model.ReInit(scripOrAlert);
    else model.NewMWalert(scripOrAlert as fn_Scrip);
    model.AlertViewModel.isFromSetAlerts = false;
    this.AlertModel = model;
    this.popup.open(this);
  }

  closeModal(): void {
    this.popup.close();
  }

  private forgetModel(): void {
    this.AlertModel?.DestroyView();
    this.AlertModel = null;
  }
}

logFailures(ctrlAlert, 'app');
