/** Holds the latest status of each market. */
export class fn_MarketStatusModel {}
