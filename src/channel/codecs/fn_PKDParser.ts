/*
 * Adds the login request of the broadcast socket to fn_QCParser, which supplies all the other
 * requests and readers; the body comes from broadcastLogon and streamingMessage frames it.
 */
import { C_V_MSGCODES_LOGINREQUEST } from '@/core/constants';
import { logChannelFailure, logFailures } from '@/core/logFailures';
import { fn_QCParser } from './fn_QCParser';
import { broadcastLogon } from './logon';
import { streamingMessage } from './messageForm';

/** The codec of the broadcast socket. */
export class fn_PKDParser extends fn_QCParser {
  CreateLoginRequest(): string | undefined {
    return streamingMessage(C_V_MSGCODES_LOGINREQUEST, broadcastLogon());
  }
}

logFailures(fn_PKDParser, 'PKDParser', {}, logChannelFailure);
