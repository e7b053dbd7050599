/*
 * Answers the registration for push messages, lists fixed topics and remembers which devices want
 * silence. The status and the update handler share one set of devices per broker. Only silenced
 * devices are stored, so a device never heard of counts as switched on.
 */
import { C_V_TAG_SYMBOL } from '@/core/constants';
import type { Broker } from '../../broker';
import { kept } from '../../kept';
import { row, table } from '../../records';
import { answered, type Call, type Handler } from '../handlers';

/** The broker knows a client by e-mail address and mobile number. */
export const SetMobileRegKeyForApp: Handler = ({ session }) =>
  answered(session ? row([session.client.email, session.client.mobile]) : '');

export const SetRegisteredUserLoginInfo: Handler = SetMobileRegKeyForApp;

/** Topics: number, name, title, compulsory, shown in the preferences, selected. */
export const FCMGetUserTopicList: Handler = () =>
  answered(
    table(
      [
        ['1', 'market', 'Market news', '1', '0', '1'],
        ['2', 'research', 'Research', '0', '1', '1'],
        ['3', 'offers-android', 'Offers', '0', '1', '0'],
        ['4', 'registered', 'Clients', '1', '0', '0'],
      ],
      '\r\n',
    ),
  );

/** Devices that want no notifications. */
const silent = kept((_broker: Broker) => new Set<string>());
/**
 * Calls that name no device all fall on the empty string and so share one entry.
 */
const deviceIn = ({ fields }: Call) => fields[C_V_TAG_SYMBOL] ?? '';

export const getPushNotificationStatus: Handler = (call) =>
  answered(silent(call.broker).has(deviceIn(call)) ? '0' : '1');

export const PushNotificationFlagUpdate: Handler = (call) => {
  const devices = silent(call.broker);
  // Just the exact text 'true' switches notifications on; any other value, or none, silences the
  // device. Repeating a call changes nothing, as a set holds a device once.
  if (call.fields.pushNotificationFlag === 'true') devices.delete(deviceIn(call));
  else devices.add(deviceIn(call));
  return { ResponseStatus: true };
};

export const FCMSetUserTopicList: Handler = () => ({ ResponseStatus: true });
