import { fn_QCParser } from './fn_QCParser';

/** The codec of the broadcast socket. */
export class fn_PKDParser extends fn_QCParser {
  CreateLoginRequest(): string | undefined {
    throw new Error('Not built yet');
  }
}
