import { segmentOf } from '@/core/segmentTable';

/** A segment with one of its instruments, as pickers offer it. */
export class fn_Exchange {
  MappedMarketSegmentId: number;
  ExchName: string;
  /** Exchange and short instrument name, such as "NSE FUT". */
  MappedExcInstName: string;

  constructor(
    /** Normal segment id. */
    public MarketSegmentId: number,
    public ExchangeDesc: string,
    public ShortInstrName = '',
    public InstrName = '',
  ) {
    const segment = segmentOf(MarketSegmentId);
    this.MappedMarketSegmentId = segment?.mapped ?? -1;
    this.ExchName = segment?.exchange ?? '';
    this.MappedExcInstName = `${this.ExchName} ${ShortInstrName}`;
  }
}
