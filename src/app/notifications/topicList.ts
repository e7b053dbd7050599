import { C_V_TAG_SERIES, C_V_TAG_SYMBOL } from '@/core/constants';
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import type { Field } from '@/core/records';
import { request, type WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { factText } from './SaveUserUDIDKey';

/** A topic that the server offers to this device. */
interface PushTopicRow {
  number: string;
  name: string;
  displayName: string;
  compulsory: boolean;
  shown: boolean;
  selected: boolean;
}

const isSet = (flag = '') => Number.parseInt(flag, 10) > 0;

function readTopicRows(text = ''): PushTopicRow[] {
  const rows = text.split(/\r\n|\$/).filter((row) => row !== '');
  return rows.map((row) => {
    const [number = '', name = '', displayName = '', compulsory, shown, selected] = row.split('|');
    return {
      number,
      name,
      displayName,
      compulsory: isSet(compulsory),
      shown: isSet(shown),
      selected: isSet(selected),
    };
  });
}

/** Asks which topics this device is to join, and joins them. */
export const GetUserSubscribeTopicList = logged(
  async () => {
    const fields: Field[] = [
      [C_V_TAG_SYMBOL, factText(ViewGlobal.DeviceUDID)],
      [C_V_TAG_SERIES, Device.platform === 'ios' ? 2 : 1],
    ];
    const answer = await request('main', 'FCMGetUserTopicList', fields, { forAnyone: true });
    if (answer?.reply) GetSubscribeTopicListCallBack(answer.reply);
  },
  'GetUserSubscribeTopicList',
  'app',
);

export const GetSubscribeTopicListCallBack = logged(
  (reply: WebServiceResponse) => {
    const otherPlatform = Device.platform === 'ios' ? 'android' : 'ios';
    for (const { name, compulsory, selected } of readTopicRows(reply.ResponseString)) {
      const unwanted = name.toLowerCase() === 'registered' ? !selected : !compulsory && !selected;
      if (unwanted || name.includes(otherPlatform)) continue;
      Global.pubsub.publish('TopicSubscription', { strTopic: name, unsubscribe: false });
    }
  },
  'GetSubscribeTopicListCallBack',
  'app',
);
