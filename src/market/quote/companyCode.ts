import { isSameScrip } from '@/channel/ScripMap';
import type { VendorScripKey } from '@/channel/vendorFeed';
import {
  C_V_BSE_CASH,
  C_V_MSX_CASH,
  C_V_NSE_CASH,
  C_V_TAG_SCRIPTOKEN,
  C_V_TAG_SI_TEMPLATEID,
  C_V_TAG_SYMBOL,
} from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { numberOf } from '@/core/numbers';
import { request } from '@/core/request';
import { LastVisitedList } from '../deviceLists/DeviceList';

type Coded = VendorScripKey & { AssetCMOTCode?: string };

const isShare = ({ MktSegId }: fn_ScripKey): boolean =>
  [C_V_NSE_CASH, C_V_BSE_CASH, C_V_MSX_CASH].includes(Number(MktSegId));

/** By which code the market-data vendor knows the underlying of a contract. */
export const codeOfUnderlying = (key: fn_ScripKey): string | undefined => (key as Coded).AssetCMOTCode;

/**
 * The code by which the market-data vendor knows the company of a share, or of a contract's underlying. Many scrips
 * carry it; the broker is asked for the others. Empty where there is none.
 */
export async function companyOf(scrip: fn_Scrip, signal: AbortSignal): Promise<string | undefined> {
  const key: Coded = scrip.ScripDet;
  const field = isShare(key) ? 'CMOTCode' : 'AssetCMOTCode';
  const known = key[field];
  if (numberOf(known) > 0) return known;
  const answer = await request(
    'trading',
    'GetCMOTCodeFromTokenSymbol',
    [
      [C_V_TAG_SYMBOL, scrip.Symbol],
      [C_V_TAG_SCRIPTOKEN, isShare(key) ? key.Token : scrip.AssetToken],
      [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    ],
    { signal },
  );
  if (!answer?.reply) return undefined;
  const code = answer.reply.ResponseString ?? '';
  if (numberOf(code) <= 0) return '';
  key[field] = code;
  keepInLastVisited(key, code);
  return code;
}

/** The list of scrips looked at shows their prices before login, too, for which the vendor wants the code. */
function keepInLastVisited(key: fn_ScripKey, code: string): void {
  const visited = LastVisitedList.read();
  const entry = visited.find(
    ({ ScripDet, CMOTCode }) => isSameScrip(ScripDet, key) && (CMOTCode === '' || CMOTCode === '0'),
  );
  if (!entry) return;
  entry.CMOTCode = code;
  Object.assign(entry.ScripDet, { CMOTCode: code });
  LastVisitedList.write(visited);
}
