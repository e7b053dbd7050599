import { C_S_ON } from '@/core/constants';
import { Global } from '@/core/Global';
import { signalWithin } from '@/core/signalWithin';
import { IsJSONStr } from '@/core/texts';
import { Device } from '@/platform/Device';
import type { fn_BackOffice } from '../configuration/fn_BackOffice';

type Params = fn_BackOffice['KivrenBOParams'][number];
type ReportName = Exclude<keyof Params, 'KivrenURL' | 'KivrenRequestID'>;

const longestWait = 30_000;

/** The vendor's own service: it takes a line of text, and answers with JSON in the status line of its reply. */
export const KivrenBOService = {
  /** Gives the vendor's words as they came, and nothing once the session has ended. Rejects when there are none. */
  async ask(
    params: Params,
    report: ReportName,
    terms: readonly string[],
    signal: AbortSignal,
  ): Promise<string | undefined> {
    const sender = Global.User;
    const { KivrenURL: address = '', KivrenRequestID = '' } = params;
    const line = [`${params[report] ?? ''}${KivrenRequestID}`, sender.UserId, ...terms].join('~');
    const patience = signalWithin(longestWait, signal);
    const { status, reason } = await Device.statusLine.post(address, line, patience);
    if (Global.dConfigMaster.KOVA_BO_LOGWRITING === C_S_ON && (status !== 200 || reason !== '')) {
      Global.LogManager.WriteBOLog(`Request URL: ${address} Params: ${line} Response:${reason}`);
    }
    if (sender !== Global.User) return undefined;
    // A server that fails has words of its own.
    if (status >= 500 && !IsJSONStr(reason)) throw new Error(`${status} ${reason}`);
    return reason;
  },
};
