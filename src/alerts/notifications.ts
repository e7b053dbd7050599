/*
 * Offers two list sources over one service method, which differ only in the modes of the rows they
 * keep. A request carries the identity that sender() finds at that moment, and the reply, one long
 * text, is cut into rows, filtered by mode and turned into notifications.
 */
import { C_V_TAG_GROUPCODE, C_V_TAG_USERCODE } from '@/core/constants';
import { writeDay } from '@/core/days';
import { Global } from '@/core/Global';
import type { ListSource } from '@/core/lists/FetchedList';
import type { Field } from '@/core/records';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';

export interface Notification {
  Message: string;
  /** "31 Jan 09:30:00". */
  MessageDateTime: string;
  MessageTitle: string;
  TopicDisplayName: string;
}

const [platformTag, userTypeTag] = [675, 1000];

/** A client, a guest, or anybody. */
function sender(): { id: string; group: string; type: 'R' | 'G' | 'A' } {
  // Read again for each request, so a login between two requests changes who asks.
  const { QCToken, UserId, GroupId } = Global.User;
  if (QCToken) return { id: UserId, group: GroupId, type: 'R' };
  return { id: ViewGlobal.GuestUserId, group: '', type: ViewGlobal.GuestUserLoginStatus ? 'G' : 'A' };
}

/** The service writes "2027-01-31 09:30:00". */
function shortTime(text: string): string {
  const [day = '', time = ''] = text.split(' ');
  const written = writeDay(day, 'dd mmm');
  // A day that writeDay gives nothing for leaves the text as it came.
  return written ? `${written} ${time}` : text;
}

function readNotifications(text: string, modes: readonly string[]): Notification[] {
  // Rows part at "^" and fields at "|": message, time, mode, title, topic. An empty reply gives
  // one row with one field, which the length check drops, so the list is empty.
  return text
    .split('^')
    .map((row) => row.split('|'))
    .filter((fields) => fields.length > 4 && modes.includes(fields[2]!))
    .map(([Message = '', MessageDateTime = '', , MessageTitle = '', topic = '']) => ({
      Message,
      MessageDateTime: shortTime(MessageDateTime),
      MessageTitle,
      TopicDisplayName: topic.includes('System') ? 'General' : topic,
    }));
}

/** `modes`: "A" to everybody, "R" and "G" to this client or guest. */
const notifications = (modes: readonly string[]): ListSource<Notification> => ({
  method: 'GetNotification',
  fields(): Field[] {
    const { id, group, type } = sender();
    return [
      [C_V_TAG_USERCODE, id],
      [C_V_TAG_GROUPCODE, group],
      [platformTag, Device.platform === 'ios' ? 'ios' : 'android'],
      [userTypeTag, type],
    ];
  },
  read: ({ ResponseString = '' }) => readNotifications(ResponseString, modes),
  isOpenToAll: true,
  sendsRowsAnyway: true,
  // The rows are read without an id, so time, title and message together serve as one.
  identityOf: ({ MessageDateTime, MessageTitle, Message }) => `${MessageDateTime} ${MessageTitle} ${Message}`,
});

export const toEverybody = notifications(['A']);
export const toMe = notifications(['R', 'G']);
