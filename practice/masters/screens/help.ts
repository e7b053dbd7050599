/*
 * Help and information as a group of the side menu, made of screens of the app and of links to
 * pages of the practice broker.
 */
import type { Group } from '.';
import { entry } from '../entry';

/**
 * Place 110 is the highest of the listed groups, which makes this the last one in the menu. Each
 * of the three links uses another kind of controller, so together they show every way to open a
 * page.
 */
export const groups: Group[] = [
  {
    place: 110,
    id: '1310',
    title: 'Help and information',
    icon: 'help',
    entries: [
      entry('1303', 'Links', 'Links', 'LinkOthers', 'OtherlinksCtrl'),
      entry('1305', 'Branches', 'BranchLocator', 'BranchLocator', 'BranchLocCtrl'),
      entry('1307', 'Memberships', 'MembershipDetails', 'MembershipDetails', 'MembershipDetailsCtrl'),
      entry('1304', 'About us', 'AboutUs', 'AboutUs', 'Aboutctrl'),
      entry('1306', 'Quick tour', 'QuickTour', 'WalkThrough', 'WalkThroughCtrl'),
    ],
    links: [
      { id: '1311', title: 'Charges', controller: 'LINKS.IFRAME', page: 'charges.html' },
      { id: '1312', title: 'Market holidays', controller: 'LINKS.INAPP', page: 'holidays.html' },
      { id: '1313', title: 'Our website', controller: 'LINKS.EXTERNAL', page: 'website.html' },
    ],
  },
];
