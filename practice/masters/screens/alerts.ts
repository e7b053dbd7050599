/*
 * Alerts, notifications and messages as a titled group of the side menu; place 90 puts it after
 * the reports at 80 and before the preferences at 100.
 */
import type { Group } from '.';
import { entry } from '../entry';

export const groups: Group[] = [
  {
    place: 90,
    id: '1019',
    title: 'Alerts and messages',
    icon: 'alerts',
    entries: [
      entry('1020', 'Alerts', 'Alerts', 'AlertViewer', 'AlertLogCtrl', { forClients: true }),
      entry('1301', 'Notifications', 'Notification', 'Notification', 'CtrlNotification'),
      entry('1013', 'Messages', 'Messages', 'Messages', 'MessagesCtrl', { forClients: true }),
    ],
  },
];
