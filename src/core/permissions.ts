import { Global } from './Global';
import { ConvertFromMappedSegmentIdToNormal, segmentOf } from './segmentTable';

/** Whether the client may use a facility, in one segment if a mapped segment id is given. */
export function IsAllowedClientFacility(code: string, mappedSegmentId?: number | string): boolean {
  const facility = Global.User.ClientfacilityDic?.getItem(code);
  const bit = facility && String(facility.nBitValue);
  if (mappedSegmentId === undefined || mappedSegmentId === '') return bit !== '0';
  if (!IsMktDataAllowed(mappedSegmentId)) return false;
  const segment = Number(mappedSegmentId);
  return bit !== '1' || (Number(facility!.nAllowedSegment) & segment) === segment;
}

/** Whether the client may see the prices of a segment, given by its mapped id. */
export function IsMktDataAllowed(mappedSegmentId: number | string): boolean {
  const segment = ConvertFromMappedSegmentIdToNormal(Number(mappedSegmentId));
  return Global.ExchManager?.ExchangeAllowed.getItem(segment) === 'ON';
}

/** Whether the client may order in a segment, given by its normal id; says so when not. */
export function isLoginAllowed(segmentId: number | string | undefined): boolean {
  const segment = segmentId === '' || segmentId === undefined ? NaN : Number(segmentId);
  const allowed =
    !Number.isNaN(segment) &&
    segmentOf(segment)?.kind !== 'spot' &&
    Global.ExchManager?.LoginAllowed.getItem(segment) !== 'OFF';
  if (!allowed) {
    const text = 'You are currently not allowed to place/modify/cancel order in this segment';
    Global.Popup.showAlert('Order Error!', text);
  }
  return allowed;
}
