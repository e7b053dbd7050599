import type { Find } from '@/core/lists/SearchAsTyped';
import { ViewGlobal } from '@/core/ViewGlobal';
import { FoundScrip } from './FoundScrip';

let lastNumber = 0;

/** Makes the search for scrips by symbol or name, as a screen asks for it. Guests may search too. */
export const findRecords =
  (pageId: number): Find<FoundScrip> =>
  async (text, signal) => {
    const number = ++lastNumber;
    const { MarketDataService } = ViewGlobal;
    const reply = await MarketDataService.loadSmartSymbolSearchForKova(text, number, pageId, signal);
    return reply === undefined ? undefined : read(reply, number);
  };

/** The reply is "number$record#record"; a third part holds those that are to stand first, which may be in both. */
function read(reply: string, expected: number): FoundScrip[] | undefined {
  const [number, others = '', first = ''] = reply.split('$');
  if (Number(number) !== expected) return undefined;
  const records = others.trim() === '' ? [] : [...first.split('#'), ...others.split('#')];
  const found = new Map<string, FoundScrip>();
  for (const record of records) {
    const scrip = FoundScrip.of(record);
    if (scrip && !found.has(scrip.id)) found.set(scrip.id, scrip);
  }
  return [...found.values()];
}
