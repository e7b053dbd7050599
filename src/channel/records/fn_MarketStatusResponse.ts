export class fn_MarketStatusResponse {
  ResponseString = '';
  /** 1 from the web service, 2 from a socket: the texts have different forms. */
  ResponseFlag: 1 | 2 | '' = '';
}
