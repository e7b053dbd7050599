import { fn_QCParser } from './fn_QCParser';

/** The codec of the interactive socket. */
export class fn_QCSocketParser extends fn_QCParser {
  CreateLoginRequest(): string | undefined {
    throw new Error('Not built yet');
  }
}
