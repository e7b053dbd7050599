/*
 * Tells a logged-in client which facilities he may use, as a JSON table inside the response
 * string.
 */
import * as facilities from '@/core/constants/facilities';
import { segmentOf } from '@/core/segmentTable';
import { answered, forClient } from '../handlers';

const types = [
  'MOBILE',
  'TABLET',
  'ADVCHARTS',
  String(facilities.SPREAD_BIT),
  facilities.C_S_FACILITY_ALERT,
  facilities.C_S_FACILITY_OPTIONCHAIN,
  facilities.C_S_FACILITY_HEATMAP,
  facilities.C_S_FACILITY_POSITIONCONVERSION,
  facilities.C_S_FACILITY_EQSIP,
];

/** What the client may use, and in which segments. */
export const GetClientFacilityTemplateDetailsForApp = forClient(({ client }) => {
  const { segments, withoutFacilities } = client;
  // Joins the bits of his segments: 1, 4 and 4 would give 5, and no segments give 0. Each id has
  // to be known to `segmentOf`, or this throws.
  const nAllowedSegment = segments.reduce((mask, id) => mask | segmentOf(id)!.mapped, 0);
  const Table = types.map((Type) => ({
    Type,
    nBitValue: withoutFacilities.includes(Type) ? '0' : '1',
    nAllowedSegment,
  }));
  return answered(JSON.stringify({ Table }));
});
