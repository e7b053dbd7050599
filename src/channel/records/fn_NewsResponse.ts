export class fn_NewsResponse {
  VendorCodes: string[] = [];
  NewsId = '';
  /** Id of the item that this one replaces. */
  OldToken = '';
  Categories: string[] = [];
  ISINs: string[] = [];
  /** "Y" or "N". */
  Active = '';
  Headline = '';
  /** "N" normal, "H" hot. */
  Type = '';
  /** "1" popup, "2" message bar, "3" both. */
  Mode = '';
  MsgCategory = '';
}
