import { C_V_TAG_SERIES, C_V_TAG_SYMBOL } from '@/core/constants';
import type { Field } from '@/core/records';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';

/** A kind of notification that the server offers to this device. */
export interface PushTopic {
  TopicNo: string;
  /** As the push service knows it. */
  TopicName: string;
  TopicDisplayName: string;
  bIsCompalsary: boolean;
  bIsDisplay: boolean;
  Selected: boolean;
}

const isSet = (flag = '') => Number.parseInt(flag, 10) > 0;

export function readTopicRows(text = ''): PushTopic[] {
  const rows = text.split(/\r\n|\$/).filter((row) => row !== '');
  return rows.map((row) => {
    const [TopicNo = '', TopicName = '', TopicDisplayName = '', compulsory, shown, selected] = row.split('|');
    return {
      TopicNo,
      TopicName,
      TopicDisplayName,
      bIsCompalsary: isSet(compulsory),
      bIsDisplay: isSet(shown),
      Selected: isSet(selected),
    };
  });
}

/** Which device asks about its topics. A "/" would end a request's field. */
export const deviceOfTopics = (): Field[] => [
  [C_V_TAG_SYMBOL, String(ViewGlobal.DeviceUDID).replaceAll('/', '-')],
  [C_V_TAG_SERIES, Device.platform === 'ios' ? 2 : 1],
];
