/*
 * Describes a scrip to the trading service by nine terms joined with commas and reads its token
 * from the reply. A reply that fails, is missing or repeats other terms gives the same empty text
 * as an unknown scrip, so a caller has one case to check.
 */
import type { VendorScripKey } from '@/channel/vendorFeed';
import { C_V_TAG_SI_TEMPLATEID } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { tagValues } from '@/core/records';
import { request } from '@/core/request';

/**
 * These characters are taken out of each term: a comma left in a symbol such as "A,B" would move
 * the terms behind it by one place.
 */
const endsOfValue = /[|/$,=]/g;

/** The exchange's token of a scrip that only the market-data vendor has named so far; empty when nobody knows it. */
export async function exchangeToken(scrip: fn_Scrip): Promise<string> {
  const { CMOTCode, MktSegId, MapMktSegId }: VendorScripKey = scrip.ScripDet;
  const { ExchangeName, InstrumentName, Symbol, ExpiryDate, StrikePrice, OptionType } = scrip;
  const terms = [
    ...[CMOTCode, MktSegId, MapMktSegId].map((id) => id || '0'),
    ExchangeName,
    InstrumentName,
    Symbol,
    ExpiryDate,
    StrikePrice,
    OptionType,
  ].map((value) => String(value ?? '').replace(endsOfValue, ''));
  const template = tagValues([[C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId]]);
  const text = `${template}$${terms.join(',')}`;
  const answer = await request('trading', 'GetTokenFromCMOTDetails', text, { withoutToken: true });
  const { ResponseStatus, ResponseString = '' } = answer?.reply ?? {};
  const [token = '', echoed] = ResponseString.split('$');
  return ResponseStatus && echoed === terms.join(',') ? token : '';
}
