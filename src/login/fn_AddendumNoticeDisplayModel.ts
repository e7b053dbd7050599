import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { request, type WebServiceResponse } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import type { ModalDialog } from '@/core/services/dialogs';
import { endSession, sendLogOff } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';

/** A notice that the client has not answered yet. Its texts are the broker's, with markup. */
export interface AddendumNoticeEntry {
  sNoticeText: string;
  sNoticeID: string;
  sNoticeTitle: string;
  /** "1": who rejects it is logged off. */
  sActionOnReject: string;
  sCheckBoxLabel: string;
  sLogOffMessage: string;
  /** "1": the box must be ticked before the notice is accepted. */
  sShowCheckBox: string;
}

/** The reply has one row, with a list for each field. */
const lists: [field: keyof AddendumNoticeEntry, list: string][] = [
  ['sNoticeText', 'Notice List'],
  ['sNoticeID', 'Notice ID List'],
  ['sNoticeTitle', 'Notice Title List'],
  ['sActionOnReject', 'ActionOnRejectList'],
  ['sCheckBoxLabel', 'CheckBoxLabelList'],
  ['sLogOffMessage', 'LogOffMessageList'],
  ['sShowCheckBox', 'ShowCheckBoxList'],
];

/** Shows the broker's notices one by one until each is accepted or rejected. */
export class fn_AddendumNoticeDisplayModel extends ScreenModel {
  AddendumObj: AddendumNoticeEntry[] = [];
  currentNotice = 0;
  IsChkboxSelected = false;
  lblChkErrorMsg = '';
  /** The client is asked whether to reject and be logged off. */
  bCongMsg = false;
  private OfferModal?: ModalDialog;
  private isSaving = false;

  get notice(): AddendumNoticeEntry | undefined {
    return this.AddendumObj[this.currentNotice];
  }

  get TotalNotices(): string {
    return `${this.currentNotice + 1}/${this.AddendumObj.length}`;
  }

  get IsPreviousEnabled(): boolean {
    return this.currentNotice > 0;
  }

  get IsNextEnabled(): boolean {
    return this.currentNotice < this.AddendumObj.length - 1;
  }

  get IsChkboxEnabled(): boolean {
    return this.notice?.sShowCheckBox === '1' && !this.bCongMsg;
  }

  async GenerateAddendumNotice(): Promise<void> {
    const { UserId, GroupId, SITemplateId } = Global.User;
    const answer = await request('main', 'GetAccepetdNoticeStatus', [
      [constants.C_V_TAG_USERID, UserId],
      [constants.C_V_TAG_GROUPID, GroupId],
      [constants.C_V_TAG_SI_TEMPLATEID, SITemplateId],
    ]);
    if (answer?.reply) this.GetAcceptedNoticeCompleted(answer.reply);
  }

  GetAcceptedNoticeCompleted(reply: WebServiceResponse): void {
    if (!reply.ResponseStatus || this.OfferModal) return;
    const text = (reply.ResponseString ?? '').replaceAll('\\r', '').replaceAll('\\n', '<BR>');
    const row = (JSON.parse(text) as { Table: Record<string, string>[] }).Table[0];
    if (!row?.['Notice ID List']) return;
    const columns = lists.map(([field, list]) => [field, (row[list] ?? '').split('|')] as const);
    this.AddendumObj = row['Notice ID List'].split('|').map((_id, index) => {
      const entry = columns.map(([field, values]) => [field, values[index] ?? '']);
      return Object.fromEntries(entry) as unknown as AddendumNoticeEntry;
    });
    this.show(0);
    const options = { scope: this, mustAnswer: true };
    this.OfferModal = ViewGlobal.ModalDialog.fromTemplateUrl('AddendumNotice', options);
    ViewGlobal.AddendumPopup = { remove: () => this.close() };
    this.OfferModal.show();
  }

  PreviousClick(): void {
    this.show(this.currentNotice - 1);
  }

  btnNextClick(): void {
    this.show(this.currentNotice + 1);
  }

  CheckBoxtoggle(): void {
    this.lblChkErrorMsg = '';
  }

  btnAccept_Click(): void {
    Global.AddendumNoticeFlag = false;
    if (this.IsChkboxEnabled && !this.IsChkboxSelected) this.lblChkErrorMsg = 'Kindly select the check box.';
    else void this.fn_SaveNoticeStatusDetails(constants.C_V_NOTICE_STATUS_ACCEPT);
  }

  RejectClick(): void {
    Global.AddendumNoticeFlag = false;
    this.lblChkErrorMsg = '';
    if (this.notice?.sActionOnReject === '1') this.bCongMsg = true;
    else void this.fn_SaveNoticeStatusDetails(constants.C_V_NOTICE_STATUS_REJECT);
  }

  btnNoClick(): void {
    this.bCongMsg = false;
  }

  /** The rejection is not saved, so that the notice is there again at the next login. */
  async btnYesClick(): Promise<void> {
    const answered = sendLogOff();
    endSession();
    const nobody = Global.User;
    ViewGlobal.State.go(constants.C_S_STATE_NAME_LOGIN);
    const isAnswered = await answered;
    if (nobody !== Global.User) return;
    if (isAnswered) return Global.ToastMessage.showToastMessage('You have successfully logout!');
    const text =
      'You are logged off here. The server did not answer, so your session may still be open there.';
    Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
  }

  async fn_SaveNoticeStatusDetails(status: number): Promise<void> {
    if (this.isSaving) return;
    this.isSaving = true;
    const { UserId, GroupId, SITemplateId } = Global.User;
    const saved = this.notice;
    const answer = await request('main', 'SaveNoticeStatusDetails', [
      [constants.C_V_TAG_NOTICE_STATUS, status],
      [constants.C_V_TAG_USERID, UserId],
      [constants.C_V_TAG_GROUPID, GroupId],
      [constants.C_S_MODE, 'A'],
      [constants.C_S_NOTICEID, saved?.sNoticeID],
      ['Product', Global.DeviceType === 'MOBILE' ? 'KOVA MOBILE' : 'KOVA TABLET'],
      [constants.C_V_TAG_SI_TEMPLATEID, SITemplateId],
    ]);
    this.isSaving = false;
    if (answer) this.SaveNoticeStatusCompleted(answer.reply, saved);
  }

  SaveNoticeStatusCompleted(reply?: WebServiceResponse, saved = this.notice): void {
    if (!reply?.ResponseStatus) {
      return Global.Popup.showAlert(Global.AppMsgBoxTitle, 'There was an error in saving');
    }
    this.AddendumObj = this.AddendumObj.filter((notice) => notice.sNoticeID !== saved?.sNoticeID);
    if (this.AddendumObj.length > 0) this.show(0);
    else this.close();
  }

  private show(index: number): void {
    this.currentNotice = index;
    this.IsChkboxSelected = false;
    this.lblChkErrorMsg = '';
    this.bCongMsg = false;
  }

  private close(): void {
    this.OfferModal?.remove();
    this.OfferModal = undefined;
    this.AddendumObj = [];
    this.show(0);
  }
}

logFailures(fn_AddendumNoticeDisplayModel, 'com_NoticeDisplay', {
  GenerateAddendumNotice: { name: 'BindNoticeWindow' },
  GetAcceptedNoticeCompleted: { name: 'BindNoticeWindow' },
});
