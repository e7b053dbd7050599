/** What every screen shares: requests to the broker, encryption, the client's rights, small conversions. */
export { CalculateDays, ChangeDateFormat, CompareDate, GetDaysDiffInDates, GetMonthFormat } from './dates';
export { deepCopy } from './deepCopy';
export { EncryptPwd, EncryptQCToken, TripleDESEncryptQCToken } from './encryption';
export { AjaxCall, AjaxCallForJSON, ThirdPartySSOAjaxCall } from './gateway';
export { GetMarketMenus, SearchTabMenuArray } from './menuFilters';
export { IsAllowedClientFacility, IsMktDataAllowed, isLoginAllowed } from './permissions';
export {
  DecDigits,
  FormatValue,
  GetDisplayOptionName,
  GetValidOptionName,
  GetValidSeriesName,
  IsJSONStr,
} from './texts';
