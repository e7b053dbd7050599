import { booksConfiguration } from './books';
import { coreConfiguration } from './core';
import { exchangesConfiguration } from './exchanges';
import { loginConfiguration } from './login';
import { marketConfiguration } from './market';
import { ordersConfiguration } from './orders';

export const configuration: Record<string, string> = {
  ...coreConfiguration,
  ...loginConfiguration,
  ...exchangesConfiguration,
  ...ordersConfiguration,
  ...marketConfiguration,
  ...booksConfiguration,
};
