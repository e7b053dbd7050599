/** The live value of one index. */
export class fn_IndexInfoResponse {
  Scrip: { MktSegId?: number; Token?: string } = {};
  IndexType = 0;
  IndexValue: string | number = 0;
  ClosingIndexValue = 0;
  /** "+" above the previous close, "-" below, "=" equal. */
  Trend: string | number = 0;
  LUT = '';
  OpenIndex = 0;
  HighIndex = 0;
  LowIndex = 0;
}
