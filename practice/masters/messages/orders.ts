/*
 * Texts by message key that explain kinds of orders, and questions to answer before an order is
 * placed.
 */
import type { Messages } from '.';

/**
 * Texts that end in a question, such as OE108 and ZQML247, ask for a decision, while the others
 * only inform. PG44 ends in a colon and a space, so that a value can follow it directly.
 */
export const messages: Messages = {
  OE103:
    'Margin Plus buys at market and at once places a stop-loss order to sell. The position is closed today at the latest.',
  OE104:
    'Margin Plus sells at market and at once places a stop-loss order to buy. The position is closed today at the latest.',
  OE106: 'The order is cancelled when you log out, or when your connection to us is lost for long.',
  OE108:
    'This contract is settled by delivery and expires soon. You may have to give or take the shares. Do you want to go on?',
  ZQML247: 'The market is closed now. Do you want to place the order?',
  ZQML367:
    'A bracket order places a stop-loss and a profit order beside your order. When one of them trades, the other is cancelled.',
  ZQML368: 'The stop-loss price follows the market by the steps that you enter, in your favour only.',
  PG44: 'You can not hold less than is missing for this sale: ',
  PG45: 'The shares are held.</br>Do you want to place the order?',
};
