import { booksConfiguration } from './books';
import { coreConfiguration } from './core';
import { depositoryConfiguration } from './depository';
import { loginConfiguration } from './login';
import { marketConfiguration } from './market';
import { ordersConfiguration } from './orders';
import { shellConfiguration } from './shell';

export const configuration: Record<string, string> = {
  ...coreConfiguration,
  ...shellConfiguration,
  ...loginConfiguration,
  ...ordersConfiguration,
  ...marketConfiguration,
  ...booksConfiguration,
  ...depositoryConfiguration,
};
