import type { fn_Scrip } from '@/core/fn_Scrip';
import type { WebServiceResponse } from '@/core/gateway';
import type { Find } from '@/core/lists/SearchAsTyped';
import { ViewGlobal } from '@/core/ViewGlobal';
import { readScripRecord } from './readScripRecord';

let lastNumber = 0;

/** Makes the search for scrips by symbol or name, as a screen asks for it. Guests may search too. */
export const findScrips =
  (pageId: number): Find<fn_Scrip> =>
  (text) =>
    new Promise((resolve) => {
      const number = ++lastNumber;
      ViewGlobal.MarketDataService.loadSmartSymbolSearchForKova(
        (reply) => resolve(read(reply, number)),
        text,
        number,
        pageId,
        () => resolve(undefined),
      );
    });

/** The reply is "number$record#record"; a third part holds those that are to stand first. */
function read(reply: string | WebServiceResponse | undefined, expected: number): fn_Scrip[] | undefined {
  if (typeof reply !== 'string') return undefined;
  const [number, others = '', first = ''] = reply.split('$');
  if (Number(number) !== expected) return undefined;
  const records = others.trim() === '' ? [] : [...first.split('#'), ...others.split('#')];
  return records.flatMap((record) => (record && readScripRecord(record)) || []);
}
