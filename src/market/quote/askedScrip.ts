import type { fn_Scrip } from '@/core/fn_Scrip';
import { type Answer, request } from '@/core/request';
import { segmentOf } from '@/core/segmentTable';
import { readScripRecord } from '@/trading/contracts/readScripRecord';
import { type ContractQuestion, contractFields } from '@/trading/exchManager/scripLookups';

/** Asks for the one scrip that has these terms; the reply is empty where there is none. */
export function askedScrip(
  method: string,
  terms: ContractQuestion,
  signal: AbortSignal,
): Promise<Answer<{ scrip?: fn_Scrip }> | undefined> {
  const segment = Number(terms.segmentId);
  return request('trading', method, contractFields(terms), {
    signal,
    withoutToken: true,
    read: ({ ResponseStatus, ResponseString }) =>
      ResponseStatus && ResponseString ? { scrip: read(ResponseString, segment) } : {},
  });
}

/** The record ends with the market-data vendor's code: of a share's company, or of a contract's underlying. */
function read(record: string, segment: number): fn_Scrip | undefined {
  const scrip = readScripRecord(record, segment);
  const code = record.split('|').at(-1);
  const field = segmentOf(segment)?.kind === 'derivatives' ? 'AssetCMOTCode' : 'CMOTCode';
  if (scrip) Object.assign(scrip.ScripDet, { CMOTCode: undefined, [field]: code });
  return scrip;
}
