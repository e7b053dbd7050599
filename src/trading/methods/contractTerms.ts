import { type OnReply, request } from '@/core/request';
import { contractFields } from '../exchManager/scripLookups';

/** Asks for the expiry dates and option types of a symbol. This and the next question need no session. */
export function GetExpiryDatesAndoptionType(
  segmentId: number | string,
  instrument: string,
  symbol: string,
  onReply: OnReply,
): void {
  const question = contractFields({ segmentId, instrument, symbol });
  void request('trading', 'LoadScripExpDateNOptionTypeForApp', question, {
    withoutToken: true,
    read: onReply,
  });
}

export function GetStrikePriceForSymbol(
  segmentId: number | string,
  instrument: string,
  symbol: string,
  expiry: string,
  onReply: OnReply,
): void {
  const question = contractFields({ segmentId, instrument, symbol, expiry });
  void request('trading', 'LoadScripStrikePriceForApp', question, { withoutToken: true, read: onReply });
}
