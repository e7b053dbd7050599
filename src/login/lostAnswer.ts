import { doubt, noAnswer } from '@/core/doubt';
import { Global } from '@/core/Global';
import type { RequestFailure } from '@/core/request';

/** Why no more is known of a new password, or whatever else a client logs in with: it may be in force. */
export const lostChange = (name: string, failure: RequestFailure): string =>
  failure === 'not sent'
    ? (Global.dMsgMaster['10001'] ?? '')
    : `${noAnswer}, so your new ${name} may be in force. Try it first at your next login.`;

/** The same for what the broker does later, and tells by a message. */
export const lostRequest = doubt(noAnswer, 'request', 'for a message from your broker');
