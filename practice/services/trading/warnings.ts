import { C_V_TAG_MKTSEGID, C_V_TAG_SCRIPTOKEN } from '@/core/constants';
import { normalSegmentId } from '@/core/segmentTable';
import type { Instrument } from '../../market/instruments';
import { isBanned, settlement, surveillanceGrade } from '../../market/surveillance';
import type { Call, Handler } from '../load';

const about =
  (tell: (instrument: Instrument) => string, segmentOfCall: (call: Call) => number): Handler =>
  (call) => {
    const token = call.fields[C_V_TAG_SCRIPTOKEN] ?? '';
    const quote = call.broker.market.quote(segmentOfCall(call), token);
    return { ResponseStatus: !!quote, ResponseString: quote ? tell(quote.instrument) : '' };
  };

const normal = ({ fields }: Call) => Number(fields[C_V_TAG_MKTSEGID]);

export const GetBannedScriptsStatus = about(
  (instrument) => `${isBanned(instrument) ? 1 : 0}$${settlement(instrument)}`,
  normal,
);

export const GetSettlementTypeStatus = about(settlement, normal);

const warning =
  '<<Scrip Name>> (<<Series/Group>>) is under graded surveillance on <<Exchange>>, stage <<Grade Number>>. ' +
  'Trading in it may be restricted. Do you want to place the order?';

export const GetGSMGradeCategory = about(
  (instrument) => `${surveillanceGrade(instrument)}|${warning}`,
  (call) => normalSegmentId(normal(call)),
);
