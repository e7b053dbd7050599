/*
 * Texts by message key about the connections to the broker, and about prices that are refreshed
 * where streaming is not available.
 */
import type { Messages } from '.';

export const messages: Messages = {
  ZQML97: 'Streaming is not available for you. Prices are refreshed instead.',
  ZQML98: 'Connected to the broker',
  ZQML99: 'The broker can not be reached',
  ZQML100: 'The connection for orders is lost',
  ZQML101: 'The connection for prices is lost',
  ZQML102: 'The connection could not be restored',
  ZQML103: 'Prices are refreshed every few seconds',
};
