import { C_S_FIELD_DELIMITER, C_S_RECORD_DELIMITER } from '@/core/constants';
import { logFailure } from '@/core/logFailures';

interface Layout {
  /** A row with fewer fields is damaged. */
  fewest: number;
  fileTag: string;
  delimiter?: string;
}

/**
 * Makes a row of each record of a reply. One that can't be read is left out and logged; the others show. Throws
 * when none can be read: a client must not take that for an empty book.
 */
export function readRows<Row>(
  text: string | undefined,
  { fewest, fileTag, delimiter = C_S_FIELD_DELIMITER }: Layout,
  build: (fields: string[]) => Row,
): Row[] {
  if (text === undefined) throw new Error('The reply has no rows');
  if (text === '') return [];
  const rows = text.split(C_S_RECORD_DELIMITER).flatMap((record, index) => {
    try {
      const fields = record.split(delimiter);
      if (fields.length < fewest) throw new Error(`it has ${fields.length} fields in place of ${fewest}`);
      return [build(fields)];
    } catch (error) {
      const reason = error instanceof Error ? error.message : String(error);
      logFailure(new Error(`Row ${index + 1} was left out: ${reason}`), 'createTable', fileTag);
      return [];
    }
  });
  if (rows.length === 0) throw new Error('No row of the reply can be read');
  return rows;
}
