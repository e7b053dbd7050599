/*
 * Keeps the settings for notifications and warnings: a push flag, a warning of banned scrips, and
 * topics to choose from. Loading asks for the flag and, with a session token, for the topics;
 * leaving drops the open questions. Both switches hand saveSwitch the functions that read, show
 * and send their value, while topics are ticked locally and sent together on saving. The push flag
 * lives beside the class and the warning in Global, so a new instance finds both as the last one
 * left them.
 */
import { ref } from 'vue';
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { settings } from '@/core/settings';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { isSwitching, saveSwitch } from './saveSwitch';
import { deviceOfTopics, type PushTopic, readTopicRows } from './topicRows';

/** Of this device, whoever uses it. */
const isNotified = ref(true);

/** What the client is told of, and warned about. The switches act at once and go back when the server says no. */
export class Notifications extends ScreenModel {
  TopicList: PushTopic[] = [];
  topicState: 'loading' | 'failed' | 'shown' = 'loading';
  TopicSaveMessage = '';
  isTopicSaved = false;
  isSaving = false;
  private questions = new Questions();
  private fading?: ReturnType<typeof setTimeout>;

  load(): void {
    this.TopicSaveMessage = '';
    void this.getPushNotificationFlagStatus();
    if (Global.User.QCToken) void this.GetUserTopicList();
  }

  get PushNFlag(): boolean {
    return isNotified.value;
  }

  /** Whether order entry warns of a banned scrip. */
  get ToggleButonStatus(): boolean {
    return Global.BannedScriptStatusFlag;
  }

  /** The topics that a client may choose. */
  get shownTopics(): PushTopic[] {
    return this.TopicList.filter(({ bIsDisplay }) => bIsDisplay);
  }

  private async getPushNotificationFlagStatus(): Promise<void> {
    const signal = this.questions.newest('flag');
    const answer = await request('main', 'getPushNotificationStatus', registration(), {
      signal,
      withoutToken: true,
    });
    // While this switch is being saved the reply is ignored, since it may still tell the value
    // from before the tap.
    if (!answer?.reply || isSwitching('notifications')) return;
    // An empty or absent ResponseString counts as on, just like '1'; any other text, such as '0',
    // means off.
    isNotified.value = ['', '1'].includes(answer.reply.ResponseString ?? '');
  }

  async onPushFlagChange(isOn: boolean): Promise<void> {
    // A status question still open was asked before this tap, so it is dropped before the new
    // value is shown.
    this.questions.drop('flag');
    isNotified.value = isOn;
    await saveSwitch({
      name: 'notifications',
      isOn: () => isNotified.value,
      show: (kept) => (isNotified.value = kept),
      send: (wanted) =>
        request('main', 'PushNotificationFlagUpdate', [...registration(), ['pushNotificationFlag', wanted]], {
          withoutToken: true,
          // The content of the reply isn't looked at: the value sent becomes the value kept. The
          // warning switch differs, as it reads its value from ResponseString.
          read: () => ({ isOn: wanted }),
        }),
    });
  }

  /** The server has the last word. */
  async onToggleChange(isOn: boolean): Promise<void> {
    // The new value is in force before the server has answered. Afterwards only '1' is read as on,
    // so a tap for on that is answered with '0' ends as off.
    warnOfBannedScrips(isOn);
    const { UserId, GroupId, SITemplateId } = Global.User;
    const client = [
      [constants.C_V_TAG_USERID, UserId],
      [constants.C_V_TAG_GROUPID, GroupId],
    ] as const;
    await saveSwitch({
      name: 'warnings',
      isOn: () => Global.BannedScriptStatusFlag,
      show: warnOfBannedScrips,
      send: (wanted) =>
        request(
          'trading',
          'SaveBannedScriptStatusForApp',
          [
            ...client,
            [constants.C_V_MSGCODES_SAVE_BANNED_SCRIP_USERCONFIG_STATUS, wanted],
            [constants.C_V_TAG_SI_TEMPLATEID, SITemplateId],
          ],
          { read: ({ ResponseString }) => ({ isOn: ResponseString === '1' }) },
        ),
    });
  }

