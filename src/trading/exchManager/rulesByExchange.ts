/*
 * Connects the names of exchanges with the classes that hold their order rules, and makes the rule
 * objects for one client. The caller passes the exchange names and a table of instruments; each
 * known name gets its own object, built with its instruments. The result is read-only by type, so
 * a change of instruments needs a new map.
 */
import * as names from '@/core/constants/exchanges';
import type { fn_HashTable } from '@/core/fn_HashTable';
import type { ExchangeRules, ExchangeRulesClass } from '../exchanges/ExchangeRules';
import { fn_BFX } from '../exchanges/fn_BFX';
import { fn_BSE } from '../exchanges/fn_BSE';
import { fn_BSECDX } from '../exchanges/fn_BSECDX';
import { fn_BSECOMM } from '../exchanges/fn_BSECOMM';
import { fn_DSE } from '../exchanges/fn_DSE';
import { fn_ICEX } from '../exchanges/fn_ICEX';
import { fn_MCX } from '../exchanges/fn_MCX';
import { fn_MCXSX } from '../exchanges/fn_MCXSX';
import { fn_NCDEX } from '../exchanges/fn_NCDEX';
import { fn_NSE } from '../exchanges/fn_NSE';
import { fn_NSECOMM } from '../exchanges/fn_NSECOMM';
import { fn_NSEL } from '../exchanges/fn_NSEL';
import { fn_NSEOTS } from '../exchanges/fn_NSEOTS';
import { fn_NSX } from '../exchanges/fn_NSX';

/** DGCX has no rules: it can be seen but not ordered on. */
const rulesClasses = new Map<string, ExchangeRulesClass>([
  [names.C_S_NSE_EXCHANGE_TEXT, fn_NSE],
  [names.C_S_BSE_EXCHANGE_TEXT, fn_BSE],
  [names.C_S_MCX_EXCHANGE_TEXT, fn_MCX],
  [names.C_S_ICEX_EXCHANGE_TEXT, fn_ICEX],
  [names.C_S_BFX_EXCHANGE_TEXT, fn_BFX],
  [names.C_S_NCDEX_EXCHANGE_TEXT, fn_NCDEX],
  [names.C_S_NSEL_EXCHANGE_TEXT, fn_NSEL],
  [names.C_S_MSX_EXCHANGE_TEXT, fn_MCXSX],
  [names.C_S_NSX_EXCHANGE_TEXT, fn_NSX],
  [names.C_S_BSECDX_EXCHANGE_TEXT, fn_BSECDX],
  [names.C_S_DSE_EXCHANGE_TEXT, fn_DSE],
  [names.C_S_BSECOMM_EXCHANGE_TEXT, fn_BSECOMM],
  [names.C_S_NSECOMM_EXCHANGE_TEXT, fn_NSECOMM],
  [names.C_S_OTSTXT_EXCHANGE_TEXT, fn_NSEOTS],
]);

export type RulesByExchange = ReadonlyMap<string, ExchangeRules>;

/** One rule object for each exchange, made with the instruments that the client may see there. */
export function makeRules(exchanges: string[], instruments: fn_HashTable<string>): RulesByExchange {
  const rules = new Map<string, ExchangeRules>();
  // A name without a class is skipped, so looking it up later gives undefined and callers must be
  // ready for that. A name that comes twice ends with one entry, the object made last.
  for (const name of exchanges) {
    const Rules = rulesClasses.get(name);
    // An exchange without an entry in the table still gets its rules, with an empty text for the
    // instruments.
    if (Rules) rules.set(name, new Rules(instruments.getItem(name) ?? ''));
  }
  return rules;
}
