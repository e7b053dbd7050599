import { C_V_TAG_SESSIONID, C_V_TAG_USERCODE, C_V_TAG_USERID } from '@/core/constants';
import type { WebServiceResponse } from '@/core/request';
import type { Dictionary } from '@/core/Global';
import type { Client } from '../accounts/clients';
import type { Session } from '../accounts/Sessions';
import type { Broker } from '../broker';

/** One request of the app, decrypted and read. */
export interface Call {
  broker: Broker;
  /** The request text as it came, for the methods that go by position. */
  text: string;
  /** The same as tag=value fields. */
  fields: Dictionary;
  /** The request's JSON, for the services without an envelope. */
  content: unknown;
  /** Whose request it is; nobody's before login. */
  session: Session | undefined;
}

type Answer = WebServiceResponse | Promise<WebServiceResponse>;

/** Answers one web method; it is exported under the method's name from a file of its service's folder. */
export type Handler = (call: Call) => Answer;

/** A request of somebody who is logged in. */
export interface ClientCall extends Call {
  session: Session;
  client: Client;
}

/** What a request says of who sends it. */
interface Sender {
  token?: string;
  userId?: string;
  userCode?: string;
}

const senderIn = ({ fields }: Call): Sender => ({
  token: fields[C_V_TAG_SESSIONID],
  userId: fields[C_V_TAG_USERID],
  userCode: fields[C_V_TAG_USERCODE],
});

export const answered = (ResponseString: string): WebServiceResponse => ({
  ResponseStatus: true,
  ResponseString,
});
/** The yes of a service that may say it in words alone, as it does for an untidy broker. */
export const agreed = ({ isUntidy }: Broker, ResponseString: string): WebServiceResponse =>
  isUntidy ? { ResponseString } : answered(ResponseString);
export const refused: WebServiceResponse = { ResponseStatus: false, ResponseString: '' };

/**
 * Answers clients who are logged in, and each about himself only: a session, user id or user code that the request
 * names has to be his own. `sender` reads them where they stand by position.
 */
export const forClient =
  (answer: (call: ClientCall) => Answer, sender: (call: Call) => Sender = senderIn): Handler =>
  (call) => {
    const { token, userId, userCode } = sender(call);
    const session = call.session ?? (token ? call.broker.sessions.find(token) : undefined);
    if (!session) return refused;
    const { client } = session;
    const own = [
      [token, session.token],
      [userId, client.userId],
      [userCode, client.userCode],
    ];
    return own.every(([named, his]) => !named || named === his)
      ? answer({ ...call, session, client })
      : refused;
  };
