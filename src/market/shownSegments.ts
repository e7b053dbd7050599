import { IsAllowedClientFacility } from '@/core/permissions';
import { Global } from '@/core/Global';
import { GetSpotFutureSegmentId, mappedSegmentIdOnWire } from '@/trading/methods/segments';

/** Whether the user may see the prices of a segment; a guest sees them all. */
export function isSegmentShown(segmentId: number | string): boolean {
  if (!Global.User.QCToken) return true;
  const mapped = GetSpotFutureSegmentId(String(mappedSegmentIdOnWire(segmentId)));
  return IsAllowedClientFacility(Global.DeviceType, mapped);
}
