/*
 * Fetches the topic rows for this device and publishes a wish to join for each one that applies.
 * Joining itself is left to the subscriber in `topics`, which queues wishes until the push service
 * is set up.
 */
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import { request, type WebServiceResponse } from '@/core/request';
import { deviceOfTopics, readTopicRows } from '@/login/preferences/topicRows';
import { Device } from '@/platform/Device';

/** Asks which topics this device is to join, and joins them. */
export const GetUserSubscribeTopicList = logged(
  async () => {
    const answer = await request('main', 'FCMGetUserTopicList', deviceOfTopics(), { forAnyone: true });
    if (answer?.reply) GetSubscribeTopicListCallBack(answer.reply);
  },
  'GetUserSubscribeTopicList',
  'app',
);

export const GetSubscribeTopicListCallBack = logged(
  (reply: WebServiceResponse) => {
    // Anything but iOS counts as Android here, so the web skips topics with "ios" in their name
    // too.
    const otherPlatform = Device.platform === 'ios' ? 'android' : 'ios';
    for (const { TopicName, bIsCompalsary, Selected } of readTopicRows(reply.ResponseString)) {
      // Being compulsory is enough for other topics, but "registered" is joined only when the
      // server marks it as selected.
      const unwanted = TopicName.toLowerCase() === 'registered' ? !Selected : !bIsCompalsary && !Selected;
      if (unwanted || TopicName.includes(otherPlatform)) continue;
      Global.pubsub.publish('TopicSubscription', { strTopic: TopicName, unsubscribe: false });
    }
  },
  'GetSubscribeTopicListCallBack',
  'app',
);
