import { C_V_TAG_USERID } from '@/core/constants';
import { notYours, reader } from '../../books/page';
import { positionRow, sidesOf } from '../../books/positionRows';
import type { Handler } from '../load';

const positionType = '5023';
const untilExpiry = '1';

/** Today's positions, or those in contracts with all that is left of earlier days. */
export const GetNetPositionEmberonApp: Handler = (call) => {
  const client = reader(call);
  if (!client || call.fields[C_V_TAG_USERID] !== client.userId) return notYours;
  const byExpiry = call.fields[positionType] === untilExpiry;
  const rows = call.broker.desk.positions
    .filter((position) => position.client === client && (!byExpiry || position.quote.instrument.expiry))
    .map((position) => ({ position, sides: sidesOf(position, byExpiry) }))
    .filter(({ sides }) => sides.bought + sides.sold > 0)
    .map(({ position, sides }) => positionRow(position, sides));
  return { ResponseStatus: true, ResponseString: rows.join('$') };
};
