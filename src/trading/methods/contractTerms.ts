import { AjaxCall, type OnReply } from '@/core/gateway';
import { Global } from '@/core/Global';
import { contractFields } from '../exchManager/scripLookups';

/** Asks for the expiry dates and option types of a symbol. This and the next question need no session. */
export function GetExpiryDatesAndoptionType(
  segmentId: number | string,
  instrument: string,
  symbol: string,
  onReply: OnReply,
): void {
  const question = contractFields({ segmentId, instrument, symbol });
  AjaxCall(Global.URL_TRADINGWCF, 'LoadScripExpDateNOptionTypeForApp', question, onReply);
}

export function GetStrikePriceForSymbol(
  segmentId: number | string,
  instrument: string,
  symbol: string,
  expiry: string,
  onReply: OnReply,
): void {
  const question = contractFields({ segmentId, instrument, symbol, expiry });
  AjaxCall(Global.URL_TRADINGWCF, 'LoadScripStrikePriceForApp', question, onReply);
}
