import { C_S_TAG_MKTSEGID, C_V_TAG_SI_TEMPLATEID } from '@/core/constants';
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { readChosenIndices, storeChosenIndices, symbolOf } from '@/core/chosenIndices';
import { deepCopy } from '@/core/deepCopy';
import { Global } from '@/core/Global';
import type { IndexRow } from '@/core/IndexRow';
import { logFailures } from '@/core/logFailures';
import { readTagValues } from '@/core/records';
import { request } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { ConvertFromMappedSegmentIdToNormal } from '@/core/segmentTable';
import { ConvertScripDetailStringToObj } from '@/trading/methods/scripDetails';
import { isSegmentShown } from '../shownSegments';
import { type fn_IndexDetails, scripType } from './fn_IndexDetails';
import { IndexList } from './IndexList';
import { indexScrip, recordsOf } from './readIndices';

/** Types of the indices that stand there until the client has chosen some. */
const chosenByDefault = ['3', '4'];

/** The indices over the lists: those that the client has chosen, before login the same few for everybody. */
export class fn_DefaultIndicesModel extends IndexList {
  /** When the first of them had its last value. */
  LUT = '';

  /** The preferences may have changed the selection meanwhile. */
  Activate(): void {
    this.Subscribe();
    if (this.state !== 'ready') this.reload();
    else if (Global.User.QCToken) this.showIndices(Global.PreferencesDefaultIndices);
  }

  reload(): void {
    void this.FetchIndexInfoData();
  }

  private async FetchIndexInfoData(): Promise<void> {
    const signal = this.questions.newest();
    const method = Global.User.QCToken ? 'LoadDefaultIndices' : 'KovaLoadDefaultIndices';
    const fields = [[C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId]] as const;
    const answer = await request('main', method, fields, { signal, withoutToken: true });
    if (!answer) return;
    const { ResponseStatus, ResponseString = '' } = answer.reply ?? {};
    if (ResponseStatus) this.fn_GetIndexInfoDataCompleted(ResponseString);
    else this.state = 'failed';
  }

  private fn_GetIndexInfoDataCompleted(text: string): void {
    const listed = recordsOf(text).flatMap((record) => readOffer(record) ?? []);
    const chosen = Global.User.QCToken ? settleSelection(listed) : listed;
    ViewGlobal.RootScope.DefaultIndices.splice(0, Infinity, ...deepCopy(chosen));
    this.showIndices(chosen);
  }

  protected override take(row: fn_IndexDetails, value: fn_MultiTouchLineResponse): void {
    super.take(row, value);
    if (row === this.MWScripList[0]) this.LUT = row.LUT;
  }
}

logFailures(fn_DefaultIndicesModel, 'tr_MarketMain');

/** An index by position, or a scrip by tag. */
function readOffer(record: string[]): IndexRow | undefined {
  const [Type = '', ...fields] = record;
  if (Type !== scripType) return { ScripDetail: indexScrip(fields as [string]), Type };
  const mapped = readTagValues(fields.join('$'), '$')[C_S_TAG_MKTSEGID];
  const segment = ConvertFromMappedSegmentIdToNormal(Number(mapped));
  const terms = fields.filter((field) => !field.startsWith(`${C_S_TAG_MKTSEGID}=`));
  const ScripDetail = ConvertScripDetailStringToObj(
    [`${C_S_TAG_MKTSEGID}=${segment}`, ...terms].join('$'),
    'device list',
  );
  return ScripDetail && { ScripDetail, Type };
}

const isShown = ({ ScripDetail }: IndexRow) => isSegmentShown(ScripDetail.ScripDet.MktSegId);

/**
 * What has been chosen on this device, as far as the broker still lists it and the client may see it; without any of
 * it, what the broker proposes. The device keeps also what this client may not see: others may.
 */
function settleSelection(listed: IndexRow[]): IndexRow[] {
  const proposed = listed.filter(({ Type }) => chosenByDefault.includes(Type));
  const stored = readChosenIndices();
  const kept = stored.flatMap((row) => listed.find((other) => symbolOf(other) === symbolOf(row)) ?? []);
  const selection = stored.length > 0 ? kept : proposed;
  storeChosenIndices(selection);
  const own = selection.filter(isShown);
  const chosen = own.length > 0 ? own : proposed.filter(isShown);
  Global.PreferencesAllIndices = deepCopy(listed.filter(isShown));
  Global.PreferencesDefaultIndices = deepCopy(chosen);
  return chosen;
}
