import { coreMessages } from './core';
import { exchangesMessages } from './exchanges';
import { loginMessages } from './login';
import { marketMessages } from './market';
import { ordersMessages } from './orders';

export const messages: Record<string, string> = {
  ...coreMessages,
  ...loginMessages,
  ...exchangesMessages,
  ...ordersMessages,
  ...marketMessages,
};
