import type { VendorScripKey } from '@/channel/vendorFeed';
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { numberOf } from '@/core/numbers';
import type { Field } from '@/core/records';
import type { DetailRecord } from '@/trading/methods/detailRecord';
import { GetSecurityInfo } from '@/trading/methods/securityInfo';
import { mappedSegmentIdOnWire } from '@/trading/methods/segments';
import { ScripInformation } from './ScripInformation';

/** Which surveillance categories mean that there is none, or one without a stage, on each exchange. */
const categories = new Map([
  [constants.C_V_NSE_CASH, { none: 0, plain: 99 }],
  [constants.C_V_BSE_CASH, { none: 100, plain: 0 }],
]);

/** Under which surveillance the scrip's own exchange has it: "No", "Yes", or such as "ASM-Yes(2)". */
export function GetGSMIssueRate(
  segmentId: number | string,
  { sData: isShown, nIssueRate, sMessageCategory }: DetailRecord,
): string {
  const exchange = categories.get(Number(segmentId));
  const category = numberOf(String(nIssueRate));
  if (Number(isShown) !== 1 || !exchange || category === exchange.none) return 'No';
  const kind = String(sMessageCategory ?? '');
  const isNamed = category !== exchange.plain || (category === 0 && kind !== 'GSM');
  return isNamed ? `${kind}-Yes(${category})` : 'Yes';
}

const read = (record: DetailRecord, segmentId: number) =>
  Object.assign(GetSecurityInfo(record, segmentId), { GSMGrade: GetGSMIssueRate(segmentId, record) });

/** What is known of a share or a bond. */
export class fn_SecurityInfoViewModel extends ScripInformation<ReturnType<typeof read>> {
  protected readonly method = 'GetSecurityInfoForApps';

  protected fields(): Field[] {
    const { MktSegId, Token, CMOTCode }: VendorScripKey = this.scrip.ScripDet;
    return [
      [constants.C_V_TAG_MKTSEGID, mappedSegmentIdOnWire(MktSegId)],
      [constants.C_V_TAG_SCRIPTOKEN, Token || '0'],
      [constants.C_S_TAG_ASSETTOKEN, CMOTCode || '0'],
      [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    ];
  }

  protected read(record: DetailRecord) {
    return read(record, Number(this.scrip.ScripDet.MktSegId));
  }
}
