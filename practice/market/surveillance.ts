import { C_S_CASH_SETTLEMENT_UNIT, C_S_PHYSICAL_DELIVERY_UNIT } from '@/core/constants/orderCodes';
import { C_S_INSTRUMENT_FUTSTK_TEXT } from '@/core/constants/instruments';
import { C_V_BSE_CASH } from '@/core/constants/segments';
import type { Instrument } from './instruments';

const bannedUnderlyings = ['ELMWOOD'];

/** The exchange has put the contract on its ban list: positions in it may only be closed. */
export const isBanned = ({ kind, symbol }: Instrument): boolean =>
  kind === C_S_INSTRUMENT_FUTSTK_TEXT && bannedUnderlyings.includes(symbol);

const [carryForwardDays, intradayDays] = [4, 1];

/** "C" for cash; "D" for delivery, with the days before expiry from which orders get a warning. */
export const settlement = ({ kind }: Instrument): string =>
  kind === C_S_INSTRUMENT_FUTSTK_TEXT
    ? [C_S_PHYSICAL_DELIVERY_UNIT, carryForwardDays, intradayDays].join('_')
    : C_S_CASH_SETTLEMENT_UNIT;

const grades: Record<string, number | undefined> = { FERNHILL: 3, VINDHYA: 6 };

/** The stage of graded surveillance that a share is in; each exchange has its own number for none. */
export const surveillanceGrade = ({ symbol, segment }: Instrument): number =>
  grades[symbol] ?? (segment === C_V_BSE_CASH ? 100 : 0);
