/*
 * Lists a client's positions with what was bought and sold in each, joined by '$'. The position
 * type in the request chooses the basis on which the sides are counted.
 */
import { C_V_TAG_POSITIONTYPE } from '@/core/constants';
import { positionRow, sidesOf } from '../../books/positionRows';
import { answered, forClient } from '../handlers';

const untilExpiry = '1';

/** The positions of the day, or those in contracts that expire. */
export const GetNetPositionEmberonApp = forClient(({ broker, client, fields }) => {
  const byExpiry = fields[C_V_TAG_POSITIONTYPE] === untilExpiry;
  // The sum of both sides is tested, not their difference: 10 bought and 10 sold make 20, so a
  // closed position stays.
  const rows = broker.desk.positions
    .filter((position) => position.client === client && (!byExpiry || position.quote.instrument.expiry))
    .map((position) => ({ position, sides: sidesOf(position, byExpiry) }))
    .filter(({ sides }) => sides.bought + sides.sold > 0)
    .map(({ position, sides }) => positionRow(position, sides, broker.isUntidy));
  return answered(rows.join('$'));
});
