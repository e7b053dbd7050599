import { Global } from './Global';
import { tagValues } from './records';
import { fn_StringBuilder } from './fn_StringBuilder';

/**
 * Sends diagnostic lines to the broker's servers, which keep them. No line may hold a password, PIN,
 * one-time password, session token or key.
 */
export class fn_LogManager {
  WriteLog(message: string, functionName: string, fileTag: string, infoFlag = ''): void {
    const fields = { MESSAGE: message, FUNCTIONNAME: functionName, FILENAME: fileTag, INFOFLAG: infoFlag };
    send(Global.URL_ZENTRAWCF + 'LogError', tagValues(Object.entries(fields), /[|:()_]/g));
  }

  /** What is asked of the market-data vendor. */
  WriteCMOTLog(text: unknown): void {
    send(Global.URL_ZENTRAWCF + 'LogCMOTRequest', new fn_StringBuilder().Append(text).toString());
  }

  /** What is asked of a back-office vendor. */
  WriteBOLog(text: unknown): void {
    send(Global.URL_TRADINGWCF + 'LogBORequest', new fn_StringBuilder().Append(text).toString());
  }
}

function send(address: string, text: string): void {
  const request = {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ strRequest: text }),
  };
  // A line that does not arrive must never disturb the app, nor lead to another line.
  fetch(address, request).catch(() => undefined);
}
