import { booksConfiguration } from './books';
import { coreConfiguration } from './core';
import { depositoryConfiguration } from './depository';
import { exchangesConfiguration } from './exchanges';
import { loginConfiguration } from './login';
import { marketConfiguration } from './market';
import { ordersConfiguration } from './orders';
import { shellConfiguration } from './shell';

export const configuration: Record<string, string> = {
  ...coreConfiguration,
  ...shellConfiguration,
  ...loginConfiguration,
  ...exchangesConfiguration,
  ...ordersConfiguration,
  ...marketConfiguration,
  ...booksConfiguration,
  ...depositoryConfiguration,
};
