import { row, table } from '../../records';
import { answered, type Handler } from '../handlers';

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
