import { logChannelFailure } from '@/core/logFailures';

/** Gives a record as far as it could be filled; what stopped it is logged. */
export function filled<Rec>(
  record: Rec,
  fill: (record: Rec) => void,
  functionName: string,
  fileTag: string,
): Rec {
  try {
    fill(record);
  } catch (error) {
    logChannelFailure(error, functionName, fileTag);
  }
  return record;
}
