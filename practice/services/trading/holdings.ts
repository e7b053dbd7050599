/*
 * Answers a logged-in client's questions about holdings: the rows of what is held, and the full
 * record of one share looked up by its token.
 */
import { holdingRows } from '../../books/holdingRows';
import { scripRecord } from '../../market/scripRecords';
import { answered, forClient } from '../handlers';
import { byPosition } from '../sender';

export const GetStockViewEmberon = forClient(({ broker, client, fields }) =>
  answered(holdingRows(broker, client, (fields.EA ?? '').split('$'))),
);

const token = 10;

/** All that there is to know of a share that the client holds. */
export const GetScripDetailsEmberon = forClient(({ broker, text }) => {
  // Positions count from zero, so this is the eleventh field. An unknown token is answered with an
  // empty text, not refused.
  const asked = text.split('|')[token];
  const quote = broker.market.quotes.find(
    ({ instrument }) => instrument.kind === 'EQUITIES' && instrument.token === asked,
  );
  return answered(quote ? scripRecord(quote.instrument) : '');
}, byPosition);
