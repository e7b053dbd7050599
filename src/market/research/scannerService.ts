import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { tagValues } from '@/core/records';
import { type Answer, requestAt, type WebServiceResponse } from '@/core/request';

/** One of the scans that the broker runs over the market. */
export interface ScannerRecord {
  scannerId: string;
  scannerName: string;
  /** "0": nobody sees it; "1": everybody; more: clients only. */
  scannerIsenable: string;
  scannerEqallowed: string;
  scannerDervallowed: string;
  scannerCommallowed: string;
  scannerCurrallowed: string;
  /** "T": it goes by prices and volumes. */
  scannerFundamOrTech: string;
  /** Names the scan to the service. */
  scannerRedisKry: string;
  scannerIsFutFlag: string;
  scannerIsOptFlag: string;
}

/** An index or a sector that a scan can be kept to. */
export interface IndexSectorRecord {
  nIndex: string;
  /** "1": an index; "2": a sector. */
  nFlag: string;
  nMapMarketSegmentId: string;
  nExchange: string;
  nCode: string;
}

const scannerFields: (keyof ScannerRecord)[] = [
  ...(['scannerId', 'scannerName', 'scannerIsenable', 'scannerEqallowed', 'scannerDervallowed'] as const),
  ...(['scannerCommallowed', 'scannerCurrallowed', 'scannerFundamOrTech', 'scannerRedisKry'] as const),
  ...(['scannerIsFutFlag', 'scannerIsOptFlag'] as const),
];
const indexFields: (keyof IndexSectorRecord)[] = [
  'nIndex',
  'nFlag',
  'nMapMarketSegmentId',
  'nExchange',
  'nCode',
];

function recordsOf<Row>({ ResponseString = '' }: WebServiceResponse, fields: readonly (keyof Row)[]): Row[] {
  const records = ResponseString.split('$').filter((record) => record !== '');
  return records.map((record) => {
    const values = record.split('|');
    return Object.fromEntries(fields.map((field, index) => [field, values[index] ?? ''])) as Row;
  });
}

/** Asks the service that scans the market, which stands at an address of its own. */
export const askScanners = <Reply>(
  method: string,
  text: string,
  token: string | undefined,
  terms: { signal?: AbortSignal; forAnyone?: boolean; read: (reply: WebServiceResponse) => Reply },
): Promise<Answer<Reply> | undefined> =>
  requestAt(Global.dConfigMaster.KOVA_SCANNERS_BASEURL ?? '', method, text, token, terms);

/** The scans are the same for everybody and the whole run; who may see which is decided when they are shown. */
export async function loadScanners(signal: AbortSignal): Promise<ScannerRecord[] | undefined> {
  if (Global.ScannerList?.length) return Global.ScannerList;
  const { GroupId, QCToken, SITemplateId, UserId } = Global.User;
  const text = tagValues([
    [constants.C_V_TAG_USERID, UserId],
    [constants.C_V_TAG_GROUPID, GroupId],
    [constants.C_V_TAG_SI_TEMPLATEID, SITemplateId],
  ]);
  const answer = await askScanners('GetKovaScannerDetailsForAPP', text, String(QCToken ?? ''), {
    signal,
    read: (reply) => (reply.ResponseStatus ? recordsOf(reply, scannerFields) : undefined),
  });
  if (answer?.reply) Global.ScannerList = answer.reply;
  return answer?.reply;
}

/** The indices and sectors of all exchanges. */
export async function loadIndices(mappedSegment: number, signal: AbortSignal): Promise<IndexSectorRecord[]> {
  if (Global.IndexListObject?.length) return Global.IndexListObject;
  const { QCToken, SITemplateId } = Global.User;
  const text = tagValues([
    [constants.C_V_TAG_SI_TEMPLATEID, SITemplateId],
    [constants.C_V_TAG_MAPPEDMKTSEGID, mappedSegment],
    [constants.C_V_TAG_USERPRODUCT, 'HTML5'],
  ]);
  const answer = await askScanners('GetIndexSectorList', text, QCToken ? String(QCToken) : undefined, {
    signal,
    read: (reply) => recordsOf(reply, indexFields),
  });
  if (answer?.reply) Global.IndexListObject = answer.reply;
  return answer?.reply ?? [];
}
