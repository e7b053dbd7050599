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
    const line = tagValues(Object.entries(fields), /[|:()_]/g);
    if (underWay.has(line)) return;
    underWay.add(line);
    void send(Global.URL_ZENTRAWCF + 'LogError', line).then(() => underWay.delete(line));
  }

  /** What is asked of the market-data vendor. */
  WriteCMOTLog(text: unknown): void {
    void send(Global.URL_ZENTRAWCF + 'LogCMOTRequest', new fn_StringBuilder().Append(text).toString());
  }

  /** What is asked of a back-office vendor. */
  WriteBOLog(text: unknown): void {
    void send(Global.URL_TRADINGWCF + 'LogBORequest', new fn_StringBuilder().Append(text).toString());
  }
}

/** A failure that comes back with every price would send its line with each: one at a time says it too. */
const underWay = new Set<string>();

async function send(address: string, text: string): Promise<void> {
  const request = {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ strRequest: text }),
  };
  // A line that does not arrive must never disturb the app, nor lead to another line.
  await fetch(address, request).catch(() => undefined);
}
