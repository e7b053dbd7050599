import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import type { ListSource } from '@/core/lists/FetchedList';
import type { Field } from '@/core/records';
import type { WebServiceResponse } from '@/core/request';

export interface Message {
  /** Its place from the end: two parts of an order may trade in one second, and be told in the same words. */
  id: number;
  time: string;
  text: string;
  /** What a broker's message is about, or the number of the order. */
  subject: string;
}

const allMessages = -24;

const readMessages =
  (toMessage: (fields: string[]) => Omit<Message, 'id'>) =>
  ({ ResponseString = '' }: WebServiceResponse): Message[] =>
    ResponseString.split('$')
      .filter((row) => row !== '')
      .map((row, index, all) => ({ id: all.length - index, ...toMessage(row.split('|')) }));

const identityOf = ({ id }: Message) => String(id);
const template = (): Field => [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId];

export const orderMessages: ListSource<Message> = {
  method: 'GetOrderMessagesApps',
  fields: () => [
    [constants.C_V_TAG_USERID, Global.User.UserId],
    [constants.C_V_TAG_USERCODE, Global.User.UserCode],
    [constants.C_V_TAG_MANAGERVERSION, Global.User.ManagerVersion],
    template(),
  ],
  read: readMessages(([time = '', number = '', text = '']) => ({ time, subject: `Order ${number}`, text })),
  identityOf,
  sendsRowsAnyway: true,
};

/** What an exchange has said in the last hours. */
interface ExchangeChoice {
  /** Mapped id of its segment; empty when the client may see none. */
  SelSegment: string;
  noOfHours: string;
}

export const exchangeMessages = (choice: () => ExchangeChoice): ListSource<Message> => ({
  method: 'GetExchangeMessagesApps',
  fields: () => {
    const { SelSegment, noOfHours } = choice();
    if (!SelSegment) return undefined;
    return [
      [constants.C_V_TAG_MSGCODE, allMessages],
      [constants.C_V_TAG_MKTSEGID, SelSegment],
      [constants.C_V_TAG_HOURS, Number(noOfHours) || 1],
      template(),
    ];
  },
  read: readMessages(([time = '', text = '']) => ({ time, subject: '', text })),
  identityOf,
  sendsRowsAnyway: true,
});

const readBrokerMessages = readMessages(([time = '', subject = '', text = '']) => ({ time, subject, text }));

export const brokerMessages: ListSource<Message> = {
  method: 'GetBrokerMessagesApps',
  fields: () => [
    [constants.C_V_TAG_MSGCODE, allMessages],
    [constants.C_V_TAG_USERID, Global.User.UserId],
    [constants.C_V_TAG_GROUPID, Global.User.GroupId],
    template(),
  ],
  // What comes with a refusal is no message to the client.
  read: (reply) => (reply.ResponseStatus ? readBrokerMessages(reply) : []),
  identityOf,
};
