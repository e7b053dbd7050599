import { C_V_TAG_POSITIONTYPE, C_V_TAG_USERID } from '@/core/constants';
import { notYours, reader } from '../../books/page';
import { positionRow, sidesOf } from '../../books/positionRows';
import type { Handler } from '../load';

const untilExpiry = '1';

/** The positions of the day, or those in contracts that expire. */
export const GetNetPositionEmberonApp: Handler = (call) => {
  const client = reader(call);
  if (!client || call.fields[C_V_TAG_USERID] !== client.userId) return notYours;
  const byExpiry = call.fields[C_V_TAG_POSITIONTYPE] === untilExpiry;
  const rows = call.broker.desk.positions
    .filter((position) => position.client === client && (!byExpiry || position.quote.instrument.expiry))
    .map((position) => ({ position, sides: sidesOf(position, byExpiry) }))
    .filter(({ sides }) => sides.bought + sides.sold > 0)
    .map(({ position, sides }) => positionRow(position, sides));
  return { ResponseStatus: true, ResponseString: rows.join('$') };
};