  async GetUserTopicList(): Promise<void> {
    this.topicState = 'loading';
    const signal = this.questions.newest('topics');
    const answer = await request('main', 'FCMGetUserTopicList', deviceOfTopics(), {
      signal,
      withoutToken: true,
    });
    if (!answer) return;
    // An answer without a reply means 'failed', and the list is then read from undefined, so the
    // earlier rows do not stay. With no answer at all, neither is touched.
    this.topicState = answer.reply ? 'shown' : 'failed';
    this.TopicList = readTopicRows(answer.reply?.ResponseString).map((topic) => ({
      ...topic,
      Selected: topic.Selected || topic.bIsCompalsary,
    }));
  }

  /** The device joins and leaves the topics, and the server keeps the choice for later starts. */
  async OnTopicSave(): Promise<void> {
    if (this.isSaving) return;
    const reason = whyNobodyIsNotified();
    if (reason) return this.tellOfTopics(false, reason);
    this.isSaving = true;
    // The loop takes the whole list, topics that aren't shown included. A ticked topic that is not
    // meant for this device is skipped, but an unticked one is published in every case, so that
    // the device can leave it.
    for (const { TopicName, Selected } of this.TopicList) {
      if (Selected && !isMeantForThisDevice(TopicName)) continue;
      Global.pubsub.publish('TopicSubscription', { strTopic: TopicName, unsubscribe: !Selected });
    }
    await this.SetUserTopicList();
    this.isSaving = false;
  }

  private async SetUserTopicList(): Promise<void> {
    const chosen = this.TopicList.filter(({ Selected }) => Selected);
    // A comma follows each number, the last one too: topics 3 and 8 give '3,8,', and no ticked
    // topic gives ''.
    const numbers = chosen.map(({ TopicNo }) => `${TopicNo},`).join('');
    const fields = [[constants.C_V_TAG_PRODUCTID, numbers] as const, ...deviceOfTopics()];
    const answer = await request('main', 'FCMSetUserTopicList', fields, { withoutToken: true });
    if (!answer) return;
    const isSaved = !!answer.reply?.ResponseStatus;
    this.tellOfTopics(isSaved, isSaved ? 'Topics Updated Successfully!' : 'Unable to Update Topics!');
  }

  private tellOfTopics(isSaved: boolean, text: string): void {
    // Without this the timer of an earlier message would blank the new one before its four seconds
    // are over.
    clearTimeout(this.fading);
    this.isTopicSaved = isSaved;
    this.TopicSaveMessage = text;
    this.fading = setTimeout(() => (this.TopicSaveMessage = ''), 4000);
  }

  leave(): void {
    clearTimeout(this.fading);
    this.questions.drop();
  }
}

logFailures(Notifications, 'tr_Preferences');

/**
 * The setting is held twice, as a flag and as the user's on or off constant. Both change together
 * here; writing one alone would let them disagree.
 */
function warnOfBannedScrips(isOn: boolean): void {
  Global.BannedScriptStatusFlag = isOn;
  Global.User.BannedScriptStatus = isOn ? constants.C_S_ON : constants.C_S_OFF;
}

/**
 * A function and not a constant, so that each request carries the ids as they stand at that
 * moment.
 */
const registration = () =>
  [
    [constants.C_V_TAG_SYMBOL, ViewGlobal.DeviceUDID],
    [constants.C_V_TAG_SERIES, ViewGlobal.UserPushNotificationRegId],
  ] as const;

/**
 * Gives the text to show when topics can't be saved here, or undefined when they can. OnTopicSave
 * stops at a text before it publishes or sends anything.
 */
function whyNobodyIsNotified(): string | undefined {
  if (!Device.isPhone) return 'Notifications come to phones only.';
  return settings().notifications ? undefined : 'Your broker sends no notifications to this app.';
}

/** Guests' news goes to devices that a guest has signed up on; a topic may be the other platform's. */
function isMeantForThisDevice(topic: string): boolean {
  // Lower case makes 'Guest' and 'GUEST' the same topic. A name other than 'guest' and 'android'
  // passes on every device.
  const name = topic.toLowerCase();
  if (name === 'guest') return !!ViewGlobal.LocalStorage.get(constants.C_S_GUEST_STORAGE_EMAIL);
  return !(name === 'android' && Device.platform === 'ios');
}
