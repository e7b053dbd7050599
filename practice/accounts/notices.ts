import { kept } from '../kept';
import type { Client } from './clients';

export interface Notice {
  id: string;
  title: string;
  text: string;
  checkBox?: string;
  /** Asked before a client who rejects the notice is logged off. */
  logOff?: string;
}

const first: Record<string, Notice[] | undefined> = {
  KL1357: [
    {
      id: '71',
      title: 'Peak margin from 1 February',
      text: 'Margin is now collected <b>before</b> an order is placed.\nOrders without it will be refused.',
      checkBox: 'I have read the new margin rules',
      logOff: 'You can only trade under the new margin rules. Log off?',
    },
    {
      id: '72',
      title: 'Statements by e-mail',
      text: 'Contract notes now come by e-mail on the same evening.',
    },
  ],
};

/** Notices that the client has not answered yet. */
export const noticesOf = kept(({ userId }: Client) => structuredClone(first[userId] ?? []));
