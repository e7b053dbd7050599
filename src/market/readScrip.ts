import type { fn_Scrip } from '@/core/fn_Scrip';
import { logged } from '@/core/logFailures';
import { ConvertScripDetailStringToObj } from '@/trading/methods/scripDetails';

/** The scrip of a server's record. A damaged record is logged and gives nothing: it must not cost the list. */
export const readScrip: (...given: Parameters<typeof ConvertScripDetailStringToObj>) => fn_Scrip | undefined =
  logged(ConvertScripDetailStringToObj, 'readScrip', 'tr_MarketWatch');
