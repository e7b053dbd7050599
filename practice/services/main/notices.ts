import { C_S_NOTICEID } from '@/core/constants';
import type { Notice } from '../../accounts/clients';
import type { Handler } from '../load';

const lists: Record<string, (notice: Notice) => string> = {
  'Notice List': ({ text }) => text,
  'Notice ID List': ({ id }) => id,
  'Notice Title List': ({ title }) => title,
  ActionOnRejectList: ({ logOff }) => (logOff ? '1' : '0'),
  CheckBoxLabelList: ({ checkBox }) => checkBox ?? '',
  LogOffMessageList: ({ logOff }) => logOff ?? '',
  ShowCheckBoxList: ({ checkBox }) => (checkBox ? '1' : '0'),
};

export const GetAccepetdNoticeStatus: Handler = ({ session }) => {
  const notices = session?.client.notices ?? [];
  if (notices.length === 0) return { ResponseStatus: false };
  const row = Object.entries(lists).map(([list, read]) => [list, notices.map(read).join('|')]);
  return { ResponseStatus: true, ResponseString: JSON.stringify({ Table: [Object.fromEntries(row)] }) };
};

export const SaveNoticeStatusDetails: Handler = ({ session, fields }) => {
  if (!session) return { ResponseStatus: false };
  const { client } = session;
  client.notices = client.notices.filter((notice) => notice.id !== fields[C_S_NOTICEID]);
  return { ResponseStatus: true };
};
