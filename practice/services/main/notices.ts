/*
 * Shows a client the notices that are still open and drops one once its status is saved. Both
 * handlers work on the list from noticesOf, and saving shortens that list in place.
 */
import { C_S_NOTICEID } from '@/core/constants';
import { type Notice, noticesOf } from '../../accounts/notices';
import { row } from '../../records';
import { answered, forClient, refused } from '../handlers';

/**
 * Each entry names a column and reads its value from a notice. All columns go through the notices
 * in the same order, so a position means the same notice in each.
 */
const lists: Record<string, (notice: Notice) => string> = {
  'Notice List': ({ text }) => text,
  'Notice ID List': ({ id }) => id,
  'Notice Title List': ({ title }) => title,
  ActionOnRejectList: ({ logOff }) => (logOff ? '1' : '0'),
  CheckBoxLabelList: ({ checkBox }) => checkBox ?? '',
  LogOffMessageList: ({ logOff }) => logOff ?? '',
  ShowCheckBoxList: ({ checkBox }) => (checkBox ? '1' : '0'),
};

export const GetAccepetdNoticeStatus = forClient(({ client }) => {
  const notices = noticesOf(client);
  if (notices.length === 0) return refused;
  const columns = Object.entries(lists).map(([list, read]) => [list, row(notices.map(read))]);
  return answered(JSON.stringify({ Table: [Object.fromEntries(columns)] }));
});

export const SaveNoticeStatusDetails = forClient(({ client, fields }) => {
  const notices = noticesOf(client);
  const index = notices.findIndex(({ id }) => id === fields[C_S_NOTICEID]);
  // An unknown id gives -1, and splice would then remove the last notice.
  if (index >= 0) notices.splice(index, 1);
  return { ResponseStatus: true };
});
