import { C_S_TAG_MKTSEGID, C_V_TAG_SI_TEMPLATEID } from '@/core/constants';
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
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

/** Where the device keeps the indices that the client has chosen, in their order. */
const storageKey = 'UserIndex';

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
    const offered = recordsOf(text).flatMap((record) => readOffer(record) ?? []);
    const shown = offered.filter(({ ScripDetail }) => isSegmentShown(ScripDetail.ScripDet.MktSegId));
    const chosen = Global.User.QCToken ? settleSelection(shown) : shown;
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

/** The client's own selection, as far as the broker still offers it; without one, what the broker proposes. */
function settleSelection(offered: IndexRow[]): IndexRow[] {
  const stored = ViewGlobal.LocalStorage.getObject<unknown>(storageKey);
  const own = Array.isArray(stored) ? (stored as (IndexRow | null)[]) : [];
  const chosen =
    own.length > 0
      ? own.flatMap((row) => offered.find((other) => symbolOf(other) === symbolOf(row)) ?? [])
      : offered.filter(({ Type }) => chosenByDefault.includes(Type));
  Global.PreferencesAllIndices = deepCopy(offered);
  Global.PreferencesDefaultIndices = deepCopy(chosen);
  ViewGlobal.LocalStorage.setObject(storageKey, chosen);
  return chosen;
}

const symbolOf = (row: IndexRow | null) => row?.ScripDetail?.Symbol;
