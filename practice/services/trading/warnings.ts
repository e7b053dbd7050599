/*
 * Builds handlers that look up one instrument from the request's fields and answer with a text
 * about it. When the lookup finds nothing, the status is false and the text is empty.
 */
import type { Instrument } from '../../market/instruments';
import { namedByMappedId, namedQuote } from '../../market/namedQuote';
import { isBanned, settlement, surveillanceGrade } from '../../market/surveillance';
import type { Handler } from '../handlers';

const about =
  (tell: (instrument: Instrument) => string, find = namedQuote): Handler =>
  ({ broker, fields }) => {
    const quote = find(broker.market, fields);
    return { ResponseStatus: !!quote, ResponseString: quote ? tell(quote.instrument) : '' };
  };

/**
 * A banned instrument gives "1$" and then its settlement, another "0$" and its settlement.
 */
export const GetBannedScriptsStatus = about(
  (instrument) => `${isBanned(instrument) ? 1 : 0}$${settlement(instrument)}`,
);

export const GetSettlementTypeStatus = about(settlement);

/**
 * The names in double angle brackets go out as they stand; nothing here fills them in.
 */
const warning =
  '<<Scrip Name>> (<<Series/Group>>) is under graded surveillance on <<Exchange>>, stage <<Grade Number>>. ' +
  'Trading in it may be restricted. Do you want to place the order?';

export const GetGSMGradeCategory = about(
  (instrument) => `${surveillanceGrade(instrument)}|${warning}`,
  namedByMappedId,
);
