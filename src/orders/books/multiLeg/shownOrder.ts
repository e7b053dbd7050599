import { fn_Scrip } from '@/core/fn_Scrip';
import { numberOf } from '@/core/numbers';
import { groupDigits } from '@/trading/methods/numbers';
import { FormatScripDisplayName, fullNameOf } from '@/trading/methods/scripDisplay';
import { orderTypeName } from '../../names';
import { tradedOf } from '../common/shownOrder';
import type { LegNumber, MultiLegBookRow } from './MultiLegBookRow';
import { isSpreadOrder } from './orderHashes';

interface ShownLeg {
  number: LegNumber;
  side: string;
  name: string;
  expiry: string;
  /** Empty for those of a spread, which have none of their own. */
  price: string;
  progress: string;
}

/** What was cancelled before all of it had traded says so, as an order that waits does. */
function progressOfLeg(row: MultiLegBookRow, leg: LegNumber): string {
  const pending = row[`L${leg}PendingQuantity`];
  return tradedOf(row[`L${leg}TotalQuantity`], pending, numberOf(pending) > 0 ? 'pending' : row.StatusColor);
}

export const legNumbersOf = ({ LegIndicator }: MultiLegBookRow): LegNumber[] =>
  LegIndicator === 6 ? [1, 2, 3] : [1, 2];

/** The legs that an order has, as a client calls them. */
export function shownLegs(row: MultiLegBookRow): ShownLeg[] {
  return legNumbersOf(row).map((number) => {
    const contract = contractOfLeg(row, number);
    return {
      number,
      side: String(row[`L${number}BUY_SELL`]),
      name: fullNameOf(contract),
      expiry: contract.DisplayExpiryDate,
      price: isSpreadOrder(row) ? '' : priceName(row[`L${number}Price`]),
      progress: progressOfLeg(row, number),
    };
  });
}

const priceName = (price: number | string): string => (numberOf(price) === 0 ? 'Market' : groupDigits(price));

const contractOfLeg = (row: MultiLegBookRow, leg: LegNumber) =>
  FormatScripDisplayName(
    Object.assign(new fn_Scrip(), {
      ScripDet: { MktSegId: row.MarketSegmentID },
      Symbol: String(row[`Leg${leg}Symbol`]),
      InstrumentName: String(row[`L${leg}InstrumentName`]),
      ExpiryDate: String(row[`L${leg}ExpiryDate`]),
      StrikePrice: row[`L${leg}StrikePrice`],
      OptionType: String(row[`L${leg}OptionType`]),
    }),
  );

/** A spread has a name; other orders are called after their legs. */
export function nameOf(row: MultiLegBookRow): string {
  if (isSpreadOrder(row) && row.SpreadSymbol) return row.SpreadSymbol;
  const symbols = shownLegs(row).map(({ number }) => String(row[`Leg${number}Symbol`]).trim());
  return [...new Set(symbols)].join(' + ');
}

/** Of each leg where they differ: "75 / 0 of 75". */
export function progressOf(row: MultiLegBookRow): string {
  const legs = legNumbersOf(row).map((leg) => progressOfLeg(row, leg));
  return new Set(legs).size === 1 ? legs[0]! : legs.join(' / ');
}

/** The second line of an order. Its dates tell it from others of the same symbol. */
export function summaryOf(row: MultiLegBookRow): string {
  const expiries = new Set(shownLegs(row).map(({ expiry }) => expiry));
  return [progressOf(row), [...expiries].join(' / '), orderTypeName(row.MLOrderType)]
    .filter(Boolean)
    .join(' · ');
}
