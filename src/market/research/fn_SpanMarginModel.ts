/*
 * Asks for the margins of one contract and turns them into three rows of long and short figures.
 * `GetSpanMargin` sends the question and, for an option, also follows the live price, from which
 * the long side is worked out. Margins and prices arrive independently and in either order; the
 * getters combine whatever is there at the time they are read. `DestroyView` has to end both.
 */
import { LivePrices } from '@/channel/LivePrices';
import * as constants from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { numberOf } from '@/core/numbers';
import { Questions } from '@/core/Questions';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { GetPriceFormatter } from '@/trading/methods/priceDecimals';
import { FormatNumber } from '@/trading/methods/numbers';
import { nameForVendor } from '../nameForVendor';
import { type MarginRow, type Margins, readMargins } from './spanMargins';

const marginQuestion = '-24';

/** The margins of one futures or options contract. Whoever buys an option pays its price, which is a live one. */
export class fn_SpanMarginModel extends ScreenModel {
  /**
   * "empty" means that the answer came without a usable row, "failed" that the request itself went
   * wrong.
   */
  state: 'loading' | 'ready' | 'empty' | 'failed' = 'loading';
  /** The last price above zero; 0 until there is one. */
  LTP = 0;
  private margins: Margins | undefined;
  private questions = new Questions();
  /**
   * The price goes through `Number`, and a text that is no number becomes NaN, which the check for
   * a price above zero ignores.
   */
  private prices = new LivePrices(({ LTP }) => this.ReceiveTouchlineResponse(Number(LTP)), 'LTLREQ');

  constructor(readonly ScripObj: fn_Scrip) {
    super();
  }

  get isOption(): boolean {
    return this.ScripObj.InstrumentName.startsWith('OPT');
  }

  async GetSpanMargin(): Promise<void> {
    const { ScripDet, DisplaySymbol, ExpiryDate, CMOTCode = '0' } = this.ScripObj;
    // Only options need the live price: for a future both sides come from the margins in the
    // answer.
    if (this.isOption) {
      nameForVendor(this.ScripObj, CMOTCode);
      this.prices.follow([ScripDet]);
    }
    this.state = 'loading';
    const answer = await request(
      'trading',
      'GetSpanMarginForApps',
      [
        [constants.C_V_TAG_MSGCODE, marginQuestion],
        [constants.C_V_TAG_MKTSEGID, ScripDet.MapMktSegId],
        [constants.C_V_TAG_SYMBOL, DisplaySymbol],
        [constants.C_V_TAG_EXPIRYDATE, ExpiryDate],
        [constants.C_V_TAG_SCRIPTOKEN, ScripDet.Token],
        [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
      ],
      { signal: this.questions.newest(), read: rowIn },
    );
    // Nothing is changed without an answer, so a question that was given up can't overwrite the
    // state of a newer one.
    if (!answer) return;
    this.margins = answer.reply?.row && readMargins(answer.reply.row);
    // A failure is tested first; otherwise it would pass for a contract without margins.
    this.state = answer.failure ? 'failed' : this.margins ? 'ready' : 'empty';
  }

  private ReceiveTouchlineResponse(price: number): void {
    // A zero or NaN leaves the last good price in place, so the long side of an option doesn't
    // fall back to unknown.
    if (price > 0) this.LTP = price;
  }

  get PriceFactor(): string {
    return String(this.margins?.factor ?? '');
  }

  get lastPrice(): string {
    return this.LTP > 0 ? this.written(this.LTP) : '';
  }

  /** Total, initial and exposure margin, each of the long and of the short side. */
  get figures(): { title: string; values: [long: string, short: string] }[] {
    // An option needs the margins too, since `factor` comes with them: a live price alone gives no
    // rows.
    if (!this.margins) return [];
    const { initial, exposure, total, factor } = this.margins;
    // A price of 12.5 with a lot of 50 and a factor of 1 makes 625. NaN marks a price that isn't
    // there yet, where 0 would read as a free option.
    const price = this.LTP > 0 ? this.LTP * numberOf(this.ScripObj.MarketLot) * factor : NaN;
    // The buyer of an option pays the price and nothing on top, so total and initial are equal and
    // exposure is zero. Whoever sells it needs the margins of the answer, as with a future.
    const long = this.isOption
      ? { total: price, initial: price, exposure: 0 }
      : { total: total.long, initial: initial.long, exposure: exposure.long };
    return [
      { title: 'Total margin', values: [this.written(long.total), this.written(total.short)] },
      { title: 'Initial', values: [this.written(long.initial), this.written(initial.short)] },
      { title: 'Exposure', values: [this.written(long.exposure), this.written(exposure.short)] },
    ];
  }

  DestroyView(): void {
    this.questions.drop();
    this.prices.release();
  }

  /** What isn't known is no zero. */
  private written(amount: number): string {
    // Amounts get the decimals of the contract's own prices, and a dash where the formatter
    // returns an empty text.
    const { DecimalLocator, InstrumentName, ScripDet } = this.ScripObj;
    return (
      FormatNumber(amount, GetPriceFormatter(DecimalLocator, ScripDet.MapMktSegId, InstrumentName)) || '–'
    );
  }
}

/** The broker knows no margin of the contract where there is no row. */
function rowIn({ ResponseStatus, ResponseString }: { ResponseStatus?: boolean; ResponseString?: string }) {
  if (!ResponseStatus || !ResponseString) return { row: undefined };
  // The text "null" is valid JSON, and without the `{}` taking it apart would throw.
  const { dtSpanMargin } = (JSON.parse(ResponseString) ?? {}) as { dtSpanMargin?: MarginRow[] };
  return { row: dtSpanMargin?.[0] };
}

logFailures(fn_SpanMarginModel, 'tr_SpanMarginCalculator');
