import { C_S_YES } from '@/core/constants';
import { Global } from '@/core/Global';
import { inflateToText } from '@/core/inflate';
import { logChannelFailure, logged } from '@/core/logFailures';
import { IsAllowedClientFacility } from '@/core/permissions';
import { chartMarks } from '@/core/chartMarks';

/** Writes the rows of a compact historic chart out in full. */
export function DecryptChartData(compact: string): string {
  // No run holds a mark. One pass a mark is faster than one call a place: ten years have tens of thousands.
  return chartMarks.reduce((text, [mark, run]) => text.replaceAll(mark, run), compact);
}

/** Inflates a compressed reply into a text of one character a byte; nothing when there is no sound data in it. */
export const UnCompressData = logged(
  (bytes: ArrayLike<number> | undefined): string | undefined => {
    const text = inflateToText(bytes ?? []);
    if (text === '') throw new Error('A compressed reply without data');
    return text;
  },
  'DeCompressData',
  'tr_TradingMethods',
  undefined,
  logChannelFailure,
);

export function IsAdvancedChartAllowed(): boolean {
  return Global.dConfigMaster.ADVANCE_CHART === C_S_YES && IsAllowedClientFacility('ADVCHARTS');
}
