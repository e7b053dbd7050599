import { request } from '@/core/request';
import { signalWithin } from '@/core/signalWithin';
import { type ContractQuestion, contractFields } from '@/trading/exchManager/scripLookups';

/** The futures and options on a symbol, as the broker lists them. */
export interface ContractLists {
  expiries: string[];
  /** By expiry. */
  strikes: Map<string, string[]>;
  /** "CE" and "PE", or "XX", by instrument; tells which instruments there are. */
  optionTypes: Map<string, string[]>;
}

/** "28JAN2027|25FEB2027$28JAN2027|1800.00|1820.00#25FEB2027|...$FUTSTK|XX#OPTSTK|CE|PE". */
function readContractLists(text: string): ContractLists | undefined {
  const [expiries = '', strikes = '', optionTypes = ''] = text.split('$');
  if (expiries === '') return undefined;
  if (!text.includes('$')) throw new Error(`No contracts: ${text}`);
  return {
    expiries: [...new Set(expiries.split('|').filter(Boolean))],
    strikes: groupsOf(strikes),
    optionTypes: groupsOf(optionTypes),
  };
}

const groupsOf = (text: string) =>
  new Map(
    text.split('#').flatMap((group) => {
      const [name = '', ...entries] = group.split('|');
      return name ? [[name, entries] as const] : [];
    }),
  );

const longestWait = 20_000;

/** Lists that don't come within 20 seconds count as not to be had. Nothing when nobody waits for them any more. */
export async function loadContractLists(
  terms: Pick<ContractQuestion, 'segmentId' | 'instrument' | 'symbol'>,
  signal: AbortSignal,
): Promise<{ lists?: ContractLists; failed?: boolean } | undefined> {
  const answer = await request('trading', 'LoadScripExpDateNStrikePriceForApp', contractFields(terms), {
    signal: signalWithin(longestWait, signal),
    withoutToken: true,
    read: ({ ResponseString = '' }) => ({ lists: readContractLists(ResponseString) }),
  });
  if (signal.aborted) return undefined;
  return answer?.reply ?? { failed: true };
}
