/*
 * Adds the login request of the interactive socket to fn_QCParser, which supplies everything else;
 * the body comes from interactiveLogon and streamingMessage frames it.
 */
import { C_S_MSGCODE_SOCKETLOGINREQUEST } from '@/core/constants';
import { logChannelFailure, logFailures } from '@/core/logFailures';
import { fn_QCParser } from './fn_QCParser';
import { interactiveLogon } from './logon';
import { streamingMessage } from './messageForm';

/** The codec of the interactive socket. */
export class fn_QCSocketParser extends fn_QCParser {
  CreateLoginRequest(): string | undefined {
    return streamingMessage(C_S_MSGCODE_SOCKETLOGINREQUEST, interactiveLogon());
  }
}

logFailures(fn_QCSocketParser, 'QCSocketParser', {}, logChannelFailure);
